import type { Provider, Signal, Type } from '@angular/core';
import type { Identifier } from '../../core/models/product';
import type { OrderTotals, PriceDescriptor } from '../../core/rest/answers';
import type { CheckoutSection } from '../../kit/steps/checkout-step';
import type { CheckoutStatus } from '../../kit/steps/checkout-status';
import type { RichText } from '../../kit/steps/rich-text';

/** What the page says in place of the steps when there is nothing to check out. */
export interface Obstacle {
  readonly text: string | RichText;
  /** For what could not be loaded. */
  readonly retry?: () => void;
  /** Where the shopper can do something about it. */
  readonly way?: { readonly text: string; readonly address: string };
}

/** Codes and credit that lower the price of a cart. */
export interface SummaryActions {
  readonly coupon: Signal<string | undefined>;
  /** A store without credit would take the code for nothing. */
  readonly takesGiftCards: Signal<boolean>;
  /** The price is open until it is known what the card is worth. */
  readonly isRedeeming: Signal<boolean>;
  readonly isStoreCreditOffered: Signal<boolean>;
  readonly isUsingStoreCredit: Signal<boolean>;
  setCouponCode(code: string | undefined): void;
  toggleStoreCredit(): void;
  /** Gives the server's words about what the code was worth. */
  redeemGiftCard(code: string): Promise<string>;
}

/** What stands around the button that places the order, as far as it differs from the checkout of a cart. */
export interface OrderWords {
  /** On the button, which otherwise says "Pay". */
  readonly button?: string;
  /** Above the price lines. */
  readonly priceNote?: string;
  /** In place of the sentence about the store's terms. */
  readonly terms?: string;
  /** Set where the purchase costs nothing that could be shown here. */
  readonly hidesPrices?: boolean;
  /** Nothing is bought, only reserved: there are neither prices nor terms of payment. */
  readonly noPaymentRequired?: boolean;
}

/**
 * One kind of checkout: what is bought, which steps lead to it, what it costs and how it is ordered.
 *
 * The page makes one and asks for nothing else. All that it shows are signals. Whatever
 * the shopper has chosen is kept by the strategy, so that it survives the page.
 */
export interface CheckoutStrategy {
  /** Whether it can be done without an account. */
  readonly canSupportGuestCheckout?: boolean;
  /** Whether it is known what is bought. */
  readonly isLoaded: Signal<boolean>;
  readonly obstacle: Signal<Obstacle | undefined>;
  /** Why the store takes no order of so few goods. */
  readonly tooFew?: Signal<string | undefined>;
  readonly status: Signal<CheckoutStatus>;
  readonly sections: Signal<readonly CheckoutSection[]>;
  /** All that a visitor sees who has not said who he is. */
  readonly orderSummarySection: Signal<CheckoutSection | undefined>;

  /**
   * Everything that the price depends on and the shopper decides, as text: another text means another total. Nothing while
   * no total can be asked for. What an answer brings along is no part of it, or each total would ask for the next.
   */
  readonly priceQuestion: Signal<string | undefined>;
  /**
   * What the shopper has settled himself, beside his choices, as text. Without it that is the price question, of which
   * a cart's goods are a part: those also change without him.
   */
  readonly decisions?: Signal<string>;
  /** What is shown until then. */
  readonly estimate: Signal<readonly PriceDescriptor[]>;
  /** Asks the server. Once aborted, the shopper has changed something: nothing of this answer may count. */
  askTotal(run: AbortSignal): Promise<OrderTotals>;

  /** Whether an order may be placed, as far as the steps can't say so themselves. */
  readonly isComplete: Signal<boolean>;
  /** Fails with a `CheckoutError` when something is missing that only a look into the steps shows. */
  ensureCanInitiatePlaceOrder?(): void;
  /** Gives the order's id. */
  placeOrder(): Promise<Identifier>;
  /**
   * For an order whose answer got lost, maybe in an earlier load of the page: its id when it was placed all the same,
   * nothing when it was not. Fails while that is unknown.
   */
  findPlacedOrder(): Promise<Identifier | undefined>;
  /**
   * An order of an earlier visit was found. When the shopper has come with other goods, the checkout begins afresh for
   * them; says whether that is so.
   *
   * @param sent what was remembered of that order
   */
  beginNext?(sent: object | undefined): Promise<boolean>;
  /** The order stands: the next one begins afresh. */
  finish(): void;

  readonly summaryActions?: SummaryActions;
  readonly words?: Signal<OrderWords>;
  trackBeginCheckout(): void;
}

/** What a price depends on, and who counts it. */
export type Priced = Pick<CheckoutStrategy, 'priceQuestion' | 'estimate' | 'askTotal'>;

/** What can be ordered, and found again when the answer gets lost. */
export type Orderable = Pick<
  CheckoutStrategy,
  'ensureCanInitiatePlaceOrder' | 'placeOrder' | 'findPlacedOrder' | 'beginNext'
>;

/** What the module of a strategy exports. Its parts live as long as the page. */
export interface StrategyModule {
  readonly strategy: Type<CheckoutStrategy>;
  readonly providers: readonly Provider[];
}
