import { createElement } from '../../shared/page-elements';
import { constructorFunction } from '../base/constructor-function';
import { panelOfButton } from '../panel/panels';
import { BuyButton } from './buy-button';

export interface MenuButtonParams {
  readonly icon_id: string;
  readonly button_id: string;
  /** Finds the words that explain the icon. */
  readonly button_key: string;
  readonly position?: number;
  readonly text?: string;
}

/** Stands in the side menu of the page, with an icon that words explain. */
export interface MenuButton extends BuyButton {
  tooltip?: HTMLElement;
  icon: HTMLElement;
}

/** A part of a button: it has no id of its own, and starts without any rule of the page. */
export function buttonPart(...classes: readonly string[]): HTMLElement {
  const part = document.createElement('span');
  part.classList.add('ostrel-reset-all', ...classes);
  return part;
}

function fill(this: MenuButton, element: Element, params: MenuButtonParams): void {
  BuyButton.call(this, element);
  const { button } = this;
  button.classList.add('ostrel-menu-button');
  const panel = panelOfButton(params.button_key);
  if (panel) {
    this.addClass('qz-tooltip');
    this.tooltip = buttonPart('qz-tooltiptext');
    this.tooltip.textContent = panel.label ?? panel.title;
    button.append(this.tooltip);
  }
  this.icon = createElement('span', params.icon_id);
  this.icon.classList.add('ostrel-button-icon');
  button.append(this.icon);
  button.id = params.button_id;
  button.style.order = String(params.position ?? '');
  this.setText(params.text ?? '');
}

export const MenuButton = constructorFunction<MenuButton, [element: Element, params: MenuButtonParams]>(
  fill,
  {
    setText(text) {
      BuyButton.prototype.setText.call(this, text);
      this.animate();
    },

    /** It has its place in the menu. */
    move: () => undefined,

    gotDragged: () => false,

    /** However far the pointer has trembled: where it lets go counts. */
    onButtonClicked(event) {
      const { left, right, top, bottom } = this.button.getBoundingClientRect();
      const { clientX: x, clientY: y } = event;
      const isOver = x >= left && x <= right && y >= top && y <= bottom;
      if (isOver || event.detail === 0) BuyButton.prototype.onButtonClicked.call(this, event);
    },

    /** The page scrolls also when a finger begins on the menu. */
    registerTouchEvents() {
      this.button.style.touchAction = 'manipulation';
    },
  },
  BuyButton,
);
