/** What becomes of a sample card. */
export type Verdict = 'accepted' | 'refused' | 'refused when ordering' | 'asks the bank';

export interface SampleCard {
  readonly number: string;
  readonly shows: string;
  readonly verdict: Verdict;
}

/** Numbers to type in the sample store. Every other one that passes the card check is accepted, too. */
export const SAMPLE_CARDS: readonly SampleCard[] = [
  { number: '4242 4242 4242 4242', shows: 'A card that works', verdict: 'accepted' },
  { number: '3782 822463 10005', shows: 'American Express', verdict: 'accepted' },
  { number: '4000 0000 0000 0002', shows: 'The bank turns it down', verdict: 'refused' },
  { number: '4000 0000 0000 0341', shows: 'It is saved, but can’t pay', verdict: 'refused when ordering' },
  { number: '4000 0000 0000 3220', shows: 'The bank asks whether it is you', verdict: 'asks the bank' },
  { number: '4242 4242 4242 4241', shows: 'A slip of the finger', verdict: 'refused' },
];

const digitsOf = (text: string): string => text.replace(/\D/g, '');

export const verdictOf = (number: string): Verdict =>
  SAMPLE_CARDS.find((card) => digitsOf(card.number) === digitsOf(number))?.verdict ?? 'accepted';
