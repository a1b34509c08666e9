import { existsSync } from 'node:fs';
import { ELEMENT_FILES, readElementFiles } from '../../build/element-files';
import { html, scriptValue, type Html } from './html';
import type { Visit } from './page';

/** Earlier builds have no list. */
const filesOf = (folder: string) => (existsSync(`${folder}/${ELEMENT_FILES}`) ? readElementFiles(folder) : {});

/**
 * Asks for what the page's elements need while the client itself is still on its way. These files have to wait for it:
 * on a slow line they would only hold it up. Links that preload them would do the same, but WebKit and Firefox never ask
 * again for a module whose link got lost.
 */
function early(folder: string, content: Html): Html {
  const names = Array.from(content.text.matchAll(/<qz-elements\.([\w.-]+)/g), ([, name]) => name!);
  const known = filesOf(folder);
  const files = [...new Set(names.flatMap((name) => known[name] ?? []))];
  return html`<script>
    for (const file of ${scriptValue(files)}) {
      fetch('/' + file, { priority: 'low' }).then(
        (answer) => answer.blob(),
        () => undefined,
      );
    }
  </script>`;
}

/** The client, for a page with this content. */
export const clientFiles = ({ platform: { settings } }: Visit, content: Html): Html =>
  settings.dev
    ? html`<link rel="stylesheet" href="/src/styles/elements.css" />
        <script type="module" src="/@vite/client"></script>
        <script type="module" src="/src/core/main.ts"></script>`
    : html`<link rel="stylesheet" href="/ostrel-elements-styles.css" />
        <script type="module" src="/ostrel-elements-es2015.js"></script>
        ${early(settings.clientFolder, content)}`;
