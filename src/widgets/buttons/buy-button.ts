import type { ColourScheme } from '../../shared/colours';
import { wordsOn } from '../../shared/legible';
import { createElement } from '../../shared/page-elements';
import { constructorFunction } from '../base/constructor-function';
import { buttons, pageColours } from '../page/page-colours';
import { withStyleSheet } from '../page/style-sheets';

interface Point {
  readonly x: number;
  readonly y: number;
}

/** Settings of a single button. Colours that are not set are those of the style sheet. */
export interface ButtonManifest {
  buy_button_css: string;
  buy_button_text: string;
  buy_button_bg_color?: string;
  buy_button_border_color?: string;
  buy_button_text_color?: string;
}

/** Floats over a merchant's page. The shopper can click it, or drag it out of his way. */
export interface BuyButton {
  element: Element;
  button: HTMLButtonElement;
  button_text: HTMLElement;
  manifest: ButtonManifest;
  dragging: boolean;
  buttonDown: boolean;
  /** Where the press began. */
  cachedCoords?: Point;
  /** Where the pointer was last while it pressed the button. */
  mouseCoords?: Point;
  /** Where the shopper has dragged its centre. */
  place?: Point;
  onClickCallback?: () => unknown;

  setColorScheme(scheme: ColourScheme): void;
  getLocation(): Point;
  gotDragged(): boolean;
  /** Draws a glance to the button. */
  animate(): void;
  show(): void;
  is_shown(): boolean;
  hide(): void;
  is_hidden(): boolean;
  move(x?: number, y?: number): void;
  moveX(x: number): void;
  moveY(y: number): void;
  setText(text: string): void;
  setBackgroundColor(colour?: string): void;
  setBorderColor(colour?: string): void;
  setTextColor(colour?: string): void;
  addClass(name: string): void;
  removeClass(name: string): void;
  swellButton(): void;
  unswellButton(): void;
  onButtonClicked(event: MouseEvent): void;
  onButtonDown(event: PointerEvent): void;
  onButtonUp(event: PointerEvent): void;
  onButtonMove(event: PointerEvent): void;
  /** The corner that puts the button's centre there, as far as the window reaches. */
  getCenter(x: number, y: number): Point;
  onMove(x: number, y: number): void;
  onMouseMove(event: MouseEvent): void;
  registerTouchEvents(): void;
  registerMouseEvents(): void;
  onClick(callback: () => unknown): void;
}

/** Hands tremble: as far as this, a press is a click. */
const TREMOR = 6;
const BEFORE_ANIMATION = 100;

const within = (value: number, largest: number): number => Math.max(1, Math.min(value, largest - 1));

/** As close to where it was dragged as the window allows. */
function stayInView(button: BuyButton): void {
  if (!button.place) return;
  const corner = button.getCenter(button.place.x, button.place.y);
  button.move(corner.x, corner.y);
}

function fill(this: BuyButton, element: Element): void {
  buttons.push(this);
  this.element = element;
  this.dragging = this.buttonDown = false;
  this.manifest = { buy_button_css: 'styles/manifests/default/buy_button', buy_button_text: 'Buy!' };
  this.button = createElement('button', 'ostrel-buy-button');
  this.button.type = 'button';
  this.button.classList.add('ostrel-button');
  this.button_text = createElement('span', '');
  this.button_text.removeAttribute('id');
  this.button_text.classList.add('ostrel-button-text');
  withStyleSheet(this.manifest.buy_button_css, () => element.append(this.button));
  this.setText(this.manifest.buy_button_text);
  this.setBackgroundColor(this.manifest.buy_button_bg_color);
  this.setBorderColor(this.manifest.buy_button_border_color);
  this.setTextColor(this.manifest.buy_button_text_color);
  this.button.append(this.button_text);
  this.animate();
  this.registerTouchEvents();
  this.registerMouseEvents();
  const scheme = pageColours();
  if (scheme) this.setColorScheme(scheme);
}

