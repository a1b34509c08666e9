import type { ClubAddon } from '../../core/rest/answers';
import { formatMoney } from '../display/money.pipe';

/** What a plan of a club costs on top, in each cycle: "$30.00 / month". Nothing for one that costs no more. */
export const addonPrice = ({ subtotal_amount: amount }: ClubAddon, cycle?: string | null): string =>
  Number(amount) > 0 ? [formatMoney(amount), cycle].filter(Boolean).join(' / ') : '';
