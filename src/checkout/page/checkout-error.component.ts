/*
 * Fills the checkout's place with a message and the most fitting way onward. A failure that can be
 * retried shows only the load failure with its retry. Otherwise the text appears with one of two
 * things below it: the obstacle's own link, or, for a products checkout without such a link, the
 * shop link together with a login or a notice about the ended session.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { SellerConfig } from '../../core/configuration/seller-config';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { EndedSessionComponent, signedOutUnasked } from '../cart/ended-session.component';
import type { Obstacle } from '../framework/checkout-strategy';
import { type RichText, richText, wordsOf } from '../../kit/steps/rich-text';
import { RichTextComponent } from '../../kit/steps/rich-text.component';
import type { PurchaseKind } from '../../shared/purchase-kinds';
import { isStoreSite } from '../../shared/store-pages';
import { CheckoutLoginComponent } from './checkout-login.component';

/** Stands in the place of the steps when there is nothing to check out. */
@Component({
  selector: 'qz-checkout-error',
  imports: [CheckoutLoginComponent, EndedSessionComponent, LoadFailureComponent, RichTextComponent],
  template: `
    @if (canRetry()) {
      <qz-load-failure [reason]="reason()" (again)="again.emit()" />
    } @else {
      <p role="status" tabindex="-1"><qz-rich-text [line]="line()" /></p>
      @if (way(); as way) {
        <a class="qz-button-solid" [href]="way.address">{{ way.text }}</a>
      } @else if (context() === 'products') {
        @if (shop; as address) {
          <a class="qz-button-solid" data-hook="shop-now-button" [href]="address">Shop Now</a>
        }
        @if (isForgotten()) {
          <qz-checkout-login />
        } @else {
          <qz-ended-session />
        }
      }
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--qz-space-5);
      justify-items: center;
      padding: var(--qz-space-7) var(--qz-space-4);
      text-align: center;
    }
    p {
      max-width: 30ch;
      margin: 0;
      color: var(--qz-alt-words, var(--qz-main-alt));
      font-size: var(--qz-text-4);
      text-wrap: balance;
    }
    a {
      min-width: 160px;
      text-decoration: none;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CheckoutErrorComponent {
  readonly text = input<string | RichText>('');
  readonly context = input<PurchaseKind>();
  /**
   * Takes precedence over everything else: while it is true, neither the link nor the login is
   * drawn.
   */
  readonly canRetry = input(false);
  /**
   * When given, it replaces the shop link and the login, even in a products checkout.
   */
  readonly way = input<Obstacle['way']>();
  readonly again = output<void>();

  /**
   * The text may be a plain string or rich text; the tag turns both into one kind of line, which
   * the template can draw and wordsOf can read.
   */
  protected readonly line = computed(() => richText`${this.text()}`);
  /**
   * The load failure gets its reason from the same line, so both branches of the template tell the
   * shopper the same thing.
   */
  protected readonly reason = computed(() => wordsOf(this.line()));

  private readonly config = inject(SellerConfig);

  /**
   * Called in a field initializer, and so while the component is being created; the result is a
   * signal that isForgotten reads.
   */
  private readonly isSignedOut = signedOutUnasked();
  /** Merchants' pages are left for nothing, and in some browsers forget on each load who has signed in. */
  protected readonly isForgotten = computed(() => this.isSignedOut() && !this.config.isMobileApp && !isStoreSite());

  /** The phone app has none. */
  protected get shop(): string | undefined {
    return this.config.storeUrl;
  }
}
