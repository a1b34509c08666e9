import { APP_SCRIPTS } from './app-elements';

/** A page that other sites show in a frame, or that the phone app opens from its own files. */
export interface WidgetPage {
  readonly bodyId: string;
  readonly title?: string;
  readonly styles?: readonly string[];
  /** A content policy, for everything that follows it in the page. */
  readonly policy?: string;
  /** In the order in which they run. */
  readonly scripts: readonly string[];
  /** How the page gets the component build: local files can't be modules. */
  readonly elements?: keyof typeof ELEMENTS;
  /** Run once the body is there: the doors to the page's screens, and what opens them. */
  readonly lastScripts?: readonly string[];
}

const scriptTag = (address: string): string => `<script src="${address}"></script>`;

const BUILT_STYLES = '<link rel="stylesheet" href="ostrel-elements-styles.css" />';

const ELEMENTS = {
  modules: ['<script type="module" src="ostrel-elements-es2015.js"></script>', BUILT_STYLES],
  classic: [...APP_SCRIPTS.map((name) => scriptTag(`scripts/widget_elements/${name}.js`)), BUILT_STYLES],
} as const;

/** The component build as the development server gives it, whatever kind of script the page takes once it is built. */
const ELEMENTS_FROM_SOURCES = [
  '<script type="module" src="/@vite/client"></script>',
  '<script type="module" src="/src/core/main.ts"></script>',
  '<link rel="stylesheet" href="/src/styles/elements.css" />',
] as const;

const lines = (tags: readonly string[]): string => tags.map((tag) => `\n    ${tag}`).join('');

/** The deployment fills in which sites may embed the page. */
export function pageText(page: WidgetPage, version: string, fromSources = false): string {
  const { bodyId, title = 'Shopping', policy, styles = [], scripts, elements, lastScripts = [] } = page;
  const versioned = (addresses: readonly string[]) => addresses.map((address) => scriptTag(`${address}?v=${version}`));
  const build = elements ? (fromSources ? ELEMENTS_FROM_SOURCES : ELEMENTS[elements]) : [];
  const sheets = styles.map((address) => `<link rel="stylesheet" href="${address}?v=${version}" />`);
  return `<!doctype html>
<html lang="en">
  <head>
    <meta charset="utf-8" />${lines(policy ? [`<meta http-equiv="Content-Security-Policy" content="${policy}" />`] : [])}
    <meta name="viewport" content="width=device-width, initial-scale=1, maximum-scale=2, viewport-fit=cover" />
    <title>${title}</title>
    <meta name="ostrel-embedding-sites" content="" data-serving-api="" />${lines([...sheets, ...build, ...versioned(scripts)])}
  </head>
  <body id="${bodyId}" data-qz-page style="margin: 0">${lines(versioned(lastScripts))}
  </body>
</html>
`;
}
