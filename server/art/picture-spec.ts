export type PictureKind =
  | 'wine'
  | 'champagne'
  | 'whiskey'
  | 'vodka'
  | 'gin'
  | 'tequila'
  | 'rum'
  | 'liqueur'
  | 'beer-bottle'
  | 'beer-can'
  | 'six-pack'
  | 'case'
  | 'gift-box'
  | 'gift-set'
  | 'glassware'
  | 'soda';

/** Colours are written `#rrggbb`; anything else counts as not given. */
export interface PictureSpec {
  kind: PictureKind;
  /** Printed on the label, wrapped to fit. */
  name: string;
  maker?: string;
  year?: string;
  glass?: string;
  liquid?: string;
  label?: string;
  accent?: string;
  /**
   * Chooses among shapes, label layouts and colours; by default the name does. Glassware: wine glasses, tumblers and
   * coupes by the remainder of 3. Gift set: wine or whiskey with its glasses, and case: wine or beer, by the remainder of 2.
   */
  seed?: number;
  angle?: 'front' | 'back';
}
