import { besidePeer, inTurns, type Measurement } from './measurement';
import { STORE } from './sample-products';
import { clientHead, scriptFrom, type Stage } from './stage';

const ROUNDS = 12;
const WORDS = ['wine', 'bourbon', 'ale', 'gin'];

/**
 * From the last key to the suggestions on screen. The pause that the search box waits for further keys is skipped. The
 * server's answer counts, so the same request stands beside it, with its products as a bare list of names.
 */
export async function measureSuggestions({ platform, openPage }: Stage): Promise<Measurement[]> {
  const page = await openPage(
    `<script>${await scriptFrom('bench/drawing.ts')}</script>${clientHead(platform.address)}`,
  );
  await page.evaluate((store) => {
    document.body.innerHTML = `<qz-elements.search-box merchant-id="${store}" shop-page="/shop"></qz-elements.search-box>
      <ul id="plain"></ul>`;
  }, STORE);

  let word = 0;
  const type = () => page.evaluate((text) => window.bench.suggest(text), WORDS[word++ % WORDS.length]!);
  const plain = () =>
    page.evaluate(([text, store]) => window.bench.plainSuggestions(text, store), [
      WORDS[word % WORDS.length]!,
      STORE,
    ] as const);
  const samples = await inTurns(
    { 'last key to the suggestions on screen': { ours: type, 'bare request': plain } },
    ROUNDS,
  );
  await page.close();
  return besidePeer(samples, 'bare request');
}
