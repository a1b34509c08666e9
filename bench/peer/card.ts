/*
 * Builds in lit the product card that ours is measured against, with the class names by which the
 * benchmark finds its buttons. A card derives its texts when it gets a product, and render joins
 * them with the parts that small methods return for rating, badges, price and cart. It switches
 * the favorite mark by itself, but not the quantity: a press on a cart button goes up as a cart
 * event, and the control changes once the surrounding element hands down a new number. After that
 * update the focus moves to the new control.
 */
import type { IconDefinition } from '@fortawesome/fontawesome-common-types';
import { faHeart as faHeartOutline } from '@fortawesome/free-regular-svg-icons/faHeart';
import { faStar } from '@fortawesome/free-regular-svg-icons/faStar';
import { faCartShopping } from '@fortawesome/free-solid-svg-icons/faCartShopping';
import { faHeart } from '@fortawesome/free-solid-svg-icons/faHeart';
import { faTrash } from '@fortawesome/free-solid-svg-icons/faTrash';
import { html, LitElement, nothing, type PropertyValues, type TemplateResult } from 'lit';
import { unsafeHTML } from 'lit/directives/unsafe-html.js';
import type { ProductRecord } from '../../server/products/shelf';
import { cardTexts, type CardTexts } from '../../server/products/card-texts';

/**
 * Takes width, height and path from the icon's tuple and skips the two entries between. Without a
 * style the class attribute is left out altogether.
 */
const icon = ({ icon: [width, height, , , path] }: IconDefinition, style = ''): TemplateResult =>
  html`<qz-icon class=${style || nothing}
    ><svg aria-hidden="true" viewBox="0 0 ${width} ${height}"><path d=${String(path)}></path></svg
  ></qz-icon>`;

/** Without a shadow root, so that it wears the same styles. */
export class PlainElement extends LitElement {
  /**
   * Lit would attach a shadow root here. Rendering into the element itself also lets the
   * document-wide queries of the drawing script reach the buttons.
   */
  protected override createRenderRoot(): HTMLElement {
    return this;
  }
}

/** A product's picture, which shows once it has arrived. */
export class PeerPicture extends PlainElement {
  static override properties = { address: {}, name: {}, isLoaded: { state: true } };
  /**
   * Only declared, here and in the other elements: a real class field would be defined on the
   * instance, hide the accessor that lit puts on the prototype, and so stop updates.
   */
  declare address: string;
  declare name: string;
  declare isLoaded: boolean;

  /**
   * The placeholder and the picture carry the loaded class in opposite turns. Before the first
   * load event the state is undefined, which counts as not loaded, and a failed load brings the
   * placeholder's class back.
   */
  protected override render(): TemplateResult {
    return html`<div tabindex="0" class="qz-product-image-wrapper">
      <div class="qz-placeholder-image default-product-image ${this.isLoaded ? '' : 'loaded'}"></div>
      <div class="qz-image-container">
        <figure>
          <img
            data-hook="loaded-product-image"
            loading="lazy"
            decoding="async"
            tabindex="0"
            class="qz-product-image ${this.isLoaded ? 'loaded' : ''}"
            src=${this.address}
            alt=${this.name}
            aria-label="${this.name} image"
            @load=${() => (this.isLoaded = true)}
            @error=${() => (this.isLoaded = false)}
          />
        </figure>
      </div>
    </div>`;
  }
}

/** The same product card, as one would write it with this peer. */
export class PeerCard extends PlainElement {
  static override properties = { product: {}, quantity: {}, isFavorite: { state: true } };
  declare product: ProductRecord;
  /** How many the cart holds. */
  declare quantity: number | undefined;
  /**
   * Starts from the product and then follows the button; a new product object sets it anew.
   */
  declare isFavorite: boolean;
  /**
   * Filled in willUpdate, ahead of the first render, so the product must be set before the element
   * first updates.
   */
  private texts!: CardTexts;
  /**
   * Not a reactive property: setting it asks for no update, it just carries the press over to the
   * next one.
   */
  private isPressed = false;

