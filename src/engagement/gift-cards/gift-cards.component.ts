import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { Identifier } from '../../core/models/product-record';
import type { GiftCardRecord, GiftCards } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { ToastService } from '../../core/toasts/toast.service';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { EGiftCard } from '../../kit/sold/e-gift-card';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { overBack } from '../../kit/state/over-back';
import { whenKnown } from '../../kit/state/when-known';
import { TabDirective } from '../../kit/tabs/tab.directive';
import { TabGroupComponent } from '../../kit/tabs/tab-group.component';
import { Logger } from '../../shared/logger';
import { BuyCardComponent } from './buy-card.component';
import { RedeemCardComponent } from './redeem-card.component';

const FAILED = 'Failed to fetch gift cards';

/** The gift cards that a store sells, and the place for the code of one that somebody was given. */
@Component({
  selector: 'qz-gift-cards',
  imports: [
    BuyCardComponent,
    LoadFailureComponent,
    RedeemCardComponent,
    SpinnerComponent,
    TabDirective,
    TabGroupComponent,
  ],
  templateUrl: './gift-cards.component.html',
  styleUrl: './gift-cards.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class GiftCardsComponent {
  /** Called with the chosen card and the amount that was entered for it, in place of opening its checkout. */
  readonly buyGiftCardCallback = input<(card: GiftCardRecord, amount?: number) => void>();

  private readonly vornNet = inject(VornNetService);
  private readonly toasts = inject(ToastService);

  protected readonly load = latestLoad<GiftCards>();
  /** Those with a price first, the cheapest at the front. */
  protected readonly giftCards = computed(() =>
    (this.load.value()?.gift_cards ?? [])
      // Nobody can buy one that has no price yet.
      .filter(({ enabled, type, price }) => enabled && (type !== 'fixed_price' || price))
      .sort((one, other) => (one.price ?? Infinity) - (other.price ?? Infinity) || 0)
      .map((record) => new EGiftCard(record)),
  );
  protected readonly isEnabled = computed(() => this.load.value()?.enabled !== false);

  constructor() {
    const config = inject(ConfigManagerService);
    whenKnown(
      () => config.merchantId,
      (merchantId) => void this.load.run(() => this.fetchGiftCards(merchantId)),
    );
  }

  private async fetchGiftCards(merchantId: Identifier): Promise<GiftCards> {
    try {
      return await overBack(async () => this.vornNet.GiftCards.fetchAll(merchantId));
    } catch (failure) {
      Logger.error(FAILED, failure);
      this.toasts.error(FAILED);
      throw failure;
    }
  }
}
