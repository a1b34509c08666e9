/** Large words need no more. */
const ENOUGH = 3;
const DARK = '#1d1d24';
const WHITE = '#ffffff';

/** Red, green and blue, from 0 to 255. Nothing for colours that browsers don't write in these. */
function partsOf(colour: string): readonly number[] | undefined {
  if (/^#[\da-f]{6}/i.test(colour)) return [1, 3, 5].map((at) => Number.parseInt(colour.slice(at, at + 2), 16));
  if (/^rgb[^%]+$/.test(colour)) return colour.match(/[\d.]+/g)!.map(Number);
  // A name, or other numbers: a brush tells what they are.
  const brush = document.createElement('canvas').getContext('2d');
  if (!brush) return undefined;
  brush.fillStyle = colour;
  const read = String(brush.fillStyle);
  return read === colour ? undefined : partsOf(read);
}

/** How bright a colour looks, from 0 to 1. */
function luminance(colour: string): number | undefined {
  const [red, green, blue] = partsOf(colour)?.map((part) => (part / 255) ** 2.2) ?? [];
  return red === undefined ? undefined : 0.2126 * red + 0.7152 * (green ?? 0) + 0.0722 * (blue ?? 0);
}

/** How far words stand out from what lies behind them; as far as can be when nobody knows. */
function contrast(words: string, ground: string): number {
  const [one, other] = [luminance(words), luminance(ground)];
  if (one === undefined || other === undefined) return Infinity;
  return (Math.max(one, other) + 0.05) / (Math.min(one, other) + 0.05);
}

/** Whether words of one colour can be read on another. Where that can't be known, they can. */
export const canBeRead = (words: string, ground: string): boolean => contrast(words, ground) >= ENOUGH;

/** The colour of words on a ground that a store has chosen: the one meant for them, as long as they can be read. */
export function wordsOn(ground: string, meant = WHITE): string {
  if (canBeRead(meant, ground)) return meant;
  return contrast(WHITE, ground) >= contrast(DARK, ground) ? WHITE : DARK;
}
