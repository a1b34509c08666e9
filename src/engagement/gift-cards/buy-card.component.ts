/*
 * Lets a buyer pick a gift card and, for one with a price range, type its worth. The selected card
 * drives the limits, and these with the typed text give the chosen amount and the error message. A
 * card with a fixed price has no limits, hence no amount and no error. Buying hands card and
 * amount to the callback if there is one, and otherwise opens the checkout page.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { GiftCardRecord } from '../../core/rest/answers';
import { ProblemOfDirective } from '../../kit/forms/problem-of.directive';
import { shortMoney } from '../../kit/display/money.pipe';
import { SafeHtmlDirective } from '../../kit/html/safe-html.directive';
import { chosenPrice } from '../../kit/sold/chosen-price';
import { rangeText } from '../../kit/sold/range-text';
import { MoneyUtil } from '../../kit/utilities/money-util';
import type { EGiftCard } from '../../kit/sold/e-gift-card';
import { assetAddress } from '../../shared/assets';
import { leavePage } from '../../shared/leave-page';
import { offerCheckoutPage } from '../../shared/store-pages';
import { InteractionReminderComponent } from './interaction-reminder.component';

/** The choice of a gift card, and of what it is to be worth where the buyer decides. */
@Component({
  selector: 'qz-buy-card',
  imports: [InteractionReminderComponent, ProblemOfDirective, SafeHtmlDirective],
  templateUrl: './buy-card.component.html',
  styleUrls: ['../../kit/forms/text-field.css', './buy-card.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BuyCardComponent {
  readonly giftCards = input.required<readonly EGiftCard[]>();
  readonly buyGiftCardCallback = input<(card: GiftCardRecord, amount?: number) => void>();

  private readonly config = inject(ConfigManagerService);

  protected readonly ribbon = assetAddress('e-gift-card/gift-gold-ribbon.png');
  protected readonly background = `url("${assetAddress('e-gift-card/e-gift-card-dark-background.png')}")`;
  protected readonly storeName = computed(() => {
    const { chain, name } = this.config.currentMerchant ?? {};
    // A chain's name comes before the store's own, without its marker: 'Mill Park (Multi)' gives
    // 'Mill Park'.
    return (chain as { readonly name?: string } | null | undefined)?.name?.replace('(Multi)', '').trim() ?? name ?? '';
  });

  /**
   * A new list selects its first card again; an empty one leaves undefined, and then onBuyGiftCard
   * does nothing.
   */
  protected readonly selectedCard = linkedSignal(() => this.giftCards()[0]);
  protected readonly limits = computed(() => {
    const card = this.selectedCard();
    // A missing bound leaves that side open: 0 below, Infinity above.
    return card?.isPriceRange() ? { min: card.min_price ?? 0, max: card.max_price ?? Infinity } : undefined;
  });
  /** What is typed there, beginning anew with each choice of a card. */
  protected readonly amount = linkedSignal(() => String(this.limits()?.min ?? ''));
  /** Nobody is told of a mistake while he types. */
  protected readonly isFieldLeft = signal(false);

  protected readonly rangeText = computed(() => {
    const { min, max } = this.limits() ?? {};
    const text = rangeText(min, max);
    return text.startsWith('$') ? `between ${text}` : text;
  });
  protected readonly chosenAmount = computed(() => {
    const limits = this.limits();
    return limits && chosenPrice(this.amount(), limits.min, limits.max);
  });
  protected readonly errorMessage = computed(() => {
    const limits = this.limits();
    if (!limits || this.chosenAmount() != null) return '';
    const typed = MoneyUtil.formatMoneyToValidNumber(this.amount());
    if (Number.isNaN(typed)) return 'You must enter a value';
    // With limits 10 and 50, a refused 20.5 lies within them and gets the whole-dollar message; 60
    // gets the one with the range.
    return typed >= limits.min && typed <= limits.max
      ? 'Please enter an amount in whole dollars'
      : `Please enter an amount for your gift ${this.rangeText().replace(' - ', ' and ')}`;
  });

  protected getGiftCardLabel(card: EGiftCard): string {
    return card.isPriceRange() ? 'Custom' : shortMoney(card.price);
  }

  protected selectCard(card: EGiftCard): void {
    this.selectedCard.set(card);
    // Choosing the same card again doesn't change selectedCard, so the typed amount has to be
    // reset here.
    this.amount.set(String(this.limits()?.min ?? ''));
    this.isFieldLeft.set(false);
  }

  protected onBuyGiftCard(): void {
    const card = this.selectedCard();
    // The message counts even while the field hasn't been left, so an amount that has one stops
    // the purchase here.
    if (!card || this.errorMessage()) return;
    const amount = this.chosenAmount() ?? undefined;
    const callback = this.buyGiftCardCallback();
    if (callback) callback(card.toJSON(), amount);
    else leavePage(offerCheckoutPage({ 'gift-card-id': card.id, 'gift-card-selected-price': amount }));
  }
}