  /**
   * The class is added here and not in a constructor, because an element made by createElement
   * must not come out of its constructor with attributes.
   */
  override connectedCallback(): void {
    super.connectedCallback();
    this.classList.add('qz-product-card');
  }

  protected override willUpdate(changed: PropertyValues<this>): void {
    // A change of quantity alone ends here, which saves deriving the texts again and keeps a
    // favorite mark that was switched by hand. What is set in willUpdate goes into the same update
    // and starts no second one.
    if (!changed.has('product')) return;
    this.texts = cardTexts(this.product);
    this.isFavorite = Boolean(this.product.customer_favorite);
  }

  protected override render(): TemplateResult {
    // The first merchant and its first option are read without a check, so a product needs at
    // least one of each.
    const { product, texts } = this;
    const { name, subtitle } = texts;
    return html`<div
      data-hook="qz-product-wrapper"
      role="link"
      tabindex="0"
      class="qz-product-wrapper"
      aria-label="Open Product Page of ${name}"
      data-available-quantity=${product.merchants[0]!.product_options[0]!.quantity}
      @click=${this.open}
      @keydown=${this.open}
    >
      <a target="_blank" tabindex="-1" class="qz-product-top-wrapper" href=${texts.address}>
        <div class="qz-product-image-area">
          <peer-picture class="qz-product-picture" .address=${texts.picture} .name=${name}></peer-picture>
        </div>
        <div class="qz-top-left">${this.rating()}${this.badges()}</div>
        ${this.offer()}
      </a>
      <div class="qz-top-right">${this.favorite()}${this.awards()}</div>
      <div class="qz-product-texts">
        <div class="qz-price-line">${this.price()}</div>
        <div data-hook="qz-product-item-options" class="qz-options-line">
          ${texts.options}
          ${
            texts.brand
              ? html`<span role="note" class="qz-brand qz-after-options" aria-label="Brand name - ${texts.brand}"
                  >${texts.brand}</span
                >`
              : nothing
          }
        </div>
        <div class="expanded-name qz-product-name-container">
          <div
            data-hook="qz-product-name"
            role="heading"
            aria-level="3"
            class="qz-product-name"
            aria-label="Product name ${name}"
          >
            ${name}
          </div>
          ${
            subtitle
              ? html`<div class="qz-product-subtitle" role="note" aria-label="Product subtitle ${subtitle}">
                  ${subtitle}
                </div>`
              : nothing
          }
        </div>
      </div>
      <div class="qz-cart-area"><qz-product-item-cart>${this.cart()}</qz-product-item-cart></div>
    </div>`;
  }

  private rating() {
    // Without a rating the box stays, but empty and out of the tab order.
    const { rating } = this.texts;
    return html`<div
      role="img"
      class="qz-product-rating"
      tabindex=${rating ? 0 : nothing}
      aria-label="Product rating is ${rating}"
    >
      ${rating ? html`${icon(faStar, 'qz-primary-alt-color')}<span>${rating}</span>` : nothing}
    </div>`;
  }

  private badges() {
    // Badges are markup, not text: lit would escape a plain string and show its tags as letters.
    // The strings go in as they are, so they must come as finished HTML from cardTexts.
    const { badges } = this.texts;
    return badges.length
      ? html`<qz-product-item-badges
          ><div class="qz-mini-badges">${badges.map((badge) => html`<div>${unsafeHTML(badge)}</div>`)}</div>
        </qz-product-item-badges>`
      : nothing;
  }

  private offer() {
    const { offer } = this.texts;
    return offer
      ? html`<div class="qz-lower-left">
          <qz-product-badge><div class="qz-product-badge" aria-label=${offer}>${offer}</div></qz-product-badge>
        </div>`
      : nothing;
  }

  private favorite() {
    return html`<button
      type="button"
      data-hook="qz-product-item-favorite"
      class="qz-favorite-button qz-primary-alt-color"
      aria-label=${this.isFavorite ? 'Remove from favorites' : 'Add to Favorites'}
      @click=${this.toggleFavorite}
    >
      ${this.isFavorite ? icon(faHeart, 'favorite-product') : icon(faHeartOutline, 'not-favorite-product')}
    </button>`;
  }

