import type { ProductRecord } from '../products/shelf';

const TENS = ['ten', 'twenty', 'thirty', 'forty', 'fifty', 'sixty', 'seventy', 'eighty', 'ninety', 'hundred'];
const AMOUNT = String.raw`\$? ?(\d+(?:\.\d+)?|fifteen|(?:${TENS.join('|')})(?:[- ]five)?)(?: (?:dollars|bucks))?`;

const amountOf = (text: string): number => {
  if (/^\d/.test(text)) return Number(text);
  const [tens = '', five] = text.split(/[- ]/);
  return tens === 'fifteen' ? 15 : 10 * (TENS.indexOf(tens) + 1) + (five ? 5 : 0);
};

const CENT = 0.01;
/** How people speak of what they want to spend, and the range that they mean. */
const PHRASES: readonly (readonly [RegExp, (first: number, second: number) => readonly [number, number]])[] = [
  [new RegExp(`between ${AMOUNT} and ${AMOUNT}`, 'i'), (least, most) => [least, most]],
  [new RegExp(`(?:up to|at most|no more than|for) ${AMOUNT}`, 'i'), (most) => [0, most]],
  [new RegExp(`(?:under|below|less than|cheaper than) ${AMOUNT}`, 'i'), (most) => [0, most - CENT]],
  [new RegExp(`(?:over|above|more than|at least|from) ${AMOUNT}`, 'i'), (least) => [least, Infinity]],
];

/** What a question says of the price, and its other words. */
export const readPrice = (question: string) => {
  for (const [phrase, rangeOf] of PHRASES) {
    const [said, first = '', second = ''] = phrase.exec(question) ?? [];
    if (!said) continue;
    const range = rangeOf(amountOf(first.toLowerCase()), amountOf(second.toLowerCase()));
    return { range, words: question.replace(said, ' ') };
  }
  return { range: undefined, words: question };
};

/** The product in the sizes that cost so much, at the stores that have them. */
export const offeredFor = (
  product: ProductRecord,
  [least, most]: readonly [number, number] = [CENT, Infinity],
): ProductRecord[] => {
  const merchants = product.merchants.flatMap((entry) => {
    const fits = entry.product_options.filter(
      ({ price, quantity }) => quantity > 0 && price && price >= least && price <= most,
    );
    return fits.length ? { ...entry, product_options: fits } : [];
  });
  return merchants.length ? [{ ...product, merchants }] : [];
};
