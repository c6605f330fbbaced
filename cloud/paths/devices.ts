import type { Handlers } from '../routing.ts';

export const devicePaths: Handlers = {};
