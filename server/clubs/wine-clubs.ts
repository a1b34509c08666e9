/*
 * Defines the clubs that one can join and answers what they cost and how they reach a member.
 * Short drafts go through clubOf and addonsOf, which work out tax, totals, add-ons and fulfillers
 * once, when the module loads. Ordinary clubs are listed by clubsAt; clubs for a single product
 * are reached through findClub alone. The ways and their fees are read back from a club's add-ons,
 * so the add-ons decide whether delivery or shipping is on offer.
 */
import type * as Answers from '../../src/core/rest/answers';
import { ASSETS } from '../assets';
import { toCents } from '../carts/open-carts';
import { PASTED } from '../content/pasted';
import { CHAIN, findStore, STORES, storesUnder } from '../stores/stores';
import { PRODUCT_PLANS } from './product-plans';

/**
 * What has to be written down for a club; clubOf derives the rest. A fee that is left out means
 * that the club does not offer that way, whereas a fee of 0 would offer it for nothing.
 */
interface ClubDraft {
  readonly id: string;
  readonly name: string;
  readonly description: string;
  readonly amount: number;
  /**
   * The word goes into cycle, the friendly name is what pages print.
   */
  readonly cycle: readonly [word: string, friendlyName: string];
  /**
   * The length of a cycle as a number, from which the next billing date is counted. It has to
   * agree with cycle by hand.
   */
  readonly months: number;
  /** A bottle of the shelves. */
  readonly picture?: string;
  /**
   * The numbers of cycles that a member may settle on. Left out, the club runs only until
   * cancelled.
   */
  readonly limitedCycles?: readonly number[];
  /** What one can choose from, each with what it costs on top. */
  readonly plans?: readonly (readonly [description: string, price: number, isOver?: 'over'])[];
  readonly deliveryFee?: number;
  readonly shippingFee?: number;
  /** Stores that hand it out, where not all do. */
  readonly storeIds?: readonly string[];
}

/**
 * Narrows the general answer to the fields that the server's own code counts on, such as ids and
 * prices of add-ons. The cycle may still be null, as in club 1505.
 */
export interface ClubRecord extends Answers.ClubRecord {
  readonly id: string;
  readonly name: string;
  readonly amount: number;
  readonly months: number;
  readonly cycle: string | null;
  readonly addons: readonly (Answers.ClubAddon & { readonly id: string; readonly subtotal_amount: string })[];
  readonly fulfillers: readonly Answers.ClubFulfiller[] | null;
  /** What members save on the product that they get. */
  readonly subscriber_discount_amount?: number | string;
}

const TAX_RATE = 0.08375;

export const taxOn = (amount: number): number => toCents(amount * TAX_RATE);

/**
 * Besides being a label, this text is how waysOf and feeFor recognise the shipping add-on, so all
 * of them must use this constant.
 */
const SHIPPING = 'Shipping Fee';

/**
 * Ids are made from the club's id and a digit: the plans of 1503 become 15031 to 15033, its
 * delivery 15038 and its shipping 15039. Plans count up from 1, so an eighth would get the id of
 * the delivery fee. Members store these ids, and moving a plan in its draft changes what they
 * mean.
 */
const addonsOf = ({ id, plans = [], deliveryFee, shippingFee }: ClubDraft): ClubRecord['addons'] => [
  ...plans.map(([description, price, isOver], place) => ({
    ...{ id: `${id}${place + 1}`, description, active: !isOver, is_delivery_fee: false, is_selectable: true },
    subtotal_amount: price.toFixed(2),
  })),
  ...[['8', 'Local delivery', deliveryFee, true] as const, ['9', SHIPPING, shippingFee, false] as const].flatMap(
    ([number, description, fee, is_delivery_fee]) =>
      fee === undefined
        ? []
        : {
            ...{ id: id + number, description, active: true, is_delivery_fee, is_selectable: false },
            subtotal_amount: fee.toFixed(2),
          },
  ),
];

/**
 * Tax and total cover the bare amount, without plans or fees: 48 gives a tax of 4.02 and a total
 * of "52.02". The description is wrapped in one paragraph here. Without storeIds the list of
 * fulfillers is empty.
 */
const clubOf = (draft: ClubDraft): ClubRecord => {
  const { id, name, description, amount, cycle, months, picture, limitedCycles = [], storeIds = [] } = draft;
  return {
    ...{ id, name, description: `<p>${description}</p>`, amount, months },
    image: picture ? `${ASSETS}/pictures/large/${picture}.svg` : '',
    tax_amount: taxOn(amount),
    delivery_fee: draft.deliveryFee ?? 0,
    total_amount: (amount + taxOn(amount)).toFixed(2),
    display_amount: amount.toFixed(2),
    cycle: cycle[0],
    cycle_friendly_name: cycle[1],
    limited_cycle_enabled: limitedCycles.length > 0,
    limited_cycle_options: limitedCycles,
    allow_pickup: true,
    addons: addonsOf(draft),
    fulfillers: STORES.filter((store) => storeIds.includes(store.id)).map((store) => ({
      name: store.name,
      address: { full_address: store.address.full_address },
      entity_str: `${store.id}_merchant`,
    })),
  };
};

