import { appendStyle } from '../../shared/fonts';
import { Logger } from '../../shared/logger';

type LoadHandler = ((event: Event) => unknown) | null;

const LOOK_AGAIN = 100;
const LOOKS = 101;
const FILL_PARENT = 'position: absolute; display: inherit; width: 100%; height: 100%; top: 0px; left: 0px;';
const PAGE_SCROLL = 'pageScrollId';

function appendToDocumentHead(target: Document, element: HTMLElement, onLoad?: LoadHandler): void {
  if (onLoad) element.onload = onLoad;
  target.head.append(element);
}

export const DomUtil = {
  /** Id of the style element that keeps the page from scrolling. */
  pageScrollId: PAGE_SCROLL,

  /** Scrolls to an element that may still be on its way into the page. */
  scrollToElementId(id: string): void {
    let looks = 0;
    const timer = setInterval(() => {
      const element = document.getElementById(id);
      element?.scrollIntoView({ behavior: 'smooth', block: 'center' });
      if (element || ++looks === LOOKS) clearInterval(timer);
    }, LOOK_AGAIN);
  },

  disablePageScroll(): void {
    if (document.getElementById(PAGE_SCROLL)) {
      Logger.log('pageScrollId style already exists');
      return;
    }
    appendStyle(PAGE_SCROLL, 'body { overflow-y: hidden !important };');
  },

  appendHead: (element: HTMLElement, onLoad?: LoadHandler): void => appendToDocumentHead(document, element, onLoad),
  appendToDocumentHead,

  createElement(tag: string, id: string, fillParent = false): HTMLElement {
    const element = document.createElement(tag);
    element.id = id;
    element.className = 'ostrel-reset-all';
    if (fillParent) element.style.cssText = FILL_PARENT;
    return element;
  },
};
