import type { Product, ProductOptionRecord } from '../../core/models/product';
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

/** A can of wine looks like a can, so what a product is sold in comes before what it is. */
export function defaultPictureClass(product: Product): string {
  const option: ProductOptionRecord | undefined = product.merchantOptions[0];
  const unit = product.merchantOptions.map(({ option_params }) => option_params?.size?.unit?.trim()).find(Boolean);
  const candidates = [
    option?.stock_components?.length ? 'combo' : '',
    unit,
    ...[product.basic_category ?? []].flat(),
    ...(product.views ?? []),
    'product',
  ];
  return classOf(candidates.map((name) => name?.replaceAll('_', '-') ?? '').find((name) => KNOWN.has(name))!);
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