/**
 * Two entries lean on how clubOf works. The text of 1504 closes the paragraph that clubOf opens
 * and starts another, so that the pasted block stands between them. Club 1505 spreads its nulls
 * after clubOf, because in the other order the derived prices and cycle would win.
 */
const CLUBS: readonly ClubRecord[] = [
  clubOf({
    id: '1501',
    name: 'The Fireside Two',
    description: 'Two reds for cold evenings, with a card that says why we opened them.',
    amount: 48,
    cycle: ['month', 'Monthly'],
    months: 1,
    picture: '6103',
    limitedCycles: [3, 6, 12],
    deliveryFee: 5,
  }),
  clubOf({
    id: '1502',
    name: 'Cellar Half Case',
    description: 'Six bottles to keep. Most of them get better; none of them has to.',
    amount: 180,
    cycle: ['quarter', 'Every three months'],
    months: 3,
    shippingFee: 14.5,
    storeIds: ['4101', '4102'],
  }),
  clubOf({
    id: '1503',
    name: 'Four for the Table',
    description:
      'Four bottles that go with what people really cook. <b>You say what you like</b>, we say what to open it with.&nbsp;Each box comes with two recipes, and with the phone number of the person who packed it.',
    amount: 72,
    cycle: ['month', 'Monthly'],
    months: 1,
    picture: '6102',
    limitedCycles: [3, 6],
    plans: [
      ['A bit of everything', 0],
      ['Only reds', 4.5],
      ['Bottles to remember', 38],
    ],
    deliveryFee: 5,
    shippingFee: 14.5,
    storeIds: ['4101'],
  }),
  clubOf({
    id: '1504',
    name: 'The Cider Press',
    description: `A dozen cans from the orchards behind Orchard Hill, while the apples last.</p>${PASTED}<p>Cheers!`,
    amount: 36,
    cycle: ['month', 'Monthly'],
    months: 1,
    limitedCycles: [3],
    plans: [
      ['From the 2025 harvest', 0, 'over'],
      ['Dry', 0],
      ['Sweet', 0],
    ],
    deliveryFee: 5,
  }),
  {
    ...clubOf({
      id: '1505',
      name: 'What Is Left',
      description: 'Three bottles from the end of the shelf. Nobody has written a price tag or kept a picture.',
      amount: 30,
      cycle: ['month', 'Monthly'],
      months: 1,
      picture: 'lost',
    }),
    ...{ display_amount: null, total_amount: null, tax_amount: null, cycle: null, cycle_friendly_name: null },
    fulfillers: null,
    limited_cycle_enabled: true,
    limited_cycle_options: null,
  },
  clubOf({
    id: '1506',
    name: 'Bottles to Remember',
    description: 'Two bottles that you will talk about. Which two, you say.',
    amount: 72,
    cycle: ['month', 'Monthly'],
    months: 1,
    picture: '6506',
    // None of them comes for the club's price alone.
    plans: [
      ['From the harbor side', 38],
      ['From the hill', 42],
    ],
  }),
];

/** A plan by which one product comes again and again is a club of its own, at each store that sells it. */
const PRODUCT_CLUBS: readonly ClubRecord[] = PRODUCT_PLANS.map((plan, place) => ({
  ...clubOf({
    id: String(plan.id),
    name: `Subscribe & Save, ${plan.name}`,
    description: 'Your bottle, again and again, for less.',
    amount: 0,
    cycle: [plan.cycle ?? '', plan.cycle_friendly_name ?? ''],
    months: place === 0 ? 1 : 3,
    limitedCycles: [3, 6],
    deliveryFee: 5,
  }),
  subscriber_discount_amount: plan.subscriber_discount_amount,
  total_amount: undefined,
  display_amount: undefined,
}));

/** The clubs belong to the chain; its stores offer them too. Nothing for businesses that have none. */
export const clubsAt = (businessId: string): readonly ClubRecord[] =>
  businessId === CHAIN.id || storesUnder(CHAIN.id).includes(businessId) ? CLUBS : [];

/**
 * Product clubs are found for each business that findStore knows, though clubsAt does not list
 * them. The ordinary clubs are searched first.
 */
export const findClub = (businessId: string, clubId: string): ClubRecord | undefined =>
  [...clubsAt(businessId), ...(findStore(businessId) ? PRODUCT_CLUBS : [])].find(({ id }) => id === clubId);

/**
 * Compares by identity: a copy of a product club made with a spread would not count as one.
 */
export const isProductClub = (club: ClubRecord): boolean => PRODUCT_CLUBS.includes(club);

/** The ways in which members get their goods. */
export const waysOf = ({ addons }: ClubRecord): readonly string[] => [
  'pick_up',
  ...(addons.some(({ is_delivery_fee }) => is_delivery_fee) ? ['delivery'] : []),
  ...(addons.some(({ description }) => description === SHIPPING) ? ['shipping'] : []),
];

/** What the way costs in each cycle. */
export const feeFor = ({ addons }: ClubRecord, offerType: string): number =>
  Number(
    addons.find(({ is_delivery_fee, description }) =>
      offerType === 'delivery' ? is_delivery_fee : offerType === 'shipping' && description === SHIPPING,
    )?.subtotal_amount ?? 0,
  );
