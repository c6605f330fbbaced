import { Pipe, type PipeTransform } from '@angular/core';

/** A figure as it came, or "--" for one that is missing or not above 0. */
@Pipe({ name: 'figure' })
export class FigurePipe implements PipeTransform {
  transform(value: number | string | null | undefined): number | string {
    return !value || Number(value) <= 0 ? '--' : value;
  }
}
