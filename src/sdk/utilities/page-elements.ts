import { type LoadHandler, appendHead, onWidgetHost } from '../../shared/page-elements';
import { error_log } from './values';

export {
  addStyle,
  appendHead,
  appendToDocumentHead,
  buildURL,
  createElement,
  leaveToReferrer as goBack,
  setPageTitle,
} from '../../shared/page-elements';

const SCRIPT_TYPE = 'text/javascript';
const SCRIPT_ID = 'ostrel-widget-plugin-script';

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

export function addClass<E extends Element>(element: E, className: string): E {
  element.classList.add(className);
  return element;
}

export function removeClass<E extends Element>(element: E, className: string): E {
  element.classList.remove(className);
  return element;
}
