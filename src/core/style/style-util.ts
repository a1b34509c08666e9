import { convertColours } from '../../shared/colours';
import { storeFonts } from '../../shared/fonts';
import { Logger } from '../../shared/logger';
import { addStyle } from '../../shared/page-elements';
import { DomUtil } from '../utilities/dom-util';

/** What hosting pages use to style themselves like the store. */
export const StyleUtil = {
  ...DomUtil,
  ...storeFonts,
  convertColorScheme: convertColours,

  /** Links a style sheet of the widget's host, or of another one when the address names it. */
  addStyle,

  enablePageScroll(): void {
    const lock = document.getElementById(DomUtil.pageScrollId);
    if (lock) lock.remove();
    else Logger.log('No pageScrollId style to remove');
  },
};
