import type { Cloud } from '../cloud/server.ts';

/** A sample home as the service keeps it, to look into or to change. */
export const home = (cloud: Cloud, id = 1001) => cloud.state.homes.find(({ homeId }) => homeId === id)!;

export const scene = (cloud: Cloud, name: string, homeId?: number) =>
  home(cloud, homeId).smartList!.find(({ smartName }) => smartName === name)!;

export const lastBody = (cloud: Cloud, method: string, path: string) => cloud.bodies(method, path).at(-1);
