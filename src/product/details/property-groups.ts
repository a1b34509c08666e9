export type PropertyValue = string | number | readonly string[] | null | undefined;
export type ProductProperties = Readonly<Record<string, PropertyValue>>;

/** Properties that belong together under one icon. */
export interface PropertyGroup {
  readonly icon: string;
  readonly titleKeys: readonly string[];
  /** Smaller lines below. A group with such a list, even an empty one, takes half a row; one without takes a whole. */
  readonly subtitleKeys?: readonly string[];
  /** The values of one key stand without a comma between them. */
  readonly vertical?: boolean;
}

const FIXED_GROUPS: readonly PropertyGroup[] = [
  { icon: 'circles', titleKeys: ['type', 'views'], subtitleKeys: ['subtype', 'basic_category'] },
  { icon: 'drop', titleKeys: ['content'], subtitleKeys: ['proof'] },
  { icon: 'location', titleKeys: ['country'], subtitleKeys: ['state', 'region', 'sub_region'], vertical: true },
  { icon: 'closure', titleKeys: ['closure', 'cork'], subtitleKeys: [] },
  { icon: 'hourglass', titleKeys: ['vintage'], subtitleKeys: ['age'] },
  { icon: 'nose', titleKeys: ['nose', 'smell', 'aroma'], subtitleKeys: [] },
  { icon: 'hashtag', titleKeys: ['varietal'], subtitleKeys: ['color'] },
  { icon: 'mouth', titleKeys: ['mouth', 'taste'], subtitleKeys: [] },
  { icon: 'sparkle', titleKeys: ['style'], subtitleKeys: ['dry_or_sweet', 'body', 'eyes'], vertical: true },
  { icon: 'barcode', titleKeys: ['sku'], subtitleKeys: ['availability'], vertical: true },
  { icon: 'barcode', titleKeys: ['upc'], subtitleKeys: [], vertical: true },
  { icon: 'diamond', titleKeys: ['supplier'] },
  { icon: 'diamond', titleKeys: ['sales_divisions'] },
  { icon: 'file', titleKeys: ['description'] },
  { icon: 'star_badge', titleKeys: ['features'] },
];

const FIXED_KEYS = new Set(FIXED_GROUPS.flatMap(({ titleKeys, subtitleKeys = [] }) => [...titleKeys, ...subtitleKeys]));

/** The groups in the order of the table. Every property that none of them knows gets a row of its own at the end. */
export function constructProperties(properties: ProductProperties): PropertyGroup[] {
  const fixed = FIXED_GROUPS.map((group) =>
    group.titleKeys[0] === 'varietal' && properties['type'] === 'wine' ? { ...group, icon: 'grapes' } : group,
  );
  const others = Object.keys(properties).filter((key) => !FIXED_KEYS.has(key));
  return [...fixed, ...others.map((key) => ({ icon: 'double_dot', titleKeys: [key] }))];
}

/** The single values of a property; none for one that is missing or "N/A". */
export function fixAdditionalProperty(value: PropertyValue): readonly string[] {
  if (!value || String(value) === 'N/A') return [];
  return typeof value === 'object' ? value : String(value).split(', ');
}
