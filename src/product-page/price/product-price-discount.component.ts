import {
  ChangeDetectionStrategy,
  Component,
  ViewEncapsulation,
  booleanAttribute,
  computed,
  inject,
  input,
} from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { feesOf } from '../../core/models/chosen-modifiers';
import type { ProductModifier, ProductOptionRecord } from '../../core/models/product';
import { formatMoney } from '../../kit/display/money.pipe';
import { recordFrom } from '../../kit/state/record-input';
import { OptionParamsHandlerService, type ProductInput, productModel } from '../../product';

/** What one piece of an option costs with everything that is done to it, and what the shopper saves. */
@Component({
  selector: 'qz-product-price-discount',
  templateUrl: './product-price-discount.component.html',
  styleUrl: './product-price-discount.component.css',
  host: { class: 'qz-product-price-discount', '[class.only-price]': '!displayProductDetails()' },
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductPriceDiscountComponent {
  static readonly needs = ['option'] as const;

  /** The size or pack whose price is shown. */
  readonly option = input<ProductOptionRecord | string | null>();
  /** What is done to it; the fees are part of the price. */
  readonly selectedProductModifiers = input<readonly ProductModifier[] | object | string | null>();
  /** Names another size than the option's own. */
  readonly displayParams = input<Pick<ProductOptionRecord, 'option_params'> | string | null>();
  /** The product that the option belongs to. One that is chosen by its measures shows no size here. */
  readonly product = input<ProductInput>();
  /** False leaves out the size. */
  readonly displayProductDetails = input(true, { transform: booleanAttribute });
  /** Shows the price also where price rules usually say it. */
  readonly isOnlyPrice = input(false, { transform: booleanAttribute });

  private readonly wording = inject(OptionParamsHandlerService);
  private readonly optionRecord = recordFrom(this.option);
  private readonly modifiers = recordFrom(this.selectedProductModifiers);
  private readonly otherSize = recordFrom(this.displayParams);
  private readonly model = productModel(this.product);

  private readonly haveRulesPrices = inject(ConfigManagerService).displayOnlyPriceRules;
  protected readonly showsPricing = computed(() => this.isOnlyPrice() || !this.haveRulesPrices);

  protected readonly size = computed(() => {
    const source = this.otherSize() ?? this.optionRecord();
    const isShown = !this.model()?.isMatrixStyle && this.wording.isSizeAvailable(source);
    return isShown ? this.wording.getHumanizedSize(source) : '';
  });

  protected readonly price = computed(() => {
    const { price, original_price: before } = this.optionRecord() ?? {};
    const modifiers = this.modifiers();
    const fees = Array.isArray(modifiers) ? feesOf(modifiers as readonly ProductModifier[]) : 0;
    const withFees = (amount: number | null | undefined) => (amount == null ? '' : formatMoney(Number(amount) + fees));
    // Some stores keep a former price that was lower, which is no discount.
    const isReduced = Boolean(price && before && Number(before) > Number(price));
    const percent = isReduced ? Math.round(100 * (1 - Number(price) / Number(before))) : 0;
    return {
      now: withFees(price),
      before: isReduced ? withFees(before) : '',
      saving: isReduced ? `Save ${formatMoney(Number(before) - Number(price))} (${percent}%)` : '',
    };
  });
}
