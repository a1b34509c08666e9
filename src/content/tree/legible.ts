/** Large words need no more. */
const ENOUGH = 3;

const partsOf = (colour: string): readonly number[] => (colour.match(/[\d.]+/g) ?? []).map(Number);

/** How bright a colour looks, from 0 to 1. */
function luminance(colour: string): number {
  const [red = 0, green = 0, blue = 0] = partsOf(colour).map((part) => (part / 255) ** 2.2);
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

/** The colour that an element stands on; nothing where that is a picture. */
function groundOf(element: Element): string | undefined {
  for (let place: Element | null = element; place; place = place.parentElement) {
    const { backgroundColor, backgroundImage } = getComputedStyle(place);
    if (backgroundImage !== 'none') return undefined;
    if (partsOf(backgroundColor)[3] !== 0) return backgroundColor;
  }
  return 'rgb(255, 255, 255)';
}

/** Whether the words of an element can be told from what lies behind them, as far as that can be known. */
export function isLegible(element: Element): boolean {
  const [words, ground] = [getComputedStyle(element).color, groundOf(element)];
  // Browsers write colours of other kinds than these as they were given.
  if (!ground?.startsWith('rgb') || !words.startsWith('rgb')) return true;
  const [dark = 0, bright = 0] = [luminance(words), luminance(ground)].sort((one, other) => one - other);
  return (bright + 0.05) / (dark + 0.05) >= ENOUGH;
}
