import type { ContainerRecord } from '../../src/core/rest/answers';
import { homeTree } from '../content/home-tree';
import { plainTree } from '../content/plain-tree';
import { newsletterPart } from '../engagement/newsletter-part';
import { liveElement } from '../pages/elements';
import { html, scriptValue, type Html } from '../pages/html';
import type { PageRoute } from '../pages/page';
import { isTrade } from './configuration';

/** Parts that fit into a window, or nearly. */
const AT_ONCE = 3;

/**
 * Each part of the tree comes alive by itself, those far below when somebody comes near, so that the first products wait
 * for nothing else. The records follow what they describe: a slow line brings first what one can read.
 */
const livePart = (container: ContainerRecord, index: number): Html =>
  html`<div class="home-part">
    ${liveElement('container', {}, plainTree(container))}
    <script>
      {
        const element = document.currentScript.previousElementSibling;
        const show = () => (element.container = ${scriptValue(container)});
        if (${scriptValue(index < AT_ONCE)}) show();
        else {
          const watcher = new IntersectionObserver(
            (changes) => {
              if (!changes.some(({ isIntersecting }) => isIntersecting)) return;
              watcher.disconnect();
              show();
            },
            { rootMargin: '500px' },
          );
          watcher.observe(element.parentElement);
        }
      }
    </script>
  </div>`;

export const homePages: readonly PageRoute[] = [
  {
    paths: ['/'],
    page: (visit) => {
      const tree = homeTree(visit);
      const parts = [{ ...tree, containers: [] }, ...(tree.containers ?? [])];
      const main = html`<div class="home-tree">
        ${parts.map(livePart)}${isTrade(visit.session.site) ? '' : newsletterPart}
      </div>`;
      return { title: visit.session.site.name, width: 'wide', main };
    },
  },
];
