/*
 * Asks one store for the options that a pack is made of and shows each as a product with its
 * quantity, under a heading that adds the quantities up. An effect follows the two inputs, empties
 * the shared load and starts a new search when there is at least one part and a store. The
 * template draws from the load only while its state is ready, so a search under way leaves the
 * element empty.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, input, untracked } from '@angular/core';
import { type Identifier, Product, type ProductOptionRecord, type ProductRecord } from '../../core/models/product';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { latestLoad } from '../../kit/state/latest-load';
import { recordFrom } from '../../kit/state/record-input';
import { StockComponentItemComponent, type MatchedComponent } from './stock-component-item.component';

/** An option that a pack is made of. */
export interface StockComponent {
  readonly option?: ProductOptionRecord;
  readonly quantity?: number;
}

/** The product as if the store had nothing of it but this option. */
function withOption(record: ProductRecord, option: ProductOptionRecord): Product {
  // A record without merchants leaves the store undefined, and spreading that adds nothing. The
  // copy still gets one store with the one option.
  const [store] = record.merchants ?? [];
  return new Product({ ...record, merchants: [{ ...store, product_options: [option] }], option });
}

/** The bottles of a pack, each with the way to its own page. */
@Component({
  selector: 'qz-stock-components',
  imports: [StockComponentItemComponent],
  template: `@if (components(); as parts) {
    @if (parts.length) {
      <h2>Pack Includes ({{ bottles() }} bottles):</h2>
      @for (part of parts; track part.product.currentOptionId) {
        <qz-stock-component-item [stockComponent]="part" />
      }
    }
  }`,
  styles: `
    :host {
      display: grid;
      gap: var(--qz-space-2);
      color: var(--qz-ink);
      font-family: var(--qz-font);
    }
    :host:empty {
      display: none;
    }
    h2 {
      margin: 0;
      font-family: inherit;
      font-size: var(--qz-text-2);
      font-weight: var(--qz-weight-strong);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StockComponentsComponent {
  static readonly needs = ['merchant-id', 'stock-components'] as const;

  /** The store that sells the pack. */
  readonly merchantId = input<Identifier | null>();
  /** What the pack is made of: options with their quantities. */
  readonly stockComponents = input<readonly StockComponent[] | string | null>();

  private readonly vornNet = inject(VornNetService);
  private readonly parts = recordFrom(this.stockComponents);
  private readonly load = latestLoad<readonly MatchedComponent[]>();

  protected readonly components = computed(() => (this.load.state() === 'ready' ? this.load.value() : undefined));
  /**
   * Parts with the quantities 2 and 4 make 6 bottles; an empty answer makes 0.
   */
  protected readonly bottles = computed(() => this.components()?.reduce((sum, { quantity }) => sum + quantity, 0));

  constructor() {
    effect(() => {
      // Both inputs are read before untracked, so a change of either runs the effect again, while
      // signals read inside it do not.
      const [parts, merchantId] = [this.parts() ?? [], this.merchantId()];
      untracked(() => {
        // What another pack holds must not stand here, whatever becomes of the answer.
        this.load.clear();
        if (parts.length && merchantId != null) void this.load.run(() => this.find(parts, merchantId));
      });
    });
  }

  private async find(parts: readonly StockComponent[], merchantId: Identifier): Promise<readonly MatchedComponent[]> {
    // Ids become text on both sides, so 12 and '12' meet. When an option is listed twice, the
    // later quantity wins.
    const quantities = new Map(parts.map(({ option, quantity }) => [String(option?.option_id), quantity ?? 0]));
    const criteria = { option_ids: [...quantities.keys()] };
    const { products } = await this.vornNet.products.merchantsSearch([merchantId], criteria);
    return products.flatMap(({ product }) =>
      (product.merchants?.[0]?.product_options ?? []).flatMap((option) => {
        // The answer may hold options that are not in the pack, and these drop out. The test is
        // for undefined because a part with the quantity 0 must stay.
        const quantity = quantities.get(String(option.option_id));
        return quantity === undefined ? [] : { product: withOption(product, option), quantity };
      }),
    );
  }
}
