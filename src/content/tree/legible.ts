import { canBeRead } from '../../shared/legible';

/** The colour that an element stands on; nothing where that is a picture. */
function groundOf(element: Element): string | undefined {
  for (let place: Element | null = element; place; place = place.parentElement) {
    const { backgroundColor, backgroundImage } = getComputedStyle(place);
    if (backgroundImage !== 'none') return undefined;
    if (!/^rgba.*, 0\)$/.test(backgroundColor)) return backgroundColor;
  }
  return '#fff';
}

/** Whether the words of an element can be told from what lies behind them, as far as that can be known. */
export function isLegible(element: Element): boolean {
  const ground = groundOf(element);
  return ground === undefined || canBeRead(getComputedStyle(element).color, ground);
}
