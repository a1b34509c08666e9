/*
 * Works out what one size of a product costs at one store, as records with ready-made HTML texts
 * and actions for the client. The route hands the call to priceRules, which checks store, size and
 * month and turns the month into a shift of the listed price. That shift goes into the rules for
 * quantities and mixed cases, whose tiers and shares come from the price lists. Nothing is kept
 * between calls.
 */
import type * as Answers from '../../src/core/rest/answers';
import { money } from '../checkout/order-total';
import { refuse, ResultCode } from '../rest/envelope';
import { textOf } from '../rest/request-data';
import type { ApiCall, ApiRoutes } from '../rest/api';
import { soldBy } from '../search/product-search';
import { findStore } from '../stores/stores';
import { ASSORTMENTS, PRICE_LISTS, mixedPrice, type Assortment } from './price-lists';
import { findProduct, findProductOfOption, type ProductOption, type ProductRecord, type Unit } from './shelf';
import { CASE } from './shelf/units';

type Rule = Answers.PriceRuleRecord;

interface Sold {
  readonly product: ProductRecord;
  readonly option: ProductOption;
}

const STAR =
  '<svg viewBox="0 0 24 24" width="16" height="16"><path fill="currentColor" d="m12 2 3 7 7 .6-5.300 4.600L18.300 22 12 18l-6.300 4 1.600-7.800L2 9.600 9 9z"/></svg>';

const named = (count: number, unit: Unit): string =>
  `${count} ${(count === 1 ? unit.unit_name : unit.plural_unit_name).toLowerCase()}`;

/** Discounts for who takes more of the one product. */
const quantityRules = ({ product, option }: Sold, price: number): Rule[] => {
  const list = PRICE_LISTS[product.id];
  return (list?.tiers ?? []).map(({ from, off }, place, tiers) => {
    // Tiers exist only where there is a list, so the assertion holds inside this callback.
    const { unit } = list!;
    // Tiers count single pieces while the text counts units: with 12 to a case, a tier from 36
    // reads as three cases.
    const amount = named(from / unit.num_of_base_units, unit);
    // Counts on tiers in rising order, as the last one is taken for the cheapest. A lone tier has
    // nothing to be better than.
    const isBest = place === tiers.length - 1 && place > 0;
    // The price comes in already shifted: 20 listed, 0.7 more in the previous month and 1.6 off
    // make 19.10. A tier beyond the stock is still listed, but not as available.
    return {
      grouping_name: 'By quantity',
      grouping_position: 1,
      sorting_position: place + 1,
      available: option.quantity >= from,
      display_elements: {
        top_left: `<b>From ${amount}</b>`,
        bottom_left: unit === CASE ? `${from} bottles` : '',
        top_right: `<b>${money(price - off)}</b>`,
        bottom_right: `a ${unit.base_unit_name.toLowerCase()}`,
      },
      metadata: isBest ? { html: { icon: STAR, css: { color: '#a35a00' } }, tooltip: 'Our best price' } : null,
      app_actions: [
        {
          type: 'addToCart',
          title: `Add ${amount}`,
          params: { quantity: from, stock_unit: unit, assortment_quantity: from },
        },
      ],
    };
  });
};

/** Discounts for who takes several products together. */
const mixedRules = ({ product }: Sold, assortment: Assortment, storeId: string, shift: number): Rule[] =>
  assortment.productIds.flatMap((id, place) => {
    const other = soldBy(findProduct(id)!, [storeId]);
    const option = other?.merchants[0]?.product_options[0];
    // The empty list makes flatMap drop this entry. If the product asked about is not in the
    // assortment, that happens to all of them.
    if (!other || !option || !assortment.productIds.includes(product.id)) return [];
    // The two assortments take positions 0 to 2 and 10 to 12, which stay apart up to ten products
    // each. A price of 20 with a share of 0.07 shows as 18.60.
    return {
      grouping_name: 'Mixed cases',
      grouping_position: 2,
      grouping_assortment_name: assortment.name,
      sorting_position: ASSORTMENTS.indexOf(assortment) * 10 + place,
      available: true,
      display_elements: {
        top_left: other.name,
        top_right: `<b>${money(mixedPrice((option.price ?? 0) + shift, assortment.share))}</b>`,
        bottom_right: 'a bottle',
      },
      metadata: null,
      app_actions: [
        {
          type: 'addToCart',
          title: 'Add a case',
          params: {
            product: other,
            quantity: CASE.num_of_base_units,
            stock_unit: { ...CASE, quantity: assortment.cases },
            assortment_quantity: CASE.num_of_base_units,
          },
        },
      ],
    };
  });

/** What the house wine shows besides: a coupon, an offer that has ended, and a corner that carries a script. */
const houseOffers = ({ product }: Sold): Rule[] => {
  if (product.id !== '6501') return [];
  const offer = { grouping_name: 'Offers', grouping_position: 2, metadata: null };
  return [
    {
      ...offer,
      sorting_position: 2,
      available: false,
      display_elements: { top_left: '<b>Harvest week</b>', bottom_left: 'It was fun. See you in October.' },
      app_actions: [{ type: 'useCoupon', title: 'Use HARVEST', params: { coupon_name: 'HARVEST' } }],
    },
    {
      ...offer,
      sorting_position: 1,
      available: true,
      display_elements: {
        top_left: `${STAR} <b>10% off</b><script>document.title = "This text must never run"</script>`,
        bottom_left: 'from $50',
      },
      app_actions: [{ type: 'useCoupon', title: 'Use <b>HARBOR10</b>', params: { coupon_name: 'HARBOR10' } }],
    },
  ];
};

const priceRules = (call: ApiCall): Rule[] => {
  const storeId = call.params['merchantId'] ?? '';
  if (!findStore(storeId)) refuse('We don’t know this store.', ResultCode.notFound);
  const optionId = call.params['optionId'] ?? '';
  const known = findProductOfOption(optionId);
  const product = known && soldBy(known, [storeId]);
  const option = product?.merchants[0]?.product_options.find(({ option_id }) => option_id === optionId);
  // With the return, TypeScript knows that both exist from here on.
  if (!product || !option) return refuse('This size is not sold here.', ResultCode.notFound);

  const period = textOf(call.data['pricing_period']) || 'current';
  if (!['previous', 'current', 'next'].includes(period))
    refuse('We don’t know this month.', ResultCode.invalidParameter);
  const shift = period === 'current' ? 0 : PRICE_LISTS[product.id]?.otherMonths[period as 'previous' | 'next'];
  // Compared with undefined because 0 is a valid shift. A month without prices, such as the next
  // one for 6603, has no rules at all, not even the offers of the house.
  if (shift === undefined) return [];
  const sold = { product, option };
  return [
    ...houseOffers(sold),
    ...ASSORTMENTS.flatMap((assortment) => mixedRules(sold, assortment, storeId, shift)),
    ...quantityRules(sold, (option.price ?? 0) + shift),
  ];
};

export const priceRuleCalls = (api: ApiRoutes): void => {
  api.get<readonly Rule[]>('merchants/:merchantId/product_option/:optionId/prices', priceRules);
};
