/*
 * Declares which classes scripts can load by name and which members of their instances they may
 * count on. It is types throughout and leaves nothing at run time; the imports are `import type`,
 * so naming a class here does not pull its module into a page. `loadPart` draws its table of
 * classes from `PublishedClasses`, so an entry added here needs a loader there before the program
 * compiles.
 */
import type { Event } from '../../kit/sold/event';
import type { Club } from '../../kit/sold/club';
import type { SkippableScroller } from '../../kit/lists/skippable-scroller';
import type { Merchant } from '../../kit/merchant/merchant';
import type { Invoice } from '../../lines/billing/invoice';
import type { StoreHours } from '../../locations/hours/store-hours';
import type { ProductReview } from '../../product/reviews/product-review';
import type { PaymentMethod } from '../../shared/payment-method';
import type { Carts } from '../models/carts';
import type { CustomerModel } from '../models/customer';
import type { Product } from '../models/product';
import type { SupplyLinkPaymentConfig } from '../models/supply-link-payment-config';

/**
 * The parameters are `never[]` so that a class fits whatever its constructor takes. With
 * `unknown[]`, a constructor that wants a particular record would be refused.
 */
type RecordClass = new (...given: never[]) => unknown;
/**
 * Keeps the constructor's parameters but narrows the instance to the named members:
 * `Answers<typeof Club, 'hasFulfiller'>` makes objects on which the compiler knows `hasFulfiller`
 * alone. As `Names` must be keys of the instance, removing or renaming a listed member fails here
 * and not in somebody's script. At run time the script still gets the whole class.
 */
type Answers<Class extends RecordClass, Names extends keyof InstanceType<Class>> = new (
  ...given: ConstructorParameters<Class>
) => Pick<InstanceType<Class>, Names>;

/**
 * Classes that answer questions about a record of the server: `new Club(record).hasFulfiller`. Named are the answers that
 * only scripts ask for; those that our own code needs can't be lost.
 */
export interface PublishedClasses {
  readonly Carts: Answers<
    typeof Carts,
    | 'addProducts'
    | 'getProductsList'
    | 'updateProductQuantities'
    | 'sameProducts'
    | 'optionExists'
    | 'findProductByOption'
    | 'isInCart'
    | 'getProductsInCart'
    | 'getProductOptionsInCart'
    | 'itemNotFromStorageInCart'
    | 'hasItemsInStorage'
    | 'hasItemsSentToStorage'
    | 'optionsInCart'
    | 'stockUnitsSummary'
    | 'hasBottlesInCart'
    | 'stockUnitsSummaryByProduct'
    | 'getCartIdFromType'
    | 'cartsWithProductsCount'
  >;
  readonly Club: Answers<typeof Club, 'hasFulfiller'>;
  /**
   * `loadPart` has this class at hand through a static import, as it has
   * `SupplyLinkPaymentConfig`, so asking for either one fetches no further file.
   */
  readonly CustomerModel: Answers<
    typeof CustomerModel,
    'guestCheckoutService' | 'hasPaymentMethods' | 'setAddresses' | 'setBillingAddresses'
  >;
  /**
   * Within this file `Event` is the imported class, which hides the browser's own type of that
   * name.
   */
  readonly Event: Answers<typeof Event, 'isFutureSaleDate'>;
  readonly Invoice: Answers<typeof Invoice, 'charging' | 'stateHistory'>;
  readonly Merchant: Answers<typeof Merchant, 'checkoutMessage' | 'storeName'>;
  readonly PaymentMethod: Answers<typeof PaymentMethod, 'canSetAsDefault' | 'hasImage' | 'isVerificationAuthorized'>;
  readonly Product: Answers<
    typeof Product,
    | 'hasBadgesWithIcon'
    | 'maxPurchaseQuantityInUom'
    | 'priceForUom'
    | 'quantityInStorage'
    | 'setMerchantId'
    | 'shouldShowProductStatuses'
  >;
  readonly ProductReview: Answers<typeof ProductReview, 'isExternalReview'>;
  /** `new SkippableScroller(call)` */
  readonly SkippableScroller: new <T>(
    ...given: ConstructorParameters<typeof SkippableScroller<T>>
  ) => Pick<
    SkippableScroller<T>,
    | 'getResults'
    | 'hasMoreResults'
    | 'isCallInProgress'
    | 'hasResults'
    | 'hasNoResults'
    | 'onFetching'
    | 'onDoneFetching'
    | 'onErrorFetching'
    | 'fetchResults'
  >;
  readonly StoreHours: Answers<
    typeof StoreHours,
    'getClosedDays' | 'getOpenDays' | 'getOpenSchedule' | 'getFutureWorkHours'
  >;
  /**
   * Both names are keys of the instance, so they are read from an object made with `new`, not from
   * the class that `loadPart` gives.
   */
  readonly SupplyLinkPaymentConfig: Answers<
    typeof SupplyLinkPaymentConfig,
    'canVaultAchOrCreditCard' | 'canVaultAnyPaymentMethodAtCheckout'
  >;
}
