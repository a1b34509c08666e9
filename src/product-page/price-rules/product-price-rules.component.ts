import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  computed,
  effect,
  inject,
  input,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { faCircle } from '@fortawesome/free-regular-svg-icons/faCircle';
import { faCircleCheck } from '@fortawesome/free-solid-svg-icons/faCircleCheck';
import { CartManager } from '../../core/cart/cart-manager';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import { IconComponent } from '../../core/display/icon.component';
import { Product, type ProductOptionRecord } from '../../core/models/product';
import { sameId } from '../../core/models/same-id';
import type { PriceRuleRecord } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import { ContentLoadingPlaceholderComponent } from '../../kit/display/content-loading-placeholder.component';
import { TooltipDirective } from '../../kit/display/tooltip.directive';
import { cartsOf } from '../../kit/state/carts-of';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { recordFrom } from '../../kit/state/record-input';
import { type ProductInput, productModel } from '../../product';
import { sameData } from '../../shared/same-data';
import { ProductCartActionsComponent } from '../cart-actions/product-cart-actions.component';
import { ProductPriceDiscountComponent } from '../price/product-price-discount.component';
import { NextMonthPricingPipe, type PricingPeriod } from './next-month-pricing.pipe';
import { PriceRulesGroups } from './price-rules-groups';
import { ProductPriceRuleCartActionComponent } from './product-price-rule-cart-action.component';
import { ProductPriceRuleComponent } from './product-price-rule.component';
import { ProductPriceRuleNextDiscountReflectionComponent } from './product-price-rule-next-discount-reflection.component';

/** Many products have no such prices. What stands below stays where it is until the answer is late. */
const PATIENCE_MS = 400;

const PERIODS: readonly { readonly period: PricingPeriod; readonly title: string }[] = [
  { period: 'previous', title: 'Last month' },
  { period: 'current', title: 'Current month' },
  { period: 'next', title: 'Next month' },
];

/** What an option costs who buys more of it, other things with it, or at another time. */
@Component({
  selector: 'qz-product-price-rules',
  imports: [
    ContentLoadingPlaceholderComponent,
    IconComponent,
    LoadFailureComponent,
    NextMonthPricingPipe,
    ProductCartActionsComponent,
    ProductPriceDiscountComponent,
    ProductPriceRuleCartActionComponent,
    ProductPriceRuleComponent,
    ProductPriceRuleNextDiscountReflectionComponent,
    TooltipDirective,
  ],
  templateUrl: './product-price-rules.component.html',
  styleUrl: './product-price-rules.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductPriceRulesComponent {
  static readonly needs = ['product', 'option'] as const;

  /** The size or pack whose prices are shown. */
  readonly option = input<ProductOptionRecord | string | null>();
  /** The product that it belongs to. */
  readonly product = input<ProductInput>();

  private readonly vornNet = inject(VornNetService);
  private readonly actions = inject(ElementActionsService);
  private readonly cartManager = inject(CartManager);
  private readonly config = inject(ConfigManagerService);
  private readonly customers = inject(CustomerManager);

  /** Shoppers see the store's price anyway, and may never learn that there were others. A business could not buy. */
  protected readonly areOnlyPrices = this.config.portfolioMode || this.config.displayOnlyPriceRules;
  protected readonly isBusiness = this.config.portfolioMode;
  protected readonly periods = PERIODS;
  protected readonly today = new Date();
  protected readonly circle = faCircle;
  protected readonly checked = faCircleCheck;

  private readonly optionRecord = recordFrom(this.option);
  private readonly givenProduct = productModel(this.product);
  /** With the option whose prices are shown: what one buys here is that one. */
  protected readonly model = computed(() => {
    const [product, option] = [this.givenProduct(), this.optionRecord()];
    if (!product || !option || sameId(product.currentOptionId, option.option_id)) return product;
    return new Product({ ...product.toJSON(), option });
  });
  protected readonly cart = computed(() => cartsOf(this.cartManager.cartContent));

  private readonly storeId = computed(() => this.optionRecord()?.merchant_id);
  private readonly optionId = computed(() => this.optionRecord()?.option_id);
  /** Businesses have prices of their own. */
  private readonly buyer = computed(() => {
    const id = this.customers.getCustomer().merchant?.id;
    return id == null ? undefined : `${id}_merchant`;
  });
  private readonly question = computed(() => [this.storeId(), this.optionId(), this.buyer()], { equal: sameData });
  private readonly mayAsk = computed(
    () => this.storeId() != null && this.optionId() != null && (!this.config.portfolioMode || Boolean(this.buyer())),
  );

  protected readonly period = signal<PricingPeriod>('current');
  protected readonly load = latestLoad<readonly PriceRuleRecord[]>();
  /** The latest ones there were. While others are on their way they are not shown, but the way back to them is. */
  protected readonly groups = computed(() => {
    const [rules, product] = [this.load.value(), this.model()];
    return rules && product && new PriceRulesGroups(product, this.actions, rules);
  });
  protected readonly group = computed(() => this.groups()?.currentGroup);

  /** Nobody knows yet who asks, or what the answer is. */
  protected readonly isWaiting = computed(() => {
    if (this.load.state() !== 'idle') return this.load.state() === 'loading';
    return this.mayAsk() || (this.optionId() != null && !this.customers.getCustomer().isReady);
  });
  protected readonly isSlow = signal(false);
  protected readonly hasAnswer = computed(() => ['ready', 'empty'].includes(this.load.state()));

  /** Nothing is said of quantities this month: the option costs what it costs, and nothing else here sells it. */
  protected readonly hasPlainPrice = computed(
    () =>
      this.config.displayOnlyPriceRules && this.hasAnswer() && this.period() === 'current' && !this.groups()?.hasGroups,
  );

  protected readonly showsCartAction = computed(() => {
    if (this.hasPlainPrice()) return this.isBusiness;
    const product = this.model();
    const isCounted = this.config.displayOnlyPriceRules && Boolean(product?.unitsOfMeasure.length);
    return isCounted && Boolean(this.group()?.hasStockUnits || product?.isMatrixStyle);
  });
  protected readonly showsPeriods = computed(
    () => this.config.portfolioMode && Boolean(this.config.productPageDisplayConfig.showNextMonthPricing),
  );
  protected readonly hasNextMonth = computed(() => Boolean(this.optionRecord()?.available_price_periods?.['next']));

  private readonly list = viewChild<ElementRef<HTMLElement>>('list');
  /** Keeps the place of a list that makes way for that of another month. */
  protected readonly height = signal<number | undefined>(undefined);

  constructor() {
    effect(() => {
      this.question();
      untracked(() => {
        // Prices of another option or buyer must not stand here, whatever becomes of the answer.
        this.load.clear();
        this.height.set(undefined);
        if (this.mayAsk()) this.loadRules();
      });
    });
    effect((onCleanup) => {
      const timer = this.isWaiting() && setTimeout(() => this.isSlow.set(true), PATIENCE_MS);
      onCleanup(() => {
        if (timer) clearTimeout(timer);
        this.isSlow.set(false);
      });
    });
  }

  protected choosePeriod(period: PricingPeriod): void {
    if (period === 'next' && !this.hasNextMonth()) return;
    this.height.set(this.list()?.nativeElement.offsetHeight || this.height());
    this.period.set(period);
    this.loadRules();
  }

  private loadRules(): void {
    const [storeId, optionId, period, buyer] = [this.storeId(), this.optionId(), this.period(), this.buyer()];
    void this.load.run(async () => this.vornNet.getProductPriceRules(storeId!, optionId!, period, buyer));
  }
}
