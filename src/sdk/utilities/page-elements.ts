import { leavePage } from '../../shared/leave-page';
import { isMainWindow } from './environment';
import { error_log } from './values';

type LoadHandler = ((event: Event) => unknown) | null;

const SCRIPT_TYPE = 'text/javascript';
const SCRIPT_ID = 'ostrel-widget-plugin-script';

/** Address of a file on the widget's host; the path itself while no host is known. */
export function buildURL(path: string): string {
  const host = window.ostrelWidget?.hostName;
  return host ? `${host}/${path}` : path;
}

const onWidgetHost = (address: string): string => (address.startsWith('http') ? address : buildURL(address));

export function appendToDocumentHead(target: Document, element: HTMLElement, onload?: LoadHandler): void {
  if (onload) element.onload = onload;
  target.head.append(element);
}

export function appendHead(element: HTMLElement, onload?: LoadHandler): void {
  appendToDocumentHead(document, element, onload);
}

export function addStyle(href: string, onload?: LoadHandler): void {
  const link = document.createElement('link');
  link.id = 'ostrel-stylesheet';
  link.rel = 'stylesheet';
  link.type = 'text/css';
  link.href = onWidgetHost(href);
  appendHead(link, onload);
}

function pluginScript(): HTMLScriptElement {
  const script = document.createElement('script');
  script.id = SCRIPT_ID;
  script.type = SCRIPT_TYPE;
  return script;
}

export function addScript(src: string, onload?: LoadHandler): void {
  const script = pluginScript();
  script.src = onWidgetHost(src);
  appendHead(script, onload);
}

/** Settles when the script has run. Chains of scripts wait for it, so a script that fails must not leave them hanging. */
export function addScriptP(src: string): Promise<void> {
  return new Promise((resolve, reject) => {
    const script = pluginScript();
    script.src = onWidgetHost(src);
    script.onerror = () => {
      const failure = new Error(`The script ${script.src} could not be loaded`);
      error_log(failure.message);
      reject(failure);
    };
    appendHead(script, () => resolve());
  });
}

export function addRawScript(code: string): void {
  const script = pluginScript();
  script.text = code;
  appendHead(script);
}

export function addRawScriptP(code: string): Promise<void> {
  addRawScript(code);
  return Promise.resolve();
}

const FILL_PARENT = 'position: absolute; display: inherit; width: 100%; height: 100%; top: 0px; left: 0px;';

export function createElement<Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  id: string,
  fillParent?: boolean,
): HTMLElementTagNameMap[Tag];
export function createElement(tag: string, id: string, fillParent?: boolean): HTMLElement;
export function createElement(tag: string, id: string, fillParent = false): HTMLElement {
  const element = document.createElement(tag);
  element.id = id;
  element.className = 'ostrel-reset-all';
  if (fillParent) element.style.cssText = FILL_PARENT;
  return element;
}

export function addClass<E extends Element>(element: E, className: string): E {
  element.classList.add(className);
  return element;
}

export function removeClass<E extends Element>(element: E, className: string): E {
  element.classList.remove(className);
  return element;
}

export function setPageTitle(title?: string): void {
  if (!title || !isMainWindow()) return;
  const site = window.ostrelWebsiteName;
  document.title = site ? `${title} | ${site}` : title;
}

/** Back to where the shopper came from, unless that is another site or the page of a mailed password link. */
export function goBack(): void {
  const { referrer } = document;
  const { origin, href } = window.location;
  const known = referrer.startsWith(`${origin}/`) && referrer !== href && !referrer.includes('reset-password');
  leavePage(known ? referrer : '/');
}
