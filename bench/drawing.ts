/**
 * Runs in the pages of all contenders and takes their times there. Each works in an empty place of its own page, so that
 * nobody pays for another one's styles and listeners.
 */
type Inputs = Readonly<Record<string, unknown>>;

const pause = (ms: number) => new Promise((over) => setTimeout(over, ms));

/** Ends when the browser has painted what is on the page now. */
const painted = () =>
  new Promise<void>((done) =>
    requestAnimationFrame(() => {
      const { port1, port2 } = new MessageChannel();
      port1.onmessage = () => done();
      port2.postMessage(0);
    }),
  );

/** Ends as soon as the element has such a part. */
const partOf = (element: Element, selector: string) =>
  new Promise<Element>((found) => {
    const look = () => {
      const part = element.querySelector(selector);
      if (!part) return;
      watcher.disconnect();
      found(part);
    };
    const watcher = new MutationObserver(look);
    watcher.observe(element, { childList: true, subtree: true });
    look();
  });

/** The place is emptied, and what was in it cleaned away. */
async function emptyPlace(): Promise<HTMLElement> {
  document.body.replaceChildren();
  await pause(60);
  (window as { gc?: () => void }).gc?.();
  const place = document.createElement('div');
  document.body.append(place);
  await painted();
  return place;
}

const elementsOf = (tag: string, inputs: readonly Inputs[]): HTMLElement[] =>
  inputs.map((input) => Object.assign(document.createElement(tag), input));

export const drawing = {
  /** The time until the elements with these inputs are on screen. */
  async draw(tag: string, inputs: readonly Inputs[]): Promise<number> {
    const place = await emptyPlace();
    place.className = inputs.length > 1 ? 'bench-grid' : '';
    const start = performance.now();
    place.append(...elementsOf(tag, inputs));
    await painted();
    return performance.now() - start;
  },

  /** The time until others have taken the place of what is there. */
  async replace(tag: string, inputs: readonly Inputs[]): Promise<number> {
    const start = performance.now();
    document.body.firstElementChild!.replaceChildren(...elementsOf(tag, inputs));
    await painted();
    return performance.now() - start;
  },

  /** The time from a click on one card's cart button until that card shows its quantity. */
  async putInCart(place: number): Promise<number> {
    const card = document.querySelectorAll('.qz-product-card')[place]!;
    const start = performance.now();
    card.querySelector<HTMLElement>('button.product-item-cart-button')!.click();
    await partOf(card, '.qz-quantity .qz-summary');
    document.body.getBoundingClientRect();
    const time = performance.now() - start;
    await pause(50);
    card.querySelector<HTMLElement>('.qz-strip button')!.click();
    await partOf(card, 'button.product-item-cart-button');
    await pause(50);
    return time;
  },

  /** The time from the last key of a text to its suggestions, without the pause for further keys. */
  async suggest(text: string): Promise<number> {
    const box = document.querySelector('qz-elements\\.search-box')!;
    const field = (await partOf(box, 'input')) as HTMLInputElement;
    // Without the focus a field asks for nothing.
    field.focus();
    const type = (value: string) => {
      const wait = window.setTimeout;
      window.setTimeout = ((callback: () => void) => wait(callback)) as typeof setTimeout;
      field.value = value;
      field.dispatchEvent(new Event('input', { bubbles: true }));
      window.setTimeout = wait;
    };
    type('');
    await pause(50);
    const start = performance.now();
    type(text);
    await partOf(box, 'a.search-result');
    await painted();
    return performance.now() - start;
  },

  async plainSuggestions(text: string, store: string): Promise<number> {
    const list = document.getElementById('plain')!;
    list.replaceChildren();
    await painted();
    const start = performance.now();
    const answer = await fetch(
      `/api/v1/products/search_preview.json?${new URLSearchParams({ api_key: 'bench', text, merchant_id: store })}`,
    );
    const { data } = (await answer.json()) as { data: { products: { name: string }[] } };
    list.append(...data.products.map(({ name }) => Object.assign(document.createElement('li'), { textContent: name })));
    await painted();
    return performance.now() - start;
  },

  /** What the cards say, and of how many elements the page is made. */
  content(): { text: string; elements: number } {
    const text = document.body.textContent.replace(/\s+/g, '');
    return { text, elements: document.body.querySelectorAll('*').length };
  },
};

declare global {
  interface Window {
    bench: typeof drawing;
    benchProducts: readonly object[];
  }
}
window.bench = drawing;