export const BuyButton = Object.assign(
  constructorFunction<BuyButton, [element: Element]>(fill, {
    setColorScheme({ qz_yellow }) {
      if (qz_yellow) this.setBackgroundColor(qz_yellow);
    },

    getLocation() {
      const { left, top } = this.button.getBoundingClientRect();
      return { x: left, y: top };
    },

    gotDragged() {
      const { cachedCoords: from, mouseCoords: to } = this;
      return Boolean(from && to) && Math.hypot(to!.x - from!.x, to!.y - from!.y) > TREMOR;
    },

    animate() {
      this.button.classList.remove('animated', 'bounce');
      setTimeout(() => this.button.classList.add('animated', 'bounce'), BEFORE_ANIMATION);
    },

    show() {
      this.removeClass('hidden');
      this.addClass('visible');
    },

    is_shown() {
      return !this.is_hidden();
    },

    hide() {
      this.addClass('hidden');
      this.removeClass('visible');
    },

    is_hidden() {
      return this.button.classList.contains('hidden');
    },

    move(x, y) {
      if (x) this.moveX(x);
      if (y) this.moveY(y);
    },

    moveX(x) {
      this.button.style.left = `${x}px`;
    },

    moveY(y) {
      this.button.style.top = `${y}px`;
    },

    setText(text) {
      this.button_text.textContent = text;
    },

    setBackgroundColor(colour) {
      if (!colour) return;
      this.button.style.background = colour;
      const words = wordsOn(colour);
      this.button.style.color = words;
      this.button.classList.toggle('ostrel-dark-words', words !== wordsOn('#000000'));
    },

    setBorderColor(colour) {
      if (colour) this.button.style.borderColor = colour;
    },

    setTextColor(colour) {
      if (colour) this.button_text.style.color = colour;
    },

    addClass(name) {
      this.button.classList.add(name);
    },

    removeClass(name) {
      this.button.classList.remove(name);
    },

    swellButton() {
      this.addClass('swollen');
    },

    unswellButton() {
      this.removeClass('swollen');
    },

    /** By pointer or by key. The page under the button must not take it for a click of its own. */
    onButtonClicked(event) {
      event.stopPropagation();
      const isKey = event.detail === 0;
      if (this.dragging && !isKey) return;
      if (!this.onClickCallback) return;
      this.onClickCallback();
      event.preventDefault();
    },

    /** From now on the button hears the pointer wherever it goes, also over the frames of the page. */
    onButtonDown(event) {
      this.button.setPointerCapture(event.pointerId);
      this.buttonDown = true;
      this.dragging = false;
      this.cachedCoords = this.mouseCoords = { x: event.clientX, y: event.clientY };
      this.swellButton();
    },

    onButtonUp() {
      this.buttonDown = false;
      this.unswellButton();
    },

    onButtonMove(event) {
      if (this.buttonDown) this.onMouseMove(event);
    },

    getCenter(x, y) {
      const { clientWidth: width, clientHeight: height } = this.button;
      return {
        x: within(x - width / 2, window.innerWidth - width),
        y: within(y - height / 2, window.innerHeight - height),
      };
    },

    onMove(x, y) {
      this.mouseCoords = { x, y };
      this.dragging ||= this.buttonDown && this.gotDragged();
      if (!this.dragging) return;
      this.place = { x, y };
      stayInView(this);
    },

    onMouseMove(event) {
      this.onMove(event.clientX, event.clientY);
    },

    /** One finger drags the button; two still enlarge the page. */
    registerTouchEvents() {
      this.button.style.touchAction = 'pinch-zoom';
    },

    /** Mouse, pen and finger alike. Each press ends, also when the browser takes the pointer away. */
    registerMouseEvents() {
      const { button } = this;
      button.addEventListener('pointerdown', (event) => {
        if (event.isPrimary && event.button === 0) this.onButtonDown(event);
      });
      button.addEventListener('pointermove', (event) => this.onButtonMove(event));
      button.addEventListener('lostpointercapture', (event) => this.onButtonUp(event));
      button.addEventListener('click', (event) => this.onButtonClicked(event));
      // A phone that is turned has another window.
      window.addEventListener('resize', () => stayInView(this));
    },

    onClick(callback) {
      this.onClickCallback = callback;
    },
  }),
  { getRegisteredButtons: (): readonly BuyButton[] => buttons },
);
