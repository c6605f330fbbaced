/**
 * The ticks of a ring around (0, 0) as pieces of an SVG path, each from the inner radius to the outer. Angles are
 * degrees clockwise from the top; unless told otherwise the ring is open at the bottom.
 */
export function ringTicks(count: number, inner: number, outer: number, from = -135, to = 135): string[] {
  return Array.from({ length: count }, (_, tick) => {
    const angle = ((from + ((to - from) * tick) / (count - 1)) * Math.PI) / 180;
    const at = (radius: number) =>
      `${(radius * Math.sin(angle)).toFixed(1)} ${(-radius * Math.cos(angle)).toFixed(1)}`;
    return `M${at(inner)}L${at(outer)}`;
  });
}
