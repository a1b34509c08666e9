import type * as Answers from '../../src/core/rest/answers';
import { container, linkTo } from '../content/container';
import { html, type Html } from '../pages/html';
import type { ProductRecord } from '../products/shelf';
import { forVisitor, listReader } from '../products/visitor-products';
import { matchesText, searchProducts } from '../search/product-search';
import type { Session } from '../sessions';

const MOST = 6;

/** What goes with a meal or an occasion. */
const GOES_WITH: Readonly<Record<string, string>> = {
  ...{ steak: 'red', pizza: 'red', cheese: 'port', barbecue: 'beer', game: 'beer', chicken: 'pinot', risotto: 'pinot' },
  ...{ oysters: 'white', salmon: 'white', noodles: 'riesling', picnic: 'rosé', beach: 'rosé', garden: 'rosé' },
  ...{ brunch: 'sparkling', wedding: 'sparkling', champagne: 'sparkling', toast: 'sparkling', birthday: 'sparkling' },
  ...{ martini: 'gin', tonic: 'gin', negroni: 'vermouth', margaritas: 'tequila', manhattan: 'rye', daiquiri: 'rum' },
  ...{ winter: 'whiskey', fire: 'whiskey', cozy: 'whiskey', gift: 'gifts', housewarming: 'gifts', dinner: 'wine' },
};

const wordsOf = (question: string): string[] => question.toLowerCase().match(/[\p{L}&]{3,}/gu) ?? [];

/** Whatever nearly every product has says nothing of one. */
const TOO_COMMON = /^(the|and|for|with|that|some|from|wine|drink|bottle|under|something|dollars)$/;

/** The products that most words of a question fit. */
const fitting = (question: string, products: readonly ProductRecord[]): ProductRecord[] => {
  const words = wordsOf(question).filter((word) => !TOO_COMMON.test(word));
  const wanted = [...new Set(words.flatMap((word) => [word, ...(GOES_WITH[word] ? [GOES_WITH[word]] : [])]))];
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

/** An answer with products of the shelf. When a question says nothing by itself, it goes on from those before. */
export const recommend = (session: Session, { query, storeIds, earlier }: Question): Answers.ContainerRecord => {
  const visitor = { session, data: {} };
  const shelf = storeIds.length > 0 ? searchProducts({ merchant_ids: storeIds }, listReader(visitor)) : [];
  const found = [query, ...earlier].map((asked) => fitting(asked, shelf)).find((products) => products.length > 0);
  if (!found) {
    const words = storeIds.length > 0 ? 'Nothing on our shelves fits that.' : 'No store brings bottles there yet.';
    return container('answer', 'vertical_list', '', [
      text(html`<p>${words} You can also <a href="/shop">look around</a>.</p>`),
    ]);
  }
  const products = found.slice(0, MOST).map((product): Answers.NodeRecord => ({
    type: 'product',
    params: { product: forVisitor(visitor, product), right_space: 16 },
  }));
  const all = linkTo(`/shop?${new URLSearchParams({ 'qz-query': found[0]!.basic_category.at(-1) ?? '' })}`);
  return container(
    'answer',
    'vertical_list',
    '',
    [text(html`For <b>${query}</b> I would open <b>${found[0]!.name}</b>. These fit as well:`)],
    [container('bottles', 'horizontal_list', 'From stores near you', products, [], { actions: [all] })],
  );
};
