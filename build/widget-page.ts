import { APP_SCRIPTS } from './app-elements';

/** A page that other sites show in a frame, or that the phone app opens from its own files. */
export interface WidgetPage {
  readonly bodyId: string;
  /** In the order in which they run. */
  readonly scripts: readonly string[];
  /** How the page gets the component build: local files can't be modules. */
  readonly elements?: keyof typeof ELEMENTS;
  /** Run once the body is there: the doors to the page's screens, and what opens them. */
  readonly lastScripts?: readonly string[];
}

const scriptTag = (address: string): string => `<script src="${address}"></script>`;

const ELEMENTS = {
  modules: ['<script type="module" src="ostrel-elements-es2015.js"></script>'],
  classic: APP_SCRIPTS.map((name) => scriptTag(`scripts/widget_elements/${name}.js`)),
} as const;

const lines = (tags: readonly string[]): string => tags.map((tag) => `\n    ${tag}`).join('');

/** The deployment fills in which sites may embed the page. */
export function pageText({ bodyId, scripts, elements, lastScripts = [] }: WidgetPage, version: string): string {
  const versioned = (addresses: readonly string[]) => addresses.map((address) => scriptTag(`${address}?v=${version}`));
  const build = elements ? [...ELEMENTS[elements], '<link rel="stylesheet" href="ostrel-elements-styles.css" />'] : [];
  return `<!doctype html>
<html lang="en">
  <head>
    <meta charset="utf-8" />
    <meta name="viewport" content="width=device-width, initial-scale=1, maximum-scale=2, viewport-fit=cover" />
    <title>Shopping</title>
    <meta name="ostrel-embedding-sites" content="" data-serving-api="" />${lines([...build, ...versioned(scripts)])}
  </head>
  <body id="${bodyId}">${lines(versioned(lastScripts))}
  </body>
</html>
`;
}
