/*
 * Works out what an order adds to the buyer's credit and puts it into the texts of a confirmation.
 * The settings are merged and the order's credit is added to the given balance first. Then one of
 * three wordings is chosen: points, dollars that only count, or dollars to spend. The shared
 * amounts are rounded before that choice, so the wordings agree on them.
 */
import type { LoyaltyProgram } from '../../core/rest/answers';
import type { ConfirmationDetails } from './confirmation-details';

/**
 * Takes off the residue of floating-point sums. Trailing zeros are not kept, so 6.50 reads as 6.5
 * in the texts.
 */
const rounded = (value: number, digits = 2): number => Math.round(value * 10 ** digits) / 10 ** digits;

export interface EarnedCredit {
  readonly earned: string;
  readonly balanceText: string;
  readonly useText: string;
  readonly disclaimer: string;
}

/**
 * What an order brings its buyer, in the words of the store's programme: credit is counted in dollars or in points, and
 * some stores only count it.
 */
export function earnedCredit(
  order: Pick<ConfirmationDetails, 'preApprovalStoreCredit' | 'storeCreditUsed' | 'totalAmount'>,
  balance: number,
  program: LoyaltyProgram,
): EarnedCredit {
  // A setting inside store_credit wins over one of the same name beside it.
  const rules = { ...program, ...program.store_credit };
  const isInPoints = Boolean(rules.store_credit_points_mode);
  const isSpendable = Boolean(rules.allow_store_credit_use);
  const minimum = rules.minimum_store_credit_amount ?? 0;

  const earned = rounded(order.preApprovalStoreCredit ?? 0);
  const total = rounded(balance + earned);
  // Counted in the programme's own unit: a minimum of 8 and a total of 6.5 leave 1.5. Zero means
  // that the minimum is reached.
  const missing = rounded(Math.max(0, minimum - total));
  // With a factor of 10, 6.5 points are $0.65. A missing or zero factor counts as 1, so nothing is
  // divided by zero.
  const dollars = isInPoints ? rounded(total / (rules.store_credit_points_factor || 1)) : total;
  const off = Math.min(dollars, rules.max_store_credit_to_apply_on_orders ?? Infinity);

  if (isInPoints) {
    const use = missing
      ? `You're ${missing} points away of getting $${off} off your next online order.`
      : `${total} Points = $${off} off your next purchase at checkout.`;
    return {
      earned: `${earned} points*`,
      balanceText: `You now have ${total} points!`,
      useText: isSpendable ? use : '',
      disclaimer: isSpendable
        ? '* Points will only be applied after the store has accepted the order'
        : '* These points count toward your tier status but cannot be redeemed for purchases',
    };
  }
  if (!isSpendable) {
    return {
      earned: `$${earned} in store credit*`,
      balanceText: `You now have $${total} in store credit!`,
      useText: '',
      disclaimer: '* The store credit counts toward your tier status but cannot be redeemed for purchases',
    };
  }
  // What was paid with credit or a gift card belongs to the price, too.
  const price = (order.totalAmount ?? 0) + (order.storeCreditUsed ?? 0);
  // 1.5 earned on 10 paid and 50 in credit is 2.5%. A price of 0 gives 0 rather than NaN or
  // Infinity.
  const cashback = price ? rounded((earned / price) * 100, 1) : 0;
  return {
    earned: `${cashback}% Cashback and now have a total of $${total} in store credit*`,
    balanceText: '',
    useText: missing ? `Once you reach $${minimum}, you can apply it on your next online order.` : '',
    disclaimer: '* Store credit will only be applied after the store has accepted the order',
  };
}
