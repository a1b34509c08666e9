import { convertColours } from '../../shared/colours';
import { storeFonts } from '../../shared/fonts';
import { Logger } from '../../shared/logger';
import { DomUtil } from '../utilities/dom-util';
import { UrlHashUtil } from '../utilities/url-hash-util';

/** What hosting pages use to style themselves like the store. */
export const StyleUtil = {
  ...DomUtil,
  ...storeFonts,
  convertColorScheme: convertColours,

  /** Links a style sheet of the widget's host, or of another one when the address names it. */
  addStyle(address: string, onLoad?: (event: Event) => unknown): void {
    const link = document.createElement('link');
    link.id = 'ostrel-stylesheet';
    link.rel = 'stylesheet';
    link.type = 'text/css';
    link.href = address.startsWith('http') ? address : UrlHashUtil.buildURL(address);
    DomUtil.appendHead(link, onLoad);
  },

  enablePageScroll(): void {
    const lock = document.getElementById(DomUtil.pageScrollId);
    if (lock) lock.remove();
    else Logger.log('No pageScrollId style to remove');
  },
};
