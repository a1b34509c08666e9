import { Product, type ProductRecord, type UnitOfMeasure } from '../../core/models/product';
import type { PriceRuleRecord } from '../../core/rest/answers';
import type { ElementActionsService } from '../../kit/actions/element-actions.service';

/** An action of a price rule. All others have the parameters of their own type. */
export type PriceRuleAction = NonNullable<PriceRuleRecord['app_actions']>[number] & {
  readonly params?: AddToCartParams | null;
};

interface AddToCartParams {
  readonly product?: ProductRecord | null;
  readonly stock_unit?: UnitOfMeasure;
  /** How much the action adds, in base units. */
  readonly quantity?: number;
  /** One step of an assortment, in base units. */
  readonly assortment_quantity?: number;
}

const addsToCart = ({ type }: PriceRuleAction): boolean => type === 'addToCart';

/** What one can do to get the price of a rule. */
export class PriceRuleAppActions {
  /** The rule is about a product of its own, of which the shopper chooses how much he takes. */
  readonly shouldAddQuantitySelector: boolean;
  readonly product: Product;

  constructor(
    readonly actions: readonly PriceRuleAction[],
    pageProduct: Product,
    private readonly service: ElementActionsService,
  ) {
    const own = actions.find((action) => addsToCart(action) && action.params?.product)?.params;
    this.shouldAddQuantitySelector = Boolean(own);
    this.product = own ? new Product({ ...own.product, stock_unit: own.stock_unit }) : pageProduct;
  }

  get firstAction(): Partial<PriceRuleAction> {
    return this.actions[0] ?? {};
  }

  get title(): string | undefined {
    return this.firstAction.title ?? undefined;
  }

  get stockUnit(): UnitOfMeasure | undefined {
    return this.firstAction.params?.stock_unit;
  }

  get assortmentQuantity(): number | undefined {
    return this.firstAction.params?.assortment_quantity;
  }

  get overallQuantity(): number | undefined {
    return this.firstAction.params?.quantity;
  }

  performActions(): Promise<void> {
    return this.service.performActions(
      this.actions.map((action) => {
        if (!addsToCart(action)) return action;
        const { params } = action;
        return {
          ...action,
          params: { ...params, product: params?.product ? new Product(params.product) : this.product },
        };
      }),
    );
  }
}
