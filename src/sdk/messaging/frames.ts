import { createElement } from '../../shared/page-elements';
import { sdkNamespace } from '../namespace';
import { log } from '../utilities/values';
import { trustWindow } from './trust';

const STARTING = 500;

/** A frame's address could otherwise be a script that runs on the page. */
function pageAddress(address: string): URL {
  const resolved = new URL(address, document.baseURI);
  if (!/^(https?|file):$/.test(resolved.protocol)) throw new Error(`${address} is no address of a page`);
  return resolved;
}

/** A frame of the widget layer on this page. It is inert until it is injected, and then stays as long as the page. */
export class WidgetFrame {
  frame?: HTMLIFrameElement;
  container?: HTMLElement;
  parent?: Element;
  /** Its place in the list of windows. */
  readonly place: number = 0;

  constructor(readonly id: string) {}

  inject(parent: Element, src: string, noHide = false): void {
    pageAddress(src);
    const frame = createElement('iframe', this.id);
    frame.allow = 'geolocation';
    frame.src = src;
    const container = createElement('div', `${this.id}-container`);
    // The container too: in a page that lays out its body as a grid, it would take a place of its own.
    if (!noHide) frame.style.display = container.style.display = 'none';
    container.append(frame);
    parent.append(container);
    const namespace = sdkNamespace();
    const place = (namespace.iframes ??= []).push(null) - 1;
    Object.assign(this, { frame, container, parent, place });
    (namespace.widgetFrames ??= []).push(this);
    this.follow();
    log(`iframe injected successfully to: ${parent.tagName} with source: ${src}`);
  }

  /**
   * Takes note of the frame's present window. Pages take their body apart and put it back, or a copy of it, and each
   * time the frame starts anew in another window.
   */
  follow(): void {
    const copy = this.frame!.isConnected ? undefined : document.getElementById(this.id);
    if (copy instanceof HTMLIFrameElement && copy.src === this.frame!.src) {
      this.frame = copy;
      this.container = copy.parentElement!;
    }
    const view = this.frame!.contentWindow;
    const windows = sdkNamespace().iframes!;
    if (!view || view === windows[this.place]) return;
    windows[this.place] = view;
    trustWindow(view, pageAddress(this.frame!.src).origin);
  }

  /**
   * Sends the frame elsewhere without a step in the browser's history, which belongs to the page. A frame that was only
   * just injected gets the time to start its first document.
   */
  updateUrl(url: string): void {
    setTimeout(() => {
      const view = this.frame?.contentWindow;
      if (!view) return;
      const address = pageAddress(url);
      trustWindow(view, address.origin);
      view.location.replace(address.href);
    }, STARTING);
  }
}

/** Published as a plain function, which merchants' pages may also call with `new`. */
export function Iframe(id: string): WidgetFrame {
  return new WidgetFrame(id);
}
