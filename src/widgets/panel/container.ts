import { createElement } from '../../shared/page-elements';
import { lower, raise } from '../../shared/top-layer';
import { constructorFunction } from '../base/constructor-function';
import { withStyleSheet } from '../page/style-sheets';
import { holdFocus } from './focus';

export type DisplayMode = 'modal' | 'inline' | 'sideMenu';

/** A panel of a merchant's page, in which a widget lives. */
export interface Container {
  element: HTMLElement;
  /** Lies between the open panel and the page, and closes it. */
  wrapper: HTMLElement;
  mode: DisplayMode;
  opened: boolean;
  openCallback?: () => unknown;
  closeCallback?: () => unknown;
  color?: string;
  grip?: HTMLElement;
  manifest: { sidebar_css: string };
  /** What had the focus before the panel opened. */
  openedFrom?: Element | null;

  setDisplayMode(mode: DisplayMode): void;
  isInInlineMode(): boolean;
  isInSideMenuMode(): boolean;
  open(closeOthers?: boolean): void;
  close(): void;
  toggle(closeOthers?: boolean): void;
  onOpen(callback: () => unknown): void;
  onClose(callback: () => unknown): void;
  show(): void;
  hide(): void;
  remove(removeElement?: boolean): void;
  setFrameColor(color: string): void;
  getTextElement(): HTMLElement | null;
  setText(text: string): void;
  setTextColor(color: string): void;
  enableAnimation(): void;
}

const containers: Container[] = [];

/** Puts one of two classes in the place of the other. */
function either(elements: readonly Element[], one: string, other: string, isOne: boolean): void {
  for (const { classList } of elements) {
    classList.toggle(one, isOne);
    classList.toggle(other, !isOne);
  }
}

/** A panel that a merchant made himself is called by its title, or by the button that opens it, unless he names it. */
function nameDialog(panel: HTMLElement, opener: Element | null | undefined): void {
  panel.role ??= 'dialog';
  if (panel.ariaLabel || panel.hasAttribute('aria-labelledby')) return;
  const title = panel.querySelector('h1, h2, h3') ?? (opener?.matches('a, button, [role=button]') ? opener : undefined);
  panel.ariaLabel = title?.ariaLabel || title?.textContent.trim().replace(/\s+/g, ' ') || null;
}

function fill(this: Container, element: HTMLElement, onReady?: () => unknown): void {
  containers.push(this);
  this.element = element;
  this.manifest = { sidebar_css: 'styles/manifests/default/container' };
  const name = element.id;
  if (name) element.classList.add(name);
  element.id = 'ostrel-container';
  element.tabIndex = -1;
  // Its style sheet comes late: a panel that nobody has opened must not be seen to slide away.
  element.style.transition = 'none';
  this.mode = 'modal';
  this.opened = false;
  element.addEventListener('keydown', (event) => {
    if (!this.opened || event.defaultPrevented) return;
    if (event.key === 'Escape') this.close();
    else holdFocus(element, event);
  });
  // No key that is pressed in a frame is heard here: whoever leaves one by Tab would go on beneath the backdrop.
  document.addEventListener('focusin', ({ target }) => {
    const { x, y } = (target as Element).getBoundingClientRect();
    if (this.opened && document.elementFromPoint(x + 1, y + 1) === this.wrapper) element.focus({ preventScroll: true });
  });

  this.wrapper = createElement('div', 'ostrel-container-wrapper');
  if (name) this.wrapper.classList.add(`${name}-wrapper`);
  this.wrapper.addEventListener('click', (event) => {
    event.stopPropagation();
    this.close();
  });

  withStyleSheet(this.manifest.sidebar_css, () => {
    // On a slow line, somebody may have opened it before.
    if (!this.opened) this.close();
    this.show();
    element.classList.add('ostrel-container-background-color');
    element.parentElement?.append(this.wrapper);
    onReady?.();
  });
}

export const Container = Object.assign(
  constructorFunction<Container, [element: HTMLElement, onReady?: () => unknown]>(fill, {
    /** The side menu shares the class of inline panels, and opens and closes as the others do. */
    setDisplayMode(mode) {
      this.mode = mode;
      const isInline = mode === 'inline' || mode === 'sideMenu';
      either([this.element], 'ostrel-container-inline', 'ostrel-container-modal', isInline);
      this.element.classList.toggle('ostrel-container-side', mode === 'sideMenu');
      if (mode !== 'inline') return;
      this.element.inert = false;
      this.element.ariaModal = null;
      either([this.element], 'opened', 'closed', true);
      either([this.wrapper], 'opened', 'closed', false);
    },

    isInInlineMode() {
      return this.mode === 'inline';
    },

    isInSideMenuMode() {
      return this.mode === 'sideMenu';
    },

    open(closeOthers) {
      if (this.isInInlineMode()) return;
      if (closeOthers) for (const one of containers) one.close();
      if (!this.opened) this.openedFrom = document.activeElement;
      nameDialog(this.element, this.openedFrom);
      this.opened = true;
      this.element.style.transition = '';
      this.element.ariaModal = this.element.role && 'true';
      raise(this.element);
      either([this.element, this.wrapper], 'opened', 'closed', true);
      document.body.classList.add('wrapper-open');
      this.element.inert = false;
      this.element.focus({ preventScroll: true });
      this.openCallback?.();
    },

    /** Nobody comes into a closed panel by key, and the focus goes back to where it came from. */
    close() {
      if (this.isInInlineMode()) return;
      const focused = document.activeElement;
      // A click on the backdrop has taken it from everywhere.
      const hadFocus = this.opened && (this.element.contains(focused) || focused === document.body);
      this.opened = false;
      either([this.element, this.wrapper], 'opened', 'closed', false);
      document.body.classList.remove('wrapper-open');
      this.element.inert = true;
      this.element.ariaModal = null;
      if (!containers.some(({ opened }) => opened)) lower(this.element);
      if (hadFocus && this.openedFrom instanceof HTMLElement) this.openedFrom.focus({ preventScroll: true });
      // What it was opened from may be gone. A frame would go on hearing the keys.
      if (hadFocus && document.activeElement === focused) (focused as HTMLElement).blur();
      this.closeCallback?.();
    },

    toggle(closeOthers) {
      if (this.opened) this.close();
      else this.open(closeOthers);
    },

    onOpen(callback) {
      this.openCallback = callback;
    },

    onClose(callback) {
      this.closeCallback = callback;
    },

    show() {
      either([this.element, this.wrapper], 'visible', 'hidden', true);
    },

    hide() {
      either([this.element, this.wrapper], 'visible', 'hidden', false);
    },

    remove(removeElement) {
      this.wrapper.remove();
      if (removeElement) this.element.remove();
    },

    setFrameColor(color) {
      this.color = color;
      const framed = this.element.parentElement?.querySelectorAll<HTMLElement | SVGElement>('.ostrel-container-color');
      for (const { tagName, style } of framed ?? []) {
        if (tagName === 'g') style.fill = color;
        else Object.assign(style, { background: color, borderColor: color });
      }
    },

    getTextElement() {
      return this.element.querySelector('#ostrel-sidebar-text');
    },

    setText(text) {
      const place = this.getTextElement();
      if (place) place.textContent = text;
    },

    setTextColor(color) {
      const place = this.getTextElement();
      if (place) place.style.color = color;
    },

    enableAnimation() {
      this.grip?.classList.add('animated', 'rubberBand');
    },
  }),
  { getRegisteredContainers: (): readonly Container[] => containers },
);
