import type { Handlers } from '../routing.ts';

export const outsidePaths: Handlers = {};
