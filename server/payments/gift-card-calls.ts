/*
 * Lists the gift cards of a store and turns gift codes into store credit. Both calls first settle
 * the store from `merchant_id` and refuse one that isn't known. Used codes are remembered per
 * visit, which keeps a code from being credited twice in the same one.
 */
import type * as Answers from '../../src/core/rest/answers';
import { refuse, ResultCode } from '../rest/envelope';
import { GIFT_CARDS, GIFT_CODES, sellsGiftCards, takesGiftCards } from './gift-cards';
import { money } from '../checkout/order-total';
import { findStore } from '../stores/stores';
import { perVisit } from '../per-visit';
import { textOf } from '../rest/request-data';
import { changeCredit } from '../accounts/store-credit';
import { requireConsumer } from '../accounts/who';
import type { ApiCall, ApiRoutes } from '../rest/api';

const redeemedCodes = perVisit(() => new Set<string>());

const storeIdOf = (call: ApiCall): string =>
  findStore(textOf(call.data['merchant_id']))?.id ?? refuse('We don’t know this store.', ResultCode.notFound);

const redeem = (call: ApiCall): string => {
  const account = requireConsumer(call);
  // Spaces around the code and small letters don't matter: ` fireside-25 ` finds `FIRESIDE-25` and
  // adds 25.
  const code = textOf(call.data['gift_code']).trim().toUpperCase();
  const storeId = storeIdOf(call);
  // In a store that takes no gift cards, even a listed code is refused as unknown.
  const amount = takesGiftCards(storeId) ? GIFT_CODES.get(code) : undefined;
  if (amount === undefined) return refuse('We don’t know this gift code.', ResultCode.invalidParameter);
  const redeemed = redeemedCodes(call.session);
  if (redeemed.has(code)) refuse('This gift code has been used.', ResultCode.invalidTransaction);
  redeemed.add(code);
  changeCredit(call.session, account, storeId, amount, 'Gift card');
  return `${money(amount)} is now in your store credit.`;
};

/** Gift cards for sale, and codes of cards that somebody was given. */
export const giftCardCalls = (api: ApiRoutes): void => {
  api.get<Answers.GiftCards>('gifts/gift_cards/list', (call) => {
    const storeId = storeIdOf(call);
    // A store that takes cards without selling them answers `enabled: false` and still gets the
    // list.
    return { enabled: sellsGiftCards(storeId), gift_cards: takesGiftCards(storeId) ? GIFT_CARDS : [] };
  });
  api.post<string>('gifts/gift_cards/redeem', redeem);
};
