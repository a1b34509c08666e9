import { Injectable } from '@angular/core';

/** A picture or style sheet that never comes does not keep the rest from being printed. */
const PATIENCE = 10_000;

const settled = (element: HTMLElement): Promise<void> =>
  new Promise((resolve) => {
    element.addEventListener('load', () => resolve());
    element.addEventListener('error', () => resolve());
  });

const wait = (milliseconds: number): Promise<void> => new Promise((resolve) => setTimeout(resolve, milliseconds));

const picturesIn = (elements: readonly Element[]): HTMLImageElement[] =>
  elements.flatMap((element) => [...element.querySelectorAll('img')]);

/** Loads pictures also where nobody has scrolled yet. */
async function fetchPictures(pictures: readonly HTMLImageElement[]): Promise<void> {
  const awaited = pictures.filter(({ complete }) => !complete);
  if (!awaited.length) return;
  const arrived = Promise.all(awaited.map(settled));
  for (const picture of awaited) picture.loading = 'eager';
  await Promise.race([arrived, wait(PATIENCE)]);
  // Elements that stand a drawing in for a missing picture have to take it away first.
  await wait(100);
}

/** An empty page that nobody sees. Browsers print no frame that is not drawn at all. */
async function openFrame(): Promise<HTMLIFrameElement> {
  const frame = document.createElement('iframe');
  frame.tabIndex = -1;
  frame.setAttribute('aria-hidden', 'true');
  frame.style.cssText = 'position: fixed; left: -10000px; width: 1000px; height: 1000px; border: 0';
  frame.srcdoc = '<!doctype html>';
  const isOpen = settled(frame);
  document.body.append(frame);
  await isOpen;
  return frame;
}

/** Prints parts of the page with the page's own look, and nothing else. */
@Injectable({ providedIn: 'root' })
export class PrintService {
  /** Resolves once the browser has taken over. */
  async print(nodes: Iterable<Element>): Promise<void> {
    const originals = [...nodes];
    await fetchPictures(picturesIn(originals));
    const frame = await openFrame();
    const paper = frame.contentDocument!;
    const { lang, className, style } = document.documentElement;
    Object.assign(paper.documentElement, { lang, className });
    paper.documentElement.style.cssText = style.cssText;

    // Copies that belong to another document from the start: on this page, elements among them would come to life.
    const copyOf = <E extends Element>(element: E): E => paper.importNode(element, true);
    const sheets = [...document.head.querySelectorAll<HTMLElement>('link[rel~=stylesheet]')].map(copyOf);
    const copies = originals.map(copyOf);
    for (const hidden of copies.flatMap((copy) => [...copy.querySelectorAll('[data-dont-print]')])) hidden.remove();
    const pictures = picturesIn(copies);
    for (const picture of pictures) picture.loading = 'eager';

    const awaited = [...sheets, ...pictures.filter(({ complete }) => !complete)].map(settled);
    paper.head.append(...sheets, ...[...document.head.querySelectorAll('style')].map(copyOf));
    paper.body.append(...copies);
    const arrived = Promise.all(awaited).then(() => paper.fonts.ready);
    await Promise.race([arrived, wait(PATIENCE)]);

    const view = frame.contentWindow!;
    view.addEventListener('afterprint', () => frame.remove());
    view.focus();
    view.print();
  }
}
