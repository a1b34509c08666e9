import type { Product } from '../../core/models/product';
import { assetAddress } from '../../shared/assets';
import { appendStyle } from '../../shared/fonts';

const NAMES = [
  ...['beer', 'blend', 'bourbon', 'brandy', 'can', 'cider', 'cigar', 'cigarette', 'cigars', 'cognac', 'dessert'],
  ...['fortified', 'gin', 'glassware', 'grappa', 'keg', 'combo', 'lighter', 'liqueur', 'mezcal', 'mixers', 'port'],
  ...['product', 'red', 'rose', 'rum', 'sake', 'scotch', 'snacks', 'soft-drinks', 'sparkling', 'spirits', 'tequila'],
  ...['tobacco', 'vermouth', 'vodka', 'vsop', 'water', 'whiskey', 'white', 'wine'],
];
const KNOWN: ReadonlySet<string> = new Set(NAMES);

const classOf = (name: string) => `default-${name}-image`;
const fileOf = (name: string) =>
  `images/default_${name.replaceAll('-', '_')}_image.${name === 'combo' ? 'png' : 'svg'}`;

/** The name that the picture of such a kind has, if there is one. */
function known(kind: string | undefined): string | undefined {
  const name = kind?.replaceAll('_', '-');
  return name && KNOWN.has(name) ? name : undefined;
}

function firstKnown(kinds: readonly string[] | null | undefined): string | undefined {
  for (const kind of kinds ?? []) if (known(kind)) return known(kind);
  return undefined;
}

/** A can of wine looks like a can, so what a product is sold in comes before what it is. */
export function defaultPictureClass(product: Product): string {
  const options = product.merchantOptions;
  const { basic_category: category, views } = product;
  const sizes = options.find(({ option_params }) => option_params?.size?.unit?.trim())?.option_params?.size;
  const name =
    (options[0]?.stock_components?.length ? 'combo' : undefined) ??
    known(sizes?.unit?.trim()) ??
    (typeof category === 'string' ? known(category) : firstKnown(category)) ??
    firstKnown(views) ??
    'product';
  return classOf(name);
}

/**
 * The rules that give each of these classes its picture. They are written once for the page, since only the running page
 * knows on which host the pictures lie, and so that a store can put its own in their place.
 */
export function addDefaultPictures(): void {
  const id = 'qz-default-pictures';
  if (document.getElementById(id)) return;
  const rules = NAMES.map(
    (name) =>
      `.${classOf(name)}{background:url(${JSON.stringify(assetAddress(fileOf(name)))}) center/contain no-repeat}`,
  );
  appendStyle(id, rules.join('\n'));
}
