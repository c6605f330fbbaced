/** How many cards are drawn at a time: about as many as a tall phone shows. */
const GROUP = 10;

/** Cuts a list into groups. A group whose members are the same as before stays the same object. */
export function inGroups<T>(list: readonly T[], before: readonly (readonly T[])[] = []): (readonly T[])[] {
  const count = Math.ceil(list.length / GROUP);
  return Array.from({ length: count }, (_, index) => {
    const group = list.slice(index * GROUP, (index + 1) * GROUP);
    const known = before[index];
    const isSame = known?.length === group.length && known.every((one, place) => one === group[place]);
    return isSame ? known : group;
  });
}
