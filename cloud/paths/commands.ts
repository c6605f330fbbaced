import type { Handlers } from '../routing.ts';

export const commandPaths: Handlers = {};