  private awards() {
    // Markup like the badges, but placed outside the link.
    const { awards } = this.texts;
    return awards.length
      ? html`<qz-product-item-badge-icons
          ><div class="qz-badge-icons">${awards.map((award) => html`<div>${unsafeHTML(award)}</div>`)}</div>
        </qz-product-item-badge-icons>`
      : nothing;
  }

  private price() {
    const { price, originalPrice } = this.texts;
    return html`<span class="qz-product-price"
      ><b tabindex="0" class="qz-price" aria-label=${price}>${price}</b>${
        originalPrice
          ? html` <s class="qz-original-product-price" tabindex="0" aria-label="Original price ${originalPrice}"
              >${originalPrice}</s
            >`
          : nothing
      }</span
    >`;
  }

  private cart() {
    // Both undefined, for a product that was never in the cart, and 0, for one taken out again,
    // lead to the add button.
    if (!this.quantity) {
      return html`<button
        type="button"
        data-hook="card-add-to-cart-button"
        class="product-item-cart-button qz-button-solid qz-primary-alt-background"
        aria-label="Add to Cart"
        @click=${(event: Event) => this.changeCart(event, 1)}
      >
        <span data-hook="card-add-to-cart" class="qz-text">${icon(faCartShopping)}Add to cart</span>
      </button>`;
    }
    // This box shares the class product-item-cart-button with the add button, so a query must name
    // the button element to tell them apart. The decrease button has to stay first in the strip,
    // since the benchmark clicks the first one to empty the cart. At a quantity of 1 it shows the
    // trash icon, as the next press leads to 0.
    return html`<div class="product-item-cart-button qz-quantity qz-button-solid qz-primary-alt-background">
      <div class="qz-strip" role="group" aria-label=${this.texts.name}>
        <button type="button" aria-label="Decrease Quantity" @click=${(event: Event) => this.changeCart(event, -1)}>
          ${this.quantity > 1 ? html`<span class="qz-sign qz-minus">-</span>` : icon(faTrash, 'trash')}
        </button>
        <span class="qz-summary" role="status"><b>${this.quantity}</b> Bottle</span>
        <button type="button" aria-label="Increase Quantity" @click=${(event: Event) => this.changeCart(event, 1)}>
          <span class="qz-sign">+</span>
        </button>
      </div>
    </div>`;
  }

  /**
   * Clicks on the link bubble up to the wrapper, where cancelling them keeps the browser from
   * opening the address in a new tab.
   */
  private open(event: Event): void {
    event.preventDefault();
  }

  private toggleFavorite(event: Event): void {
    // Otherwise the click would go on to the wrapper and count as opening the card.
    event.stopPropagation();
    this.isFavorite = !this.isFavorite;
  }

  /** What was pressed gives way to another control, which has the focus then. */
  protected override updated(changed: PropertyValues<this>): void {
    // Updates for other reasons, such as the favorite mark, leave the press pending until the
    // quantity has changed.
    if (!this.isPressed || !changed.has('quantity')) return;
    this.isPressed = false;
    // In the strip the last button is the one that increases, even after a decrease; with an empty
    // cart it is the add button.
    this.querySelector<HTMLElement>('.qz-cart-area button:last-of-type')?.focus({ preventScroll: true });
  }

  private changeCart(event: Event, step: number): void {
    event.stopPropagation();
    // A click made by script does not move the focus, so the button takes it here.
    (event.currentTarget as HTMLElement).focus({ preventScroll: true });
    this.isPressed = true;
    // Must bubble, since the listener sits on the grid around the cards. The card's own quantity
    // stays untouched until the parent renders again.
    this.dispatchEvent(new CustomEvent('cart', { bubbles: true, detail: { id: this.product.id, step } }));
  }
}

customElements.define('peer-picture', PeerPicture);
customElements.define('peer-card', PeerCard);
