/*
 * Times a thousand product cards drawn by our elements against the same cards built with lit, each
 * contender in a page of its own. Both pages get the same products and the same drawing script,
 * whose functions run in the page and hand back milliseconds. The start has a fixed order: our
 * cards are drawn once, the styles they brought along are copied to the peer, and then the peer's
 * cards are drawn and compared. After that the contenders take turns, and their samples become
 * measurements with a ratio to lit.
 */
import type { Page } from 'playwright';
import type { ProductRecord } from '../server/products/shelf';
import { besidePeer, inTime, inTurns, type Measurement } from './measurement';
import { STORE, manyProducts } from './sample-products';
import { clientHead, scriptFrom, type Stage } from './stage';

const CARDS = 1000;
const ROUNDS = 5;
const CARD = '1,000 product cards';
/**
 * Also the key under which the aim is looked up, so both uses must share it. The leading spaces
 * indent the row below the results page.
 */
const PUT_IN_CART = '  one of them put into the cart';
const OURS = { card: 'qz-elements.product-item', results: 'qz-elements.search-results' };
const PEER = { card: 'peer-card', results: 'peer-results' };
const GRID = `<style>
  .bench-grid { display: grid; grid-template-columns: repeat(4, minmax(0, 1fr)); gap: 16px }
  .bench-grid > * { height: 330px }
</style>`;

/** The styles that our elements brought along, with names of elements where the framework wrote its marks. */
const stylesOf = (page: Page): Promise<string> =>
  page.evaluate(() => {
    // Looks at the page as it stands, so our cards must have been drawn before.
    const hostOf = (mark: string) => document.querySelector(`[_nghost-${mark}]`)?.localName ?? 'absent-element';
    return [...document.querySelectorAll('style')]
      .map((style) => style.textContent)
      .join('\n')
      .replace(/\[_nghost-([\w-]+)\]/g, (_, mark: string) => hostOf(mark))
      .replace(/\[_ngcontent-([\w-]+)\]/g, (_, mark: string) => `:where(${hostOf(mark)} *)`);
  });

/** The peer's cards are worth comparing only as long as they show the same. */
async function checkTwin(ours: Page, peer: Page): Promise<void> {
  const [mine, theirs] = await Promise.all([ours, peer].map((page) => page.evaluate(() => window.bench.content())));
  // With 10,000 elements of ours, 9,600 of the peer's give 0.04 and pass; 9,400 give 0.06 and
  // bring the warning.
  const difference = Math.abs(theirs!.elements / mine!.elements - 1);
  if (mine!.text === theirs!.text && difference < 0.05) return;
  const place = [...mine!.text].findIndex((letter, index) => letter !== theirs!.text[index]);
  console.warn(`  The peer's cards differ from ours: bring bench/peer/card.ts up to date.
    ours: ${mine!.elements} elements, "…${mine!.text.slice(Math.max(0, place - 40), place + 20)}…"
    peer: ${theirs!.elements} elements, "…${theirs!.text.slice(Math.max(0, place - 40), place + 20)}…"`);
}

/** A thousand product cards, alone and as a page of results, beside the same in lit. */
export async function measureCards({ platform, openPage }: Stage): Promise<Measurement[]> {
  // A closing script tag inside a product's text would end the inline script early. The escape
  // reads as the same character again, both in the page and in JSON.parse below.
  const products = manyProducts(CARDS, platform.address).replaceAll('<', '\\u003c');
  const head = `${GRID}<script>window.benchProducts = ${products}</script>
    <script>${await scriptFrom('bench/drawing.ts')}</script>`;
  // The server does not know these products, so the page answers for it.
  const answers = `<script>
    const ask = window.fetch;
    window.fetch = async (address, ...rest) =>
      String(address).includes('update_carts') ? Response.json({ result: 0, data: null }) : ask(address, ...rest);
  </script>`;
  const ours = await openPage(`${head}${answers}${clientHead(platform.address)}`);
  const peer = await openPage(`${head}<script type="module">${await scriptFrom('bench/peer/results.ts')}</script>`);

  const cards = (page: Page, tag: string) => () =>
    page.evaluate((name) => {
      const { bench, benchProducts } = window;
      return bench.draw(
        name,
        benchProducts.map((product) => ({ product })),
      );
    }, tag);
  const results = (page: Page, tag: string, step: 'draw' | 'replace', every: number) => () =>
    page.evaluate(
      ([name, action, share, merchantId]) => {
        // A share of 1 keeps all products; 4 keeps places 0, 4, 8 up to 996, which makes 250.
        const products = window.benchProducts.filter((_, place) => place % share === 0);
        return window.bench[action](name, [{ merchantId, searchResults: { products }, searchParams: [] }]);
      },
      [tag, step, every, STORE] as const,
    );
  // One with a choice of options would open its page instead.
  const bought = (JSON.parse(products) as ProductRecord[]).findIndex(
    ({ merchants }, place) => place >= CARDS / 2 && merchants[0]!.product_options.length === 1,
  );
  const putInCart = (page: Page) => () => page.evaluate((place) => window.bench.putInCart(place), bought);

  await inTime('the first cards, ours', cards(ours, OURS.card)());
  await peer.addStyleTag({ content: await stylesOf(ours) });
  await inTime('the first cards, lit', cards(peer, PEER.card)());
  await checkTwin(ours, peer);

  // The order of the steps counts: the cart and the filter work on the results page drawn just
  // before them, and a peer card standing alone has nobody around it to answer its cart event. One
  // warm-up and five counted rounds make six passes.
  const samples = await inTurns(
    {
      [CARD]: { ours: cards(ours, OURS.card), lit: cards(peer, PEER.card) },
      'results page with 1,000 products: first draw': {
        ours: results(ours, OURS.results, 'draw', 1),
        lit: results(peer, PEER.results, 'draw', 1),
      },
      [PUT_IN_CART]: { ours: putInCart(ours), lit: putInCart(peer) },
      '  filtered down to 250': {
        ours: results(ours, OURS.results, 'replace', 4),
        lit: results(peer, PEER.results, 'replace', 4),
      },
    },
    ROUNDS,
    1,
  );
  await Promise.all([ours.close(), peer.close()]);
  return besidePeer(samples, 'lit', { [CARD]: 1.8, [PUT_IN_CART]: 2.5 });
}
