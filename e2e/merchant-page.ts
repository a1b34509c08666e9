import type { Frame, Page } from 'playwright/test';
import type { RunningPlatform } from '../server/app';

/** What journeys call of the widget layer on a page or in a frame. */
export interface WidgetWindow {
  readonly ostrelWidget: {
    readonly iframes: readonly Window[];
    readonly cart?: { onAddToCart(hear: (content: unknown) => void): void };
    readonly utils: {
      readonly remote_function: {
        call(name: string, data?: unknown, sameFrame?: boolean): Promise<unknown>;
        register(name: string, handler: (data: unknown) => unknown, sameFrame?: boolean): void;
        onCall(name: string, spy: (data: unknown) => void): void;
      };
    };
    Iframe(id: string): {
      inject(parent: Element, address: string, noHide?: boolean): void;
      updateUrl(url: string): void;
    };
  };
}

/** Serves a document of the journey's own under an address, as that site would. */
export const serve = async (page: Page, address: string, text: string, contentType = 'text/html'): Promise<void> => {
  await page.route(address, (route) => route.fulfill({ contentType, body: text }));
};

/** A merchant's page that has the loader, and notes what the widget layer does on it. */
export const merchantDocument = (store: string, head = '', loader = 'ostrel-widget.min.js'): string => `<!doctype html>
  <title>A merchant's page</title>
  <link rel="icon" href="data:,">
  <script>
    window.seen = [];
    window.outcomes = [];
    window.messages = 0;
    addEventListener('message', () => window.messages++);
    addEventListener('QZ_ostrelWidgetReady', () => {
      window.readyAt = performance.now();
      seen.push('ready event');
    });
    window.ostrelWidgetReady = () => seen.push('ready callback');
    const ask = (name, data, sameFrame) =>
      ostrelWidget.utils.remote_function.call(name, data, sameFrame).then(
        (answer) => outcomes.push(answer),
        (reason) => outcomes.push({ reason }),
      );
  </script>
  <script src="${store}/${loader}"></script>
  ${head}
  <body><h1>Hello</h1></body>`;

/** Opens a page of the merchant's own site that has the loader. */
export const openMerchantPage = async (
  page: Page,
  { address, merchantAddress }: RunningPlatform,
  head?: string,
): Promise<void> => {
  await serve(page, `${merchantAddress}/case`, merchantDocument(address, head));
  await page.goto(`${merchantAddress}/case`);
};

/** A widget's page on the widget host, as the merchant's page shows it in a frame. */
export const addWidgetFrame = async (
  page: Page,
  { address, merchantAddress }: RunningPlatform,
  name: string,
  content = '',
): Promise<Frame> => {
  const source = `${address}/journeys/${name}.html`;
  await serve(
    page,
    source,
    `<!doctype html>
    <meta name="ostrel-embedding-sites" content="${merchantAddress}">
    <script src="/scripts/ostrel-widget-header.min.js"></script>${content}`,
  );
  await page.evaluate(
    ([id, from]) => {
      const { ostrelWidget } = window as unknown as WidgetWindow;
      ostrelWidget.Iframe(id).inject(document.body, from, true);
    },
    [name, source] as const,
  );
  await page.waitForFunction((id) => document.getElementById(id), name);
  const frame = await (await page.$(`#${name}`))!.contentFrame();
  await frame!.waitForURL(source, { waitUntil: 'domcontentloaded' });
  return frame!;
};

export const callFrom = (place: Page | Frame, name: string, data?: unknown): Promise<unknown> =>
  place.evaluate(
    async ([called, argument]) => {
      const { ostrelWidget } = window as unknown as WidgetWindow;
      return ostrelWidget.utils.remote_function.call(called, argument).then(
        (answer) => answer ?? null,
        (reason: unknown) => ({ reason }),
      );
    },
    [name, data] as const,
  );

/** Waits until the widget layer of the page says that it is ready. */
export const untilReady = (page: Page): Promise<unknown> =>
  page.waitForFunction(() => (window as unknown as { seen: string[] }).seen.includes('ready callback'));
