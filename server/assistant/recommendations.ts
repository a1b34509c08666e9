/*
 * Answers a question with up to six products from the named stores. The question loses its price
 * phrase, its remaining words are matched against the shelf, and what fits is narrowed to sizes in
 * stock within the price. A question without matches borrows from the earlier ones, and after that
 * from the best rated products. The outcome is a container with a sentence and a row of bottles,
 * or with a sentence alone when nothing is left.
 */
import type * as Answers from '../../src/core/rest/answers';
import { container, linkTo } from '../content/container';
import { html, type Html } from '../pages/html';
import type { ProductRecord } from '../products/shelf';
import { forVisitor, listReader } from '../products/visitor-products';
import { matchesText, searchProducts } from '../search/product-search';
import type { Session } from '../sessions';
import { offeredFor, readPrice } from './price-limits';

const MOST = 6;

/** What goes with a meal or an occasion, and other words for what is on the shelf. */
const GOES_WITH = new Map(
  Object.entries({
    ...{ steak: 'red', pizza: 'red', date: 'red', cheese: 'port', chicken: 'pinot', risotto: 'pinot', dinner: 'wine' },
    ...{ oysters: 'white', salmon: 'white', chablis: 'chardonnay', noodles: 'riesling', mother: 'rosé' },
    ...{ picnic: 'rosé', beach: 'rosé', garden: 'rosé', shower: 'sparkling', graduation: 'sparkling' },
    ...{ brunch: 'sparkling', wedding: 'sparkling', champagne: 'sparkling', toast: 'sparkling', birthday: 'sparkling' },
    ...{
      martini: 'gin',
      tonic: 'gin',
      vermouth: 'aperitif',
      margaritas: 'tequila',
      mezcal: 'tequila',
      daiquiri: 'rum',
    },
    ...{ winter: 'whiskey', fire: 'whiskey', cozy: 'whiskey', scotch: 'malt', whisky: 'whiskey', manhattan: 'rye' },
    ...{ barbecue: 'beer', game: 'beer', cocktails: 'spirits', gift: 'gifts', housewarming: 'gifts' },
  }),
);

/**
 * Runs of at least three letters count, so "a", "of" and numbers drop out. `match` gives null when
 * there are none, hence the empty list.
 */
const wordsOf = (question: string): string[] => question.toLowerCase().match(/[\p{L}&]{3,}/gu) ?? [];

/** Whatever nearly every product has says nothing of one. */
const TOO_COMMON = /^(the|and|for|with|that|some|from|wine|drink|bottle|under|something|dollars)$/;

/** The products that most words of a question fit. */
const fitting = (question: string, products: readonly ProductRecord[]): ProductRecord[] => {
  // Common words go before `GOES_WITH` is asked, so "wine" itself is dropped while "dinner" still
  // brings "wine" in.
  const words = wordsOf(question).filter((word) => !TOO_COMMON.test(word));
  // The set counts a word once however it came in: "red steak" gives red, steak and again red,
  // which leaves red and steak, at most two hits.
  const wanted = [...new Set(words.flatMap((word) => [word, GOES_WITH.get(word) ?? []].flat()))];
  // Products with equal hits keep the order of the shelf, because the sort is stable. It works on
  // a new array, so the shelf is not reordered.
  return products
    .map((product) => ({ product, hits: wanted.filter((word) => matchesText(product, word)).length }))
    .filter(({ hits }) => hits > 0)
    .sort((first, second) => second.hits - first.hits)
    .map(({ product }) => product);
};

const text = (markup: Html): Answers.NodeRecord => ({ type: 'text', params: { text: markup.text, width: 100 } });

export interface Question {
  readonly query: string;
  readonly storeIds: readonly string[];
  /** Earlier questions, the latest first. */
  readonly earlier: readonly string[];
}

/**
 * When a question says nothing by itself, it goes on from those before, and else to what people like best. "Under $20"
 * may be all that it says.
 */
const choose = ({ query, earlier }: Question, shelf: readonly ProductRecord[]): readonly ProductRecord[] => {
  // The newest question comes first, and the searches below depend on that order.
  const questions = [query, ...earlier].map(readPrice);
  const found = questions.map(({ words }) => fitting(words, shelf));
  // This is -1 when no question matches anything, and `found[place]` is then undefined, which
  // leads to the best rated products.
  const place = found.findIndex((products) => products.length > 0);
  // The price comes from the newest question that names one, looking no further back than the
  // question that gave the products. "Under $20" after "steak" takes its products from place 1 and
  // its range, 0 to 19.99, from place 0. Without any match only the newest question is asked for a
  // price.
  const { range } = questions.slice(0, Math.max(0, place) + 1).find((asked) => asked.range) ?? {};
  // The shelf is copied first because `sort` works in place.
  const products = found[place] ?? [...shelf].sort((one, other) => other.product_rating - one.product_rating);
  // An undefined range makes `offeredFor` use its default, which is any price from a cent up.
  // Products without a fitting size vanish here.
  return products.flatMap((product) => offeredFor(product, range));
};

/** What most of them are. */
const commonKind = (products: readonly ProductRecord[]): string => {
  // A product without a category counts as the empty kind.
  const kinds = products.map(({ basic_category }) => basic_category.at(-1) ?? '');
  const count = (kind: string) => kinds.filter((other) => other === kind).length;
  // On a tie the earlier kind stays, so the better match decides. `reduce` has no start value and
  // would throw on an empty list, so callers need at least one product.
  return kinds.reduce((common, kind) => (count(kind) > count(common) ? kind : common));
};

/** An answer with products of the shelf. */
export const recommend = (session: Session, question: Question): Answers.ContainerRecord => {
  const visitor = { session, data: {} };
  const { query, storeIds } = question;
  // Without stores the shelf is empty and no search is made, which leads to the answer that no
  // store brings bottles.
  const shelf = storeIds.length > 0 ? searchProducts({ merchant_ids: storeIds }, listReader(visitor)) : [];
  // The cut comes after the price filter in `choose`, so products that are too dear don't use up
  // any of the six places.
  const [best, ...others] = choose(question, shelf).slice(0, MOST);
  // A filled shelf without a best product means that the price or the stock ruled everything out.
  // This must be told apart from an empty shelf, which is handled next.
  if (!best && shelf.length > 0) {
    return container('answer', 'vertical_list', '', [
      text(html`The stores near you have nothing like that right now. You can still <a href="/shop">look around</a>.`),
    ]);
  }
  if (!best) {
    return container('answer', 'vertical_list', '', [
      text(html`No store brings bottles there yet. You can still <a href="/shop">look around</a>.`),
    ]);
  }
  const chosen = [best, ...others];
  const products = chosen.map((product): Answers.NodeRecord => ({
    type: 'product',
    params: { product: forVisitor(visitor, product), right_space: 16 },
  }));
  // The link searches the shop for the kind that most often occurs among the chosen products, and
  // `URLSearchParams` encodes its spaces and accents.
  const all = linkTo(`/shop?${new URLSearchParams({ 'qz-query': commonKind(chosen) })}`);
  return container(
    'answer',
    'vertical_list',
    '',
    [text(html`“${query}”? I would open <b>${best.name}</b>.${others.length > 0 && ' These fit as well:'}`)],
    [container('bottles', 'horizontal_list', 'From stores near you', products, [], { actions: [all] })],
  );
};
