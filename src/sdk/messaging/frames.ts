import { createElement } from '../../shared/page-elements';
import { sdkNamespace } from '../namespace';
import { log } from '../utilities/values';
import { knownWindow, trustWindow } from './trust';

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

  constructor(readonly id: string) {}

  inject(parent: Element, src: string, noHide = false): void {
    const address = pageAddress(src);
    const frame = createElement('iframe', this.id);
    frame.allow = 'geolocation';
    frame.src = src;
    const container = createElement('div', `${this.id}-container`);
    // The container too: in a page that lays out its body as a grid, it would take a place of its own.
    if (!noHide) frame.style.display = container.style.display = 'none';
    container.append(frame);
    parent.append(container);
    Object.assign(this, { frame, container, parent });

    const view = frame.contentWindow;
    if (view) {
      trustWindow(view, address.origin);
      frame.addEventListener('load', () => (knownWindow(view)!.isUp = true), { once: true });
    }
    (sdkNamespace().iframes ??= []).push(view);
    log(`iframe injected successfully to: ${parent.tagName} with source: ${src}`);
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
      trustWindow(view, address.origin, true);
      view.location.replace(address.href);
    }, STARTING);
  }
}

/** Published as a plain function, which merchants' pages may also call with `new`. */
export function Iframe(id: string): WidgetFrame {
  return new WidgetFrame(id);
}
