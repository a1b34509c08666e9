import { ELEMENTS_THERE } from '../../shared/elements-there';
import { addStyle, buildURL } from '../../shared/page-elements';
import { hostIsKnown } from './style-sheets';

const FILE = 'ostrel-elements-es2015.js';

/** What the page has below them must not move when they come. The page's own rules win. */
const PLACES =
  ':where(qz-elements\\.product:not(:defined)){display:block;min-height:330px}' +
  ':where(qz-elements\\.search-box:not(:defined)){display:block;min-height:44px}' +
  ':where(qz-elements\\.cart-icon:not(:defined)){display:inline-grid;align-items:center;min-height:48px}';

type Elements = NonNullable<Window['ostrelElements']>;

const published = (): Elements | undefined => (window.ostrelWidget?.configManager ? window.ostrelElements : undefined);

/** The services of the component build, once the page has them. */
export async function elementsThere(): Promise<Elements> {
  if (!published()) await new Promise((resolve) => window.addEventListener(ELEMENTS_THERE, resolve, { once: true }));
  return published()!;
}

const knownScript = () => document.querySelector<HTMLScriptElement>(`script[src*="/${FILE}"]`);

/** Whether the page has the component build, or is getting it. */
export const areElementsAsked = (): boolean => knownScript() !== null;

let isPlaceKept = false;

function keepPlaces(): void {
  if (isPlaceKept) return;
  isPlaceKept = true;
  addStyle('ostrel-elements-styles.css');
  const places = document.createElement('style');
  places.textContent = PLACES;
  document.head.append(places);
}

/** The page's own script, or a new one. */
function elementsScript(): HTMLScriptElement {
  const known = knownScript();
  if (known) return known;
  keepPlaces();
  const script = document.createElement('script');
  script.type = 'module';
  script.src = buildURL(FILE);
  // It starts by itself only on a page that is still being read.
  script.onload = () => {
    if (document.readyState !== 'loading') document.dispatchEvent(new CustomEvent('QZ-BootstrapCustomElements'));
  };
  document.head.append(script);
  return script;
}

let loading: Promise<Elements> | undefined;

/** Sees to it that the page gets the component build. After a failure, the next one who needs it tries again. */
export function loadElements(): Promise<Elements> {
  loading ??= (async () => {
    await hostIsKnown();
    if (published()) return published()!;
    const script = elementsScript();
    const failed = new Promise<never>((_resolve, reject) => {
      script.addEventListener('error', () => {
        script.remove();
        reject(new Error(`${script.src} could not be loaded`));
      });
    });
    return Promise.race([elementsThere(), failed]);
  })();
  loading.catch(() => (loading = undefined));
  return loading;
}
