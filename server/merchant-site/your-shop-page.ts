import { html } from '../pages/html';
import { MAIN_SITE } from '../sites/configuration';
import { shopTag } from './page';

/** The reader says once which of the shop's stores is his. The shop's frames ask him, and this site remembers it. */
export const yourShopPage = (shop: string): string =>
  html`<!doctype html>
    <html lang="en">
      <head>
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width, initial-scale=1" />
        <title>Your shop · The Tidewater Table</title>
        <link rel="icon" href="data:," />
        <link rel="stylesheet" href="/site.css" />
        <link rel="stylesheet" href="${shop}/styles/manifests/store_picker/store_picker.css" />
        ${shopTag(shop, MAIN_SITE.webId)}
      </head>
      <body data-web-id="${MAIN_SITE.webId}" data-shop="${shop}">
        <div id="ostrel-multi-store-picker-current-store-iframe-container"></div>
        <div id="ostrel-multi-store-picker-list-stores-backdrop"></div>
        <div id="ostrel-multi-store-picker-list-stores-iframe-container"></div>
        <header><a class="name" href="/">The Tidewater Table</a></header>
        <main class="wide">
          <article>
            <h1>Your shop</h1>
            <p>They have more than one, and the good cheese is not in all of them. Tell me which is yours.</p>
            <p><button type="button" id="on-a-map" hidden>See them on a map</button></p>
            <p id="chosen-store" role="status"></p>
          </article>
        </main>
        <script src="/your-shop.js"></script>
      </body>
    </html>`.text;
