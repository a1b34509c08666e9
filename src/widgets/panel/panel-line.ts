import type { Container } from './container';

/**
 * The first line of a panel: what it is about, and a way out. On a phone the panel fills the window, and on a poor line
 * nobody wants to be locked in.
 */
export function panelLine(panel: Container, words: string): HTMLElement {
  const close = document.createElement('button');
  close.type = 'button';
  close.textContent = 'Close';
  close.addEventListener('click', () => panel.close());
  const text = document.createElement('p');
  text.textContent = words;
  const line = document.createElement('div');
  line.className = 'ostrel-panel-line';
  line.append(text, close);
  return line;
}
