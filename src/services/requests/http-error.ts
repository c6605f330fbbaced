/** Why a request failed. Holds nothing that came from the user, so that it may be logged whole. */
export class HttpError extends Error {
  /** The user has been shown a message about it. */
  wasTold = false;

  constructor(
    readonly kind: 'no address' | 'timeout' | 'transport' | 'status',
    readonly request: string,
    readonly status?: number,
    /** What the service said with an error status, where it said anything. */
    readonly error?: { message?: string },
  ) {
    super(`${request} failed: ${kind}${status ? ` ${status}` : ''}`);
  }
}
