import { Pipe, type PipeTransform } from '@angular/core';

/** How many characters each mode leaves of a name. */
const LENGTHS = new Map([
  [1, 5],
  [2, 6],
  [3, 4],
  [4, 3],
]);

/** Shortens a name to the room it has. */
@Pipe({ name: 'StringPipe' })
export class StringPipe implements PipeTransform {
  transform<T extends string | null | undefined>(name: T, mode: number): T | string {
    const length = LENGTHS.get(mode) ?? Infinity;
    return name && name.length > length ? `${name.slice(0, length)}...` : name;
  }
}
