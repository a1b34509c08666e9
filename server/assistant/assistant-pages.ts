/*
 * Declares the page at /assistant, whose main part is a live zemby-bot element that is given a
 * link to the whole shop as its content.
 */
import { liveElement } from '../pages/elements';
import { html } from '../pages/html';
import type { PageRoute } from '../pages/page';

export const assistantPages: readonly PageRoute[] = [
  {
    paths: ['/assistant'],
    page: () => ({
      title: 'Find me a bottle',
      // The room is the conversation's.
      main: html`<h1 class="store-hidden">Find me a bottle</h1>
        <div class="store-assistant">
          ${liveElement('zemby-bot', {}, html`<p>Or look yourself: <a href="/shop">all that is on the shelf</a></p>`)}
        </div>`,
    }),
  },
];
