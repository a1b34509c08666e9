import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input, output } from '@angular/core';
import { MoneyPipe } from '../../kit/display/money.pipe';
import { QzTitlecasePipe } from '../../kit/display/qz-titlecase.pipe';
import { Logger } from '../../shared/logger';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { CartOption, StoreRecord, withOfferTypes } from './cart-option';

interface Choices {
  readonly current?: CartOption;
  readonly others: readonly CartOption[];
}

/** How the cart would look at each store of the chain, the current store first. */
@Component({
  selector: 'qz-checkout-options',
  imports: [LoadFailureComponent, MoneyPipe, QzTitlecasePipe],
  templateUrl: './checkout-options.component.html',
  styleUrl: './checkout-options.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CheckoutOptionsComponent implements OnInit {
  readonly cartContent = input<unknown>();
  readonly currentMerchantId = input<string | number>('');
  readonly otherMerchantIds = input<readonly (string | number)[]>();
  readonly offerType = input<string>();
  readonly addressObject = input<{ readonly full_address?: string } | null>();
  readonly selectBranch = output<CartOption>();

  private readonly network = inject(VornNetService);
  protected readonly load = latestLoad<Choices>();
  protected readonly options = computed(() => {
    const choices = this.load.value();
    if (!choices) return [];
    return [
      ...(choices.current ? [{ option: choices.current, isCurrent: true }] : []),
      ...choices.others.map((option) => ({ option, isCurrent: false })),
    ];
  });

  ngOnInit(): void {
    void this.load.run(() => this.askForOptions());
  }

  protected addressOf({ address }: StoreRecord): string {
    return (typeof address === 'string' ? address : address?.full_address) ?? '';
  }

  private async askForOptions(): Promise<Choices> {
    try {
      const answer = await this.network.getCheckoutOptions(
        this.cartContent(),
        this.currentMerchantId(),
        this.otherMerchantIds(),
        this.offerType(),
        this.addressObject()?.full_address ?? '',
      );
      return {
        current: answer.current_cart ? withOfferTypes(answer.current_cart) : undefined,
        others: answer.carts.map(withOfferTypes),
      };
    } catch (failure) {
      Logger.error('[CheckoutOptions] The stores could not be compared', failure);
      throw failure;
    }
  }
}
