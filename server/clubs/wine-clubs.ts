import { ASSETS } from '../assets';
import { CHAIN, storesUnder } from '../stores/stores';

interface ClubDraft {
  readonly id: string;
  readonly name: string;
  readonly description: string;
  readonly amount: number;
  readonly tax: number;
  readonly cycle: readonly [word: string, friendlyName: string];
  readonly months: number;
  readonly picture?: string;
  readonly limitedCycles?: readonly number[];
}

const clubOf = ({ id, name, description, amount, tax, cycle, months, picture, limitedCycles = [] }: ClubDraft) => ({
  id,
  name,
  description: `<p>${description}</p>`,
  image: picture ? `${ASSETS}/pictures/banners/${picture}.svg` : '',
  amount,
  tax_amount: tax,
  delivery_fee: 0,
  total_amount: (amount + tax).toFixed(2),
  display_amount: amount.toFixed(2),
  cycle: cycle[0],
  cycle_friendly_name: cycle[1],
  months,
  limited_cycle_enabled: limitedCycles.length > 0,
  limited_cycle_options: limitedCycles,
  allow_pickup: true,
  addons: [],
  fulfillers: [],
});

export type ClubRecord = ReturnType<typeof clubOf>;

const CLUBS: readonly ClubRecord[] = [
  clubOf({
    id: '1501',
    name: 'The Fireside Two',
    description: 'Two reds for cold evenings, with a card that says why we opened them.',
    amount: 48,
    tax: 4.02,
    cycle: ['month', 'Monthly'],
    months: 1,
    picture: 'winter-warmers',
    limitedCycles: [3, 6, 12],
  }),
  clubOf({
    id: '1502',
    name: 'Cellar Half Case',
    description: 'Six bottles to keep. Most of them get better; none of them has to.',
    amount: 180,
    tax: 15.08,
    cycle: ['quarter', 'Every three months'],
    months: 3,
  }),
];

/** The clubs belong to the chain; its stores offer them too. Nothing for businesses that have none. */
export const clubsAt = (businessId: string): readonly ClubRecord[] =>
  businessId === CHAIN.id || storesUnder(CHAIN.id).includes(businessId) ? CLUBS : [];
