import { liveElement } from '../pages/elements';
import { html } from '../pages/html';
import { findSite } from '../sites/configuration';
import { shopTag } from './page';

const SITE = findSite('own-site')!;

/**
 * A bar's site as many are: a kit with rules for every `div`, `button` and common class name, a router that draws the
 * page anew from its hash, and a frame. Nothing of it may suffer from the shop, nor the shop from it.
 */
export const lanternPage = (shop: string): string =>
  html`<!doctype html>
    <html lang="en">
      <head>
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width, initial-scale=1" />
        <title>The Lantern Room</title>
        <link rel="icon" href="data:," />
        <link rel="stylesheet" href="/lantern.css" />
        ${shopTag(shop, SITE.webId)}
      </head>
      <body>
        <div class="row">
          <a class="brand" href="#/tonight">The Lantern Room</a>
          <nav aria-label="Site">
            <a href="#/tonight">Tonight</a>
            <a href="#/bar">The bar</a>
            <a href="#/find-us">Find us</a>
          </nav>
        </div>
        <main id="app" class="row"></main>
        <template id="tonight">
          <h1>Tonight</h1>
          <p><span class="badge">8 pm</span> Marisol Vane plays the upright piano until somebody asks her to stop.</p>
          <button type="button" data-answer="See you at eight.">Keep me a stool</button>
        </template>
        <template id="bar">
          <h1>The bar</h1>
          <p>We pour this one by the glass. The shop around the corner sells it by the bottle.</p>
          <div class="bottle">${liveElement('product', { productId: '6111', merchantId: SITE.storeIds[0] })}</div>
        </template>
        <template id="find-us">
          <h1>Find us</h1>
          <p>Down the steps behind the chandler’s. If you can smell the harbor, you have gone too far.</p>
          <div id="steps-iframe-container">
            <iframe
              title="The way down"
              srcdoc="<body style='margin:0;font:1rem system-ui;background:#243b3f;color:#fff;display:grid;place-items:center;height:100vh'><button onclick='this.textContent=&quot;Mind the third step&quot;'>Show me the steps</button></body>"
            ></iframe>
          </div>
        </template>
        <script src="/lantern.js"></script>
      </body>
    </html>`.text;
