/*
 * Frames the current screen of the cart panel and swaps its header: on the cart itself one with
 * the customer's login, elsewhere one with a title and buttons to go back or close. Screens come
 * from States, and CartHost carries actions to the page around. Clicks and the Escape key are
 * caught for the whole frame, so the screens inside need not know that they live in a panel.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { faArrowLeft } from '@fortawesome/free-solid-svg-icons/faArrowLeft';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { CustomerManager } from '../../core/customer/customer-manager';
import { IconComponent } from '../../core/display/icon.component';
import { WidgetHeaderComponent } from '../../kit/display/widget-header.component';
import { ScreenOutletComponent, States } from '../../screens';
import { leadsToShelves, panelLink } from '../../shared/panel-pages';
import { assetAddress } from '../../shared/assets';
import { isMainWindow } from '../../shared/page-elements';
import { CartHost } from './cart-host';

/** The cart with its customer, and above what one reaches from it, a line that leads back or closes the panel. */
@Component({
  selector: 'qz-cart-frame',
  imports: [IconComponent, ScreenOutletComponent, WidgetHeaderComponent],
  template: `
    @if (!isCart()) {
      <header>
        <button type="button" aria-label="Back to the cart" (click)="host.goBack()">
          <qz-icon [icon]="icons.back" />
        </button>
        <h1>{{ states.title() }}</h1>
        <button type="button" aria-label="Close" (click)="host.close()"><qz-icon [icon]="icons.close" /></button>
      </header>
    } @else {
      <qz-widget-header
        [showLogin]="customer().isReady"
        [loggedIn]="isLoggedIn"
        [profileImage]="picture"
        [doLogin]="logIn"
        [doLogout]="logOut"
      />
    }
    <qz-screens [class.qz-page]="!isCart()" />
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      height: 100dvh;
      background: var(--qz-surface);
      color: var(--qz-ink);
      font: var(--qz-weight) var(--qz-text-2) / var(--qz-line) var(--qz-font);
    }
    header {
      display: flex;
      align-items: center;
      border-bottom: 1px solid var(--qz-line-color);
    }
    h1 {
      flex: 1;
      margin: 0;
      font: var(--qz-weight-strong) var(--qz-text-4) / var(--qz-line-tight) var(--qz-font);
      text-align: center;
    }
    button {
      min-width: 48px;
      min-height: 48px;
      border: 0;
      background: none;
      color: inherit;
      font-size: var(--qz-text-4);
      cursor: pointer;
    }
    /* The cart below has a title and a cross. */
    qz-widget-header {
      flex: none;
      min-height: 44px;
      border: 0;
      background: var(--qz-surface-soft);
    }
    qz-screens {
      flex: 1;
      min-height: 0;
    }
    /* The cart lays itself out for a panel. */
    .qz-page {
      margin: var(--qz-space-3) var(--qz-space-4) 0;
    }
  `,
  host: { '(document:keydown.escape)': 'closeBy($event)', '(click)': 'followLink($event)' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CartFrameComponent {
  protected readonly host = inject(CartHost);
  protected readonly states = inject(States);
  protected readonly icons = { back: faArrowLeft, close: faXmark };
  /**
   * The screen named "checkout" is the list of carts; paying happens on "unifiedCheckout", which
   * therefore gets the header with the back button.
   */
  protected readonly isCart = computed(() => this.states.current().name === 'checkout');
  private readonly customers = inject(CustomerManager);
  protected readonly customer = computed(() => this.customers.getCustomer());
  /**
   * This and the next three are arrow functions because the template hands them to the header as
   * values. They keep their "this" there, and the first two read the customer afresh at each call.
   */
  protected readonly isLoggedIn = () => this.customer().isLoggedIn;
  protected readonly picture = () => this.customer().image || assetAddress('images/Profile-default.png');
  /**
   * The promise is dropped, so the header cannot wait for the login; it sees the outcome through
   * the customer signal.
   */
  protected readonly logIn = () => void this.host.logIn();
  protected readonly logOut = () => void this.host.logOut();

  protected followLink(event: MouseEvent): void {
    // Outside a frame there is no page around to ask, and links work as the browser has them.
    if (isMainWindow()) return;
    const link = panelLink(event);
    // Clicks that lead neither to a panel page nor to the shelves keep their normal effect.
    if (!link && !leadsToShelves(event)) return;
    // Must happen before CartHost is asked: its answer comes later, when the browser would already
    // have followed the link inside the frame. If the page around declines, CartHost leaves for
    // the store's page itself.
    event.preventDefault();
    if (link) void this.host.openPage(link);
    else void this.host.backToShelves();
  }

  /** The page around does not hear a key that is pressed in here. */
  protected closeBy(event: Event): void {
    // Escape belongs to the innermost thing that is open. When something has already handled the
    // key, or a modal dialog stands in the document, the panel stays.
    if (!event.defaultPrevented && !document.querySelector('[aria-modal=true]')) void this.host.close();
  }
}
