/*
 * Each page renders one live element and then an inline script that sets a callback on it as a
 * property. The script finds the element as its own previous sibling, so no other element may come
 * between the two in the markup.
 */
import { liveElement } from '../pages/elements';
import { heading, html } from '../pages/html';
import type { PageRoute } from '../pages/page';

/** What the phone app shows when nothing else works. Here its buttons lead back to the store. */
export const outagePages: readonly PageRoute[] = [
  {
    paths: ['/trouble/system-down'],
    page: () => ({
      title: 'The platform fails',
      main: html`${heading('The platform fails')} ${liveElement('mobile-system-down-page')}
        <script>
          document.currentScript.previousElementSibling.resetAppCallback = () => location.assign('/');
        </script>`,
    }),
  },
  {
    paths: ['/trouble/offline'],
    // While the browser reports no network the callback does nothing, and the visitor stays on
    // this page.
    page: () => ({
      title: 'The phone has no network',
      main: html`${heading('The phone has no network')} ${liveElement('mobile-offline-page')}
        <script>
          document.currentScript.previousElementSibling.checkConnectionCallback = () => {
            if (navigator.onLine) location.assign('/');
          };
        </script>`,
    }),
  },
];
