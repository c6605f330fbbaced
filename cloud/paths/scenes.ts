import type { Handlers } from '../routing.ts';

export const scenePaths: Handlers = {};
