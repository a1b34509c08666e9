import type { ContainerRecord, NodeParams, NodeRecord } from '../../core/rest/answers';

export type Styles = Readonly<Record<string, string>>;

/** What the store says about the look of its pages, as far as content needs it. */
export interface ContentTheme {
  /** Width of a product in a row, in percent of a phone's width. */
  readonly product_card_node_mobile_width?: number | string | null;
}

interface Placed {
  readonly node: NodeRecord;
  readonly container: ContainerRecord;
  readonly themeConfig?: ContentTheme | null;
  /** Height of the slider around it, in pixels. */
  readonly containerHeight?: number | null;
}

type Side = 'width' | 'height';

const NUMBER = /^\d+\.?\d*$/;
/** Room that the items of a list leave beside them. */
const GAP = 8;

const pixels = (value: unknown) => `${Number(value) || 0}px`;

/** Percent of the tree's width, whatever that is just now; where no tree is around, of what the unit says. */
const share = (percent: unknown, less: number, unit: string) =>
  `calc(${String(percent)} * var(--qz-content-percent, 1${unit}) - ${less}px)`;

/**
 * How large a node of a content tree is. Nothing is measured: the styles hold shares of the tree's width for phones and
 * for wider windows, and the style sheet takes those that fit, also when a phone is turned.
 */
export class NodeStyleCalculator {
  constructor(private readonly placed: Placed) {}

  calculateNodeStyle(): Styles {
    const { node, container } = this.placed;
    const look = this.calculateNodeInnerStyle();
    // The slides decide how large their contents are.
    if (container.type === 'slider') return look;
    const margins: Record<string, string> = {};
    const isTile = container.type === 'tiles' && this.isProductLike;
    if (isTile) margins['margin-bottom'] = '20px';
    if (isTile || container.type === 'horizontal_list') margins['margin-right'] = pixels(node.params.right_space);
    return { ...look, ...margins, ...this.sizes('--qz-node-', false), ...this.sizes('--qz-node-wide-', true) };
  }

  /** For the picture or card inside. */
  calculateNodeInnerStyle(): Styles {
    const { box_shadow, border_radius } = this.placed.node.params;
    return { 'box-shadow': box_shadow || 'initial', 'border-radius': border_radius || 'initial' };
  }

  private get isProductLike(): boolean {
    return ['product', 'deal_product'].includes(this.placed.node.type);
  }

  private sizes(prefix: string, isWide: boolean): Styles {
    const { node, container } = this.placed;
    const isRow = container.type === 'horizontal_list';
    const isTile = container.type === 'tiles' && this.isProductLike;
    const width = this.length('width', isRow || isTile ? 0 : GAP, '%', isWide);
    const height = this.isProductLike
      ? undefined
      : this.height(isRow ? Number(node.params.right_space) || 0 : GAP, isRow ? '%' : 'vw', isWide);
    const sizes = isRow && node.type === 'product' ? this.productSizes(width, isWide) : { width };
    const given = Object.entries({ ...sizes, height }).filter(([, value]) => value !== undefined);
    return Object.fromEntries(given.map(([side, value]) => [prefix + side, value!]));
  }

  private productSizes(ownWidth: string | undefined, isWide: boolean): Readonly<Record<string, string | undefined>> {
    const phoneWidth = Number(this.placed.themeConfig?.product_card_node_mobile_width);
    return !isWide && phoneWidth
      ? { width: share(phoneWidth, GAP, '%'), 'min-width': '140px' }
      : { width: '210px', 'min-width': '180px', 'max-width': ownWidth };
  }

  private height(less: number, unit: string, isWide: boolean): string | undefined {
    const { containerHeight } = this.placed;
    return containerHeight ? pixels(containerHeight) : this.length('height', less, unit, isWide);
  }

  private length(side: Side, less: number, unit: string, isWide: boolean): string | undefined {
    const { params }: { readonly params: NodeParams } = this.placed.node;
    const value = (isWide && params[`desktop_${side}`]) || params[side];
    if (value === 0) return '0';
    if (!value) return undefined;
    return NUMBER.test(String(value)) ? share(value, less, unit) : String(value);
  }
}
