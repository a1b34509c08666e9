/*
 * Times two client services in a real page: a change to a cart that already holds 50 lines, and
 * the start of a configuration with 500 stores. The records are made here with the server's own
 * functions and reach the page as JSON text. The page answers its cart requests from that text, so
 * the timed cart change doesn't wait for a server. Both services then run in turns with a JSON
 * round trip of the same text, which becomes their peer in the result.
 */
import { jsonWithAddresses } from '../server/assets';
import { findSite, webConfiguration } from '../server/sites/configuration';
import { cartRecordWith } from '../server/carts/open-carts';
import { searchProducts } from '../server/search/product-search';
import { besidePeer, inTurns, type Measurement } from './measurement';
import { STORE } from './sample-products';
import { clientHead, type Stage } from './stage';

const LINES = 50;
const STORES = 500;
const ROUNDS = 15;

interface ServicesWindow {
  readonly ostrelElements: {
    readonly cartManager: {
      readonly isCartReady: boolean;
      readonly cartContent: Record<string, { products: object[] }>;
      addToCart(record: { product: object; quantity: number }): void;
      onCartChange(callback: () => void): () => void;
    };
    readonly initializeConfigManger: { fromRaw(configuration: object): void };
  };
}

/** An answer of the server with one cart. */
function cartAnswer(address: string): string {
  // Each option of a product becomes a line of its own, so a product with three options gives
  // three lines. Only the first merchant of a product is read, and there has to be one.
  const lines = searchProducts({ merchant_id: STORE }, () => new Set()).flatMap(({ id, merchants }) =>
    merchants[0]!.product_options.map(({ option_id }) => ({
      product_id: id,
      option_id,
      quantity: 1,
      product_modifiers: [],
    })),
  );
  // The cut gives 50 lines only if the sample products have that many options. With fewer, the
  // wait for exactly LINES products in measureServices would end in a timeout.
  const open = { id: 'bench', cart_type: STORE, merchant_id: STORE, lines: lines.slice(0, LINES) };
  const cart = cartRecordWith(new Map())(open);
  return jsonWithAddresses({ result: 0, data: [cart], description: '' }, address);
}

function largeConfiguration(address: string): string {
  const configuration = webConfiguration(findSite('store')!);
  const [store] = configuration.merchant_configs;
  // Copies of the first store that differ in the merchant's id alone, from '5000' to '5499'.
  const merchant_configs = Array.from({ length: STORES }, (_, place) => ({
    ...store,
    merchant: { ...store!.merchant, id: String(5000 + place) },
  }));
  return jsonWithAddresses({ ...configuration, merchant_configs }, address);
}

/**
 * The services behind the elements. No peer does the same, so each stands beside what the browser takes to read and write
 * the same records as JSON, which any client has to do.
 */
export async function measureServices({ platform, openPage }: Stage): Promise<Measurement[]> {
  const answer = cartAnswer(platform.address);
  // The answer is embedded as a string literal, with each "<" escaped so that a closing script tag
  // in the data can't end the script early. Each request gets a new Response, because a body can
  // be read only once.
  const page = await openPage(`<script>
      const ask = window.fetch;
      const carts = ${JSON.stringify(answer).replaceAll('<', '\\u003c')};
      window.fetch = async (address, ...rest) =>
        /_carts/.test(address) ? new Response(carts) : ask(address, ...rest);
    </script>${clientHead(platform.address)}`);
  // Readiness alone isn't enough: the measured change needs all 50 lines in place. The optional
  // chaining covers a cart content that is still empty.
  await page.waitForFunction((count) => {
    const { cartManager } = (window as unknown as ServicesWindow).ostrelElements;
    return cartManager.isCartReady && Object.values(cartManager.cartContent)[0]?.products.length === count;
  }, LINES);

  const changeCart = () =>
    page.evaluate(async () => {
      const { cartManager } = (window as unknown as ServicesWindow).ostrelElements;
      const product = Object.values(cartManager.cartContent)[0]!.products[20]!;
      const start = performance.now();
      await new Promise<void>((changed) => {
        // The callback is registered before the call, so a change that is reported at once isn't
        // missed. It removes itself, or the callbacks of earlier rounds would add to the time of
        // later ones.
        const stop = cartManager.onCartChange(() => {
          stop();
          changed();
        });
        cartManager.addToCart({ product, quantity: 2 });
      });
      return performance.now() - start;
    });
  const readConfiguration = (text: string) => () =>
    page.evaluate((json) => {
      const configuration = JSON.parse(json) as object;
      // Parsing is done before the clock starts, so only fromRaw counts. It gets the same object
      // 20 times and must leave it fit for the next run.
      const start = performance.now();
      for (let run = 0; run < 20; run++) {
        (window as unknown as ServicesWindow).ostrelElements.initializeConfigManger.fromRaw(configuration);
      }
      return (performance.now() - start) / 20;
    }, text);
  const json = (text: string) => () =>
    page.evaluate((given) => {
      const start = performance.now();
      for (let run = 0; run < 20; run++) JSON.stringify(JSON.parse(given));
      return (performance.now() - start) / 20;
    }, text);

  const configuration = largeConfiguration(platform.address);
  const samples = await inTurns(
    {
      'cart change with 50 lines: call to callbacks, without the server': { ours: changeCart, JSON: json(answer) },
      'configuration start with 500 stores': { ours: readConfiguration(configuration), JSON: json(configuration) },
    },
    ROUNDS,
  );
  await page.close();
  return besidePeer(samples, 'JSON');
}
