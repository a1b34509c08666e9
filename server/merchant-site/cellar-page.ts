import { html } from '../pages/html';
import { findSite } from '../sites/configuration';

const SITE = findSite('own-site')!;

/** How the content stands on the page, by the word in its address, and who puts it there. */
const WAYS = {
  frame: { title: 'In a frame', deployer: 'Containers', config: {} },
  element: {
    title: 'As part of the page',
    deployer: 'Containers',
    config: { enableInlineContainers: true, openProductPopup: true },
  },
  sunny: {
    title: 'In bright colours',
    deployer: 'Containers',
    config: {
      webId: findSite('sunny')!.webId,
      enableInlineContainers: true,
    },
  },
  paper: {
    title: 'In black and white',
    deployer: 'Containers',
    config: {
      webId: findSite('paper')!.webId,
      enableInlineContainers: true,
    },
  },
  pages: { title: 'With pages of its own', deployer: 'ServerlessContainers', config: {} },
  gifts: {
    title: 'Gifts for many',
    deployer: 'CorporateOrders',
    // Without the shop's buttons at the side.
    config: { webId: findSite('store')!.webId },
  },
  cart: { title: 'Your cart', deployer: 'CartPage', config: {} },
  checkout: { title: 'The till', deployer: 'Checkout', config: { merchantId: SITE.storeIds[0] } },
} as const;

const contentOf = (way: string): readonly string[] =>
  way === 'gifts' ? ['corporate-gifts'] : way === 'frame' ? ['cellar', 'row-spirits'] : ['cellar'];

const ACCOUNT = { webId: SITE.webId, currentMerchantId: SITE.storeIds[0] };

/** Content of the shop on a cook's page. Each place says what goes there, and has something for those who can't see it. */
export const cellarPage = (shop: string, asked: string): string => {
  const way = Object.hasOwn(WAYS, asked) ? (asked as keyof typeof WAYS) : 'frame';
  const { deployer, config } = WAYS[way];
  return html`<!doctype html>
    <html lang="en">
      <head>
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width, initial-scale=1" />
        <title>From the shop · The Tidewater Table</title>
        <link rel="icon" href="data:," />
        <link rel="stylesheet" href="/site.css" />
        <script src="${shop}/ostrel-widget-bundle.min.js"></script>
      </head>
      <body>
        <header>
          <a class="name" href="/">The Tidewater Table</a>
          <span
            data-deployer="CustomerProfileIcon"
            data-config="${JSON.stringify('webId' in config ? { ...ACCOUNT, webId: config.webId } : ACCOUNT)}"
          ></span>
        </header>
        <main class="wide">
          <article>
            <h1>From the shop</h1>
            <p>I can’t write about everything they have. So here is their shelf, as they keep it.</p>
            <nav aria-label="The shelf" class="choices">
              ${Object.entries(WAYS).map(
                ([name, { title }]) =>
                  html`<a href="/cellar?as=${name}" ${name === way ? html`aria-current="page"` : ''}>${title}</a>`,
              )}
            </nav>
            ${contentOf(way).map(
              (containerId) =>
                html`<section
                  data-deployer="${deployer}"
                  data-config="${JSON.stringify({ webId: SITE.webId, containerId, ...config })}"
                >
                  <p><a href="${shop}/shop">See what the shop has</a></p>
                </section>`,
            )}
            <p>Tell them I sent you. It changes nothing, but they like to hear it.</p>
          </article>
        </main>
        <script src="/cellar.js"></script>
      </body>
    </html>`.text;
};
