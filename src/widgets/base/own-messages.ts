import { widgets } from '../page/page-colours';
import type { BaseWidget } from './base-widget';

/** These messages speak of the frame that sends them, and of no other. */
const ABOUT_THE_FRAME = new Set(['innerReady', 'contentLoaded', 'innerHeightChanged', 'widgetLocationChanged']);

/** Where the widget's content lives. An inline widget has it on the page itself. */
export function contentWindow({ iframe }: BaseWidget): Window | null {
  if (!iframe) return window;
  if (iframe.frame) iframe.follow();
  return iframe.frame?.contentWindow ?? null;
}

/** What the shopper has clicked last, by pointer or by key. */
let clicked: Node | null = null;
document.addEventListener('click', ({ target }) => (clicked = target as Node), true);

/**
 * A page can carry several widgets of one name, which all hear each message of that name. One of them is meant: the
 * one whose content speaks, or else the one that was made last. Of those on the page itself, a click tells which one
 * speaks.
 */
export function isMeantFor(widget: BaseWidget, message: string, source: Window): boolean {
  const named = widgets.filter(({ commPrefix }) => commPrefix === widget.commPrefix);
  const speakers = named.filter((one) => contentWindow(one) === source);
  const speaking = speakers.find(({ element }) => element.contains(clicked)) ?? speakers.at(-1);
  if (speaking || ABOUT_THE_FRAME.has(message)) return speaking === widget;
  return named.at(-1) === widget;
}

/** The page's address has room for the screen of one widget of a name: of the first that still stands there. */
export const ownsAddress = (widget: BaseWidget): boolean =>
  !widgets.some((one) => one !== widget && one.commPrefix === widget.commPrefix && one.iframe?.frame?.isConnected);
