const loads = new Map<string, Promise<void>>();

/**
 * Loads a script or style sheet from outside once, however many ask for it. A failure reaches everyone who waits, and
 * the next call tries again: a phone that lost its connection finds it again.
 */
function loadOnce(address: string, element: HTMLElement): Promise<void> {
  const known = loads.get(address);
  if (known) return known;
  const load = new Promise<void>((resolve, reject) => {
    element.addEventListener('load', () => resolve());
    element.addEventListener('error', () => {
      loads.delete(address);
      element.remove();
      reject(new Error(`${address} could not be loaded`));
    });
    document.head.append(element);
  });
  loads.set(address, load);
  return load;
}

export interface OutsideOptions {
  readonly id?: string;
  readonly attributes?: Readonly<Record<string, string>>;
}

function prepare<E extends HTMLElement>(element: E, options: OutsideOptions): E {
  if (options.id) element.id = options.id;
  for (const [name, value] of Object.entries(options.attributes ?? {})) element.setAttribute(name, value);
  return element;
}

export function loadScript(address: string, options: OutsideOptions = {}): Promise<void> {
  const script = prepare(document.createElement('script'), options);
  script.async = true;
  script.src = address;
  return loadOnce(address, script);
}

export function loadStyle(address: string, options: OutsideOptions = {}): Promise<void> {
  const link = prepare(document.createElement('link'), options);
  link.rel = 'stylesheet';
  link.href = address;
  return loadOnce(address, link);
}
