/** A Chinese character, a number, a word of other letters and a sign are a word each. */
export const wordsOf = (text: string): string[] =>
  text
    .normalize('NFKC')
    .toLowerCase()
    .match(/\p{Script=Han}|\d+(?:\.\d+)?|(?:(?!\p{Script=Han})\p{L})+|\S/gu) ?? [];

/** The words without blanks, since speech has none. Only numbers stay apart: "1-11" is not "11-1". */
export const closeUp = (words: string[]) => words.join(' ').replace(/(?<!\d) | (?!\d)/g, '');

const DIGITS = '零一二三四五六七八九';

export const isFigure = (word: string) => /^\d/.test(word) || `${DIGITS}十`.includes(word);

/** "二十六点五" as "26.5". */
export const inFigures = (text: string) =>
  text
    .replace(/([二三]?)十([一二三四五六七八九]?)/g, (_, tens: string, ones: string) =>
      String(10 * (tens ? DIGITS.indexOf(tens) : 1) + (ones ? DIGITS.indexOf(ones) : 0)),
    )
    .replace(/(?<=\d)点五/g, '.5');
