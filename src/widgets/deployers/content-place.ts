import { wasLost } from '../../shared/line';
import type { BaseWidget } from '../base/base-widget';

/** A widget that says whether its content came, and can ask for it again. */
interface ContentWidget extends BaseWidget {
  contentLoaded: Promise<boolean>;
  /** Content in a frame offers another try by itself. */
  loadContent?(): Promise<boolean>;
}

/** Ends when the shopper asks for another try, or the line is back. */
function anotherTry(place: Element): Promise<void> {
  const words = document.createElement('p');
  words.textContent = 'This part of the shop could not be loaded.';
  const button = document.createElement('button');
  button.type = 'button';
  button.textContent = 'Try again';
  const notice = document.createElement('div');
  notice.className = 'ostrel-content-missing';
  notice.role = 'alert';
  notice.append(words, button);
  place.append(notice);
  return new Promise((again) => {
    button.addEventListener('click', () => {
      notice.remove();
      again();
    });
    void wasLost().then((isBack) => isBack && button.click());
  });
}

/**
 * Puts a widget with content of the store into an element of the merchant. What he has there himself stays until the
 * content has come, and for good when it does not come. Only an empty place says that something is missing.
 *
 * @param existing the content, where the page has it already
 * @param onShown called once the content is in its place
 * @returns the widget, once it is ready
 */
export async function showContent<Widget extends ContentWidget>(
  host: Element,
  existing: Element | undefined,
  make: (place: Element, onReady: () => void) => Widget,
  onShown?: (widget: Widget) => void,
): Promise<Widget> {
  const own = existing ? [] : [...host.childNodes];
  const hasOwnContent = own.some((node) => node instanceof Element || node.textContent?.trim());
  const place = document.createElement('div');
  place.id = 'ostrel-containers-container';
  // Laid out as it will be, but without a trace: what floats does not even part the margins around it.
  if (hasOwnContent) {
    place.style.cssText = 'float: left; width: 100%; height: 0; overflow: hidden; visibility: hidden';
  }
  host.append(place);
  let widget: Widget;
  const ready = new Promise<void>((onReady) => (widget = make(place, onReady)));

  const reveal = async (): Promise<void> => {
    while (!(await widget.contentLoaded)) {
      if (hasOwnContent) return;
      if (!widget.loadContent) break;
      await anotherTry(place);
      widget.contentLoaded = widget.loadContent();
    }
    for (const node of own) node.remove();
    place.removeAttribute('style');
    onShown?.(widget);
  };
  void reveal();
  await ready;
  return widget!;
}
