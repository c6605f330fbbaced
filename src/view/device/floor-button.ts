import { BY_ROOM, HomeFlag, type View } from '../../services/dashboard/home-store';

export type FloorButton = 'rooms' | 'newRoom' | 'device' | 'units';

interface Shown {
  flag: HomeFlag | undefined;
  view: View;
  haveRoom: boolean;
  slide: number;
}

/** The button over the end of the page: what the home needs next, or its rooms. */
export function floorButton({ flag, view, haveRoom, slide }: Shown): FloorButton | undefined {
  // Before the home has come, nobody knows whether it has rooms.
  if (!flag || flag === HomeFlag.COMING || slide > 0) return undefined;
  if (flag === HomeFlag.GATEWAYS_ONLY) return 'units';
  if (view === BY_ROOM) return haveRoom ? 'rooms' : 'newRoom';
  return flag === HomeFlag.BARE ? 'device' : undefined;
}
