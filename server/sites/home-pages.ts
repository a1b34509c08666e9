import type { ContainerRecord } from '../../src/core/rest/answers';
import { homeTree } from '../content/home-tree';
import { plainTree } from '../content/plain-tree';
import { liveElement } from '../pages/elements';
import { html, scriptValue, type Html } from '../pages/html';
import type { PageRoute } from '../pages/page';

/**
 * Each part of the tree comes alive by itself, so that the first products don't wait for what lies far below. The records
 * follow what they describe: a slow line brings first what one can read.
 */
const livePart = (container: ContainerRecord): Html =>
  html`<div class="home-part">
    ${liveElement('container', {}, plainTree(container))}
    <script>
      document.currentScript.previousElementSibling.container = ${scriptValue(container)};
    </script>
  </div>`;

export const homePages: readonly PageRoute[] = [
  {
    paths: ['/'],
    page: (visit) => {
      const tree = homeTree(visit);
      const parts = [{ ...tree, containers: [] }, ...(tree.containers ?? [])];
      const main = html`<div class="home-tree">${parts.map(livePart)}</div>`;
      return { title: visit.session.site.name, width: 'wide', main };
    },
  },
];
