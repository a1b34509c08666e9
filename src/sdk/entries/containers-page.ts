/*
 * Starts the framed containers page, after replacing the body's whole inline style when this is
 * the main window.
 */
import { isMainWindow } from '../../shared/page-elements';
import { startFramedPage } from '../inner-frame/start-framed-page';

if (isMainWindow()) document.body.style.cssText = 'position: relative; overflow-y: visible';

void startFramedPage('ostrelContainers');
