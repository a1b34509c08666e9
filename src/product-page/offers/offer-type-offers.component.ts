/*
 * Asks the server how one store brings a product to an address, and shows the offers or the reason
 * why there are none. An effect reads the product, option, store and address, and starts a new
 * load when one of them changes. The load's state picks the branch of the template, and its
 * `retry` serves the button shown after a failure. The extras stay out of the request, so a change
 * of them only alters the text beside the prices.
 */
import { ChangeDetectionStrategy, Component, effect, inject, input, untracked } from '@angular/core';
import type { Identifier } from '../../core/models/product';
import type { Offer } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { ContentLoadingPlaceholderComponent } from '../../kit/display/content-loading-placeholder.component';
import { MoneyPipe } from '../../kit/display/money.pipe';
import { SafeHtmlDirective } from '../../kit/html/safe-html.directive';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';

/** How a store gets an option to an address, and for how much. */
@Component({
  selector: 'qz-offer-type-offers',
  imports: [ContentLoadingPlaceholderComponent, LoadFailureComponent, MoneyPipe, SafeHtmlDirective],
  template: `@switch (offers.state()) {
    @case ('loading') {
      <qz-content-loading-placeholder />
    }
    @case ('ready') {
      <ul aria-label="Offers">
        @for (offer of offers.value(); track $index) {
          <li data-hook="product-offer-conatiner">
            <span class="qz-type" tabindex="0" data-hook="offer-type" [safeHtml]="offer.type_html"></span>
            <span
              class="qz-description"
              tabindex="0"
              data-hook="offer-description"
              [safeHtml]="offer.description_html"
            ></span>
            <span class="qz-cost">
              <span class="qz-price" tabindex="0" data-hook="offer-price" [safeHtml]="offer.price_html"></span>
              @if (extras(); as fees) {
                + {{ fees | money }} for extras
              }
            </span>
          </li>
        }
      </ul>
    }
    @case ('empty') {
      <p data-hook="no-offers" role="status">No fulfillment options available</p>
    }
    @case ('failed') {
      <qz-load-failure [reason]="offers.error()" (again)="offers.retry()" />
    }
  }`,
  styleUrl: './offer-type-offers.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OfferTypeOffersComponent {
  readonly productId = input<Identifier>();
  /**
   * May be missing: the request is then made without an option, whereas a missing product or store
   * prevents it.
   */
  readonly optionId = input<Identifier>();
  readonly merchantId = input<Identifier>();
  /** As one line. */
  readonly address = input('');
  /** What the chosen extras cost. The server's prices are those without. */
  readonly extras = input(0);

  protected readonly offers = latestLoad<readonly Offer[]>();

  constructor() {
    const vornNet = inject(VornNetService);
    // The four inputs are read here, outside `untracked`, because only signals read in this part
    // make the effect run again.
    effect(() => {
      const [productId, optionId, storeId, address] = [
        this.productId(),
        this.optionId(),
        this.merchantId(),
        this.address(),
      ];
      // Keeps signals that the load reads from becoming dependencies. Otherwise a change in the
      // load's own state could start the next load.
      untracked(() => {
        // The loose comparison covers null and undefined but lets an id of 0 through. Clearing
        // drops the offers of the product or store that was there before. An empty address is not
        // checked here, so the parent has to hold this element back until it has one.
        if (productId == null || storeId == null) this.offers.clear();
        else void this.offers.run(async () => vornNet.getOffers(address, productId, optionId, storeId));
      });
    });
  }
}
