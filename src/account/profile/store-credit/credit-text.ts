import { shortMoney } from '../../../kit/display/money.pipe';
import type { LoyaltyProgram } from '../../../core/rest/answers';

/**
 * An amount of store credit as the store counts it: $12.50 or 12.50 Points.
 *
 * @param isMoney amounts in money are counted in points by the store's factor; usable credit comes counted already
 */
export function creditText(value: number | null | undefined, program: LoyaltyProgram, isMoney = false): string {
  if (value == null || Number.isNaN(value)) return '';
  const rules = { ...program, ...program.store_credit };
  const isInPoints = Boolean(rules.store_credit_points_mode);
  const factor = isMoney && isInPoints ? (rules.store_credit_points_factor ?? 1) : 1;
  const amount = (value * factor).toFixed(2).replace(/\.00$/, '');
  return isInPoints ? `${amount} Points` : `$${amount}`;
}

/** How far the customer is on his way to the amount from which credit can be used; nothing when there is no such way. */
export const creditProgress = (credits: number, needed: number): string =>
  `${(credits > 0 ? Math.min((credits / (credits + needed)) * 100, 100) : 0).toFixed(2)}%`;

/** What points are worth, of which so many make a dollar. One that isn't worth whole cents says nothing by itself. */
export const pointValue = (factor: number): string =>
  Number((1 / factor).toFixed(2)) === 1 / factor ? `1 Point = ${shortMoney(1 / factor)}` : `${factor} Points = $1`;
