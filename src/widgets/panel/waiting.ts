import type { Container } from './container';

/**
 * Stands in an element of the shop until its code has arrived. On a phone the panel fills the window, and on a poor line
 * nobody wants to be locked in.
 */
export function waitingIn(panel: Container, words: string): HTMLElement {
  const close = document.createElement('button');
  close.type = 'button';
  close.textContent = 'Close';
  close.addEventListener('click', () => panel.close());
  const text = document.createElement('p');
  text.textContent = words;
  const waiting = document.createElement('div');
  waiting.className = 'ostrel-panel-waiting';
  waiting.append(text, close);
  return waiting;
}
