import type { Container } from './container';

/** After this time, a shopper begins to doubt that anything comes. */
const PATIENCE = 10_000;

function addButton(line: HTMLElement, words: string, press: () => void): HTMLElement {
  const button = document.createElement('button');
  button.type = 'button';
  button.textContent = words;
  button.addEventListener('click', press);
  line.append(button);
  return button;
}

/**
 * The first line of a panel: what it is about, and a way out. On a phone the panel fills the window, and on a poor line
 * nobody wants to be locked in.
 */
export function panelLine(panel: Container, words: string): HTMLElement {
  const text = document.createElement('p');
  text.textContent = words;
  const line = document.createElement('div');
  line.className = 'ostrel-panel-line';
  line.append(text);
  addButton(line, 'Close', () => panel.close());
  return line;
}

/** As long as the line is there, the shopper can ask again himself for what does not come. */
export function offerAgain(panel: Container, line: HTMLElement, load: () => void): void {
  const text = line.firstElementChild!;
  const words = text.textContent;
  setTimeout(() => {
    if (!line.parentElement) return;
    text.textContent = 'This is taking longer than it should.';
    const again = addButton(line, 'Try again', () => {
      panel.element.focus();
      again.remove();
      text.textContent = words;
      load();
      offerAgain(panel, line, load);
    });
  }, PATIENCE);
}
