/** By then the first page answers taps. */
export const MESSAGES_AHEAD = 3000;

/**
 * Loads what tells the user that something went wrong. Everything else is loaded when it is needed, but a browser
 * that has just lost the network could no longer say so.
 */
export async function loadMessagesAhead(): Promise<void> {
  await Promise.allSettled([
    import('../../core/overlays/dialog/dialog.component'),
    import('../control/executive-order-modal.page'),
    import('@ionic/angular/toast-controller'),
    import('@ionic/angular/loading-controller'),
  ]);
}
