import { remoteFunctions } from '../../sdk';
import { constructorFunction } from '../base/constructor-function';
import { elementsThere } from '../page/elements';
import { MenuButton, buttonPart } from './menu-button';

/** What is in the cart, as far as the button cares. */
export interface CartContent {
  readonly products?: readonly { readonly quantity: number }[];
}

/** The cart's button in the side menu, with the number of items. */
export interface CartButton extends MenuButton {
  shouldUpdateCart: boolean;
  /** The number. */
  button_icon?: HTMLElement;
  listenToCartChanges(status: boolean): void;
  cartContentChanged(content?: CartContent | null): void;
}

/** The cart of the page itself tells of each change. */
async function followCart(button: CartButton): Promise<void> {
  const { cartManager } = await elementsThere();
  const update = () => button.cartContentChanged({ products: [{ quantity: cartManager.totalNumberOfItemsInCart() }] });
  cartManager.onCartChange(update);
  update();
}

function fill(this: CartButton, element: Element): void {
  this.shouldUpdateCart = true;
  MenuButton.call(this, element, {
    icon_id: 'ostrel-cart-button-icon',
    button_id: 'ostrel-cart-button',
    button_key: 'cartButton',
  });
  this.button_icon = buttonPart('badge', 'hide');
  this.button_icon.style.background = this.button.style.background;
  this.button.append(this.button_icon);
  remoteFunctions().register('Cart_cartContentChanged', (content: CartContent) => this.cartContentChanged(content));
  void followCart(this);
}

export const CartButton = constructorFunction<CartButton, [element: Element]>(
  fill,
  {
    setBackgroundColor(colour) {
      MenuButton.prototype.setBackgroundColor.call(this, colour);
      if (colour && this.button_icon) this.button_icon.style.background = colour;
    },

    setText(text) {
      // Carts are read again and again; only a new number is worth a glance.
      if (!this.button_icon || this.button_icon.textContent === text) return;
      this.button_icon.textContent = text;
      this.animate();
    },

    listenToCartChanges(status) {
      this.shouldUpdateCart = status;
    },

    cartContentChanged(content) {
      if (!this.shouldUpdateCart) return;
      const total = (content?.products ?? []).reduce((sum, { quantity }) => sum + quantity, 0);
      this.button_icon!.classList.toggle('hide', total <= 0);
      if (total > 0) this.setText(String(total));
      this.show();
    },
  },
  MenuButton,
);
