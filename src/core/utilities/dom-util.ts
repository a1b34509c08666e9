import { appendStyle } from '../../shared/fonts';
import { Logger } from '../../shared/logger';
import { appendHead, appendToDocumentHead, createElement } from '../../shared/page-elements';

const LOOK_AGAIN = 100;
const LOOKS = 101;
const PAGE_SCROLL = 'pageScrollId';

export const DomUtil = {
  /** Id of the style element that keeps the page from scrolling. */
  pageScrollId: PAGE_SCROLL,

  /** Scrolls to an element that may still be on its way into the page. */
  scrollToElementId(id: string): void {
    DomUtil.scrollToElement(`#${CSS.escape(id)}`, 'center');
  },

  scrollToElement(
    selector: string,
    block: ScrollLogicalPosition = 'start',
    found?: (element: HTMLElement) => void,
  ): void {
    let looks = 0;
    const timer = setInterval(() => {
      const element = document.querySelector<HTMLElement>(selector);
      element?.scrollIntoView({ behavior: 'smooth', block });
      if (element || ++looks === LOOKS) clearInterval(timer);
      if (element) found?.(element);
    }, LOOK_AGAIN);
  },

  disablePageScroll(): void {
    if (document.getElementById(PAGE_SCROLL)) Logger.log('pageScrollId style already exists');
    else appendStyle(PAGE_SCROLL, 'body { overflow-y: hidden !important };');
  },

  appendHead,
  appendToDocumentHead,
  createElement,
};
