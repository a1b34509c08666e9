/*
 * Turns a product record into the finished texts of its card. Prices, badges and awards are
 * gathered over the options of the first merchant, while name, brand and old price come from the
 * one option that chooseOption picks. An extra that is selected by default raises the price only
 * when there is a single option.
 */
import { chooseOption } from '../../src/core/models/option-choice';
import type { ProductOption, ProductRecord } from './shelf';
import { optionText, sizeText } from '../../src/product/options/size-text';

const dollars = new Intl.NumberFormat('en-US', { style: 'currency', currency: 'USD' });
/**
 * Keeps the decimal of a whole number, so a rating of 4 reads 4.0.
 */
const oneDecimal = new Intl.NumberFormat('en-US', { minimumFractionDigits: 1, maximumFractionDigits: 1 });

interface Award {
  readonly group_name: string;
  readonly mini_badge_html: string;
}

/**
 * Missing data ends up as an empty text or list, never as null or undefined, so the card needs no
 * checks of its own.
 */
export interface CardTexts {
  readonly name: string;
  readonly subtitle: string;
  readonly address: string;
  readonly picture: string;
  readonly rating: string;
  readonly badges: readonly string[];
  readonly offer: string;
  readonly awards: readonly string[];
  readonly price: string;
  readonly originalPrice: string;
  readonly options: string;
  readonly brand: string;
}

const sizeOf = (option: ProductOption): string => {
  // Leaves out the pack, so that a single bottle and a six-pack of the same bottle count as the
  // same size.
  const size = option.option_params.size;
  return size ? sizeText({ ...size, pack: undefined }) : '';
};

/**
 * Needs at least one option. A single one is described in full, several are counted, and the size
 * follows in brackets only if they all share it.
 */
const optionsText = (options: readonly ProductOption[]): string => {
  const [first] = options;
  if (options.length === 1) return optionText(first as object);
  const size = sizeOf(first!);
  return `${options.length} Options${size && options.every((option) => sizeOf(option) === size) ? ` (${size})` : ''}`;
};

/** What the card says about a product. There is no price when the store only tells it when asked. */
export function cardTexts(product: ProductRecord): CardTexts {
  const options = product.merchants[0]!.product_options;
  const option = chooseOption(product) as ProductOption;
  // What its page would have done to it costs on the card, too.
  const extra = options.length === 1 ? option.product_modifiers.find(({ is_default }) => is_default) : undefined;
  const fee = extra?.fee ?? 0;
  const before = option.original_price ?? 0;
  // Options without a price, or with zero, drop out. A price of 20 with a fee of 5 counts as 25.
  const prices = options.flatMap(({ price }) => (price ? price + fee : []));
  // With no prices these are infinite, which is why the price below asks for the length of the
  // list first. Comparing the formatted texts shows one price where two differ by less than a
  // cent.
  const [lowest, highest] = [Math.min(...prices), Math.max(...prices)].map((price) => dollars.format(price));
  // The first option that has badges supplies them all. An offer takes the room of one, leaving
  // two instead of three.
  const badges = options.find(({ product_badges }) => product_badges)?.product_badges;
  const images = product.images as { primary?: Record<string, string> } | undefined;
  const offer = options.find(({ badge }) => badge)?.badge as { label: string } | undefined;
  const icons = options.flatMap((each) => (each.product_badge_icons ?? []) as readonly Award[]);
  // One award for each group: a later one replaces the earlier but keeps its place in the row.
  const awards = [...new Map(icons.map((award) => [award.group_name, award])).values()].slice(0, 3);
  const display = option.option_display_data as { name?: string; subtitle?: string } | undefined;
  return {
    name: display?.name ?? product.name,
    subtitle: display?.subtitle ?? '',
    address: `/shop${product.product_url_path}`,
    picture: images?.primary?.['large'] ?? '',
    rating: product.product_rating > 0 ? oneDecimal.format(product.product_rating) : '',
    badges: ((badges ?? []) as Award[]).slice(0, offer ? 2 : 3).map((badge) => badge.mini_badge_html),
    offer: offer?.label ?? '',
    awards: awards.map((award) => award.mini_badge_html),
    price: !prices.length ? '' : lowest === highest ? lowest! : `${lowest} - ${highest}`,
    originalPrice: options.length === 1 && before > (option.price ?? 0) ? dollars.format(before + fee) : '',
    options: optionsText(options),
    brand: String(option.additional_properties['brands'] ?? ''),
  };
}
