import { ChangeDetectionStrategy, Component, OnChanges, inject, input, signal } from '@angular/core';
import { SliderWrapperComponent, type PromoBanner } from '../../content/index';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { SafeHtmlDirective } from '../../kit/html/safe-html.directive';
import type { Identifier, Product, ProductRecord } from '../../core/models/product';
import { BrowserUtil } from '../../core/utilities/browser-util';
import { ProductItemComponent, ProductItemRowComponent } from '../../product';
import type { Brand, ProductGroup, ViewType } from './search-records';

type AnyProduct = Product | ProductRecord;

type GridCell =
  | { readonly type: 'product'; readonly item: AnyProduct }
  | { readonly type: 'promoBanner'; readonly item: readonly PromoBanner[]; readonly reflectionGUID: string };

/**
 * The found products as tiles or as a list, with the store's banners between them and the brand or product group that
 * was searched for above.
 *
 * It only grows: a longer list adds its new products, and what is there keeps its place. Another search needs a new one.
 */
@Component({
  selector: 'qz-product-search-results',
  imports: [ProductItemComponent, ProductItemRowComponent, SafeHtmlDirective, SliderWrapperComponent],
  templateUrl: './product-search-results.component.html',
  styleUrl: './product-search-results.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductSearchResultsComponent implements OnChanges {
  readonly products = input<readonly AnyProduct[] | null>();
  readonly brand = input<Brand | null>();
  readonly productGroup = input<ProductGroup | null>();
  readonly promoBanners = input<readonly PromoBanner[] | null>();
  readonly displayType = input<ViewType>('tiles');
  /** Shows what the customer may take out of the store's storage. */
  readonly useReleaseFromStorageView = input(false);

  private readonly config = inject(ConfigManagerService);
  private readonly addedItems = new Set<Identifier | undefined>();
  readonly itemsList = signal<readonly GridCell[]>([]);

  ngOnChanges(): void {
    this.appendElements();
  }

  /** Products between two banners: two full rows, whether or not the filters take a column. */
  get bannersAmount(): number {
    return this.isBesideFilters ? 6 : 8;
  }

  get getWrapperGridClass(): string {
    const columns = this.isBesideFilters ? 'small-width' : 'full-width';
    return this.displayType() === 'list' ? `${columns} qz-list` : columns;
  }

  protected get groupImage(): string | undefined {
    const { group_image: phone, group_desktop_image: desktop } = this.productGroup() ?? {};
    return (this.config.isMobileApp ? phone || desktop : desktop || phone) || undefined;
  }

  private get isBesideFilters(): boolean {
    return Boolean(this.config.behaviorConfig?.show_search_filters ?? true);
  }

  private appendElements(): void {
    const banners = this.promoBanners() ?? [];
    const added: GridCell[] = [];
    this.products()?.forEach((item, index) => {
      if (this.addedItems.has(item.id)) return;
      this.addedItems.add(item.id);
      added.push({ type: 'product', item });
      if (this.shouldAddPromoBanners(index, banners.length)) {
        added.push({ type: 'promoBanner', item: banners, reflectionGUID: BrowserUtil.generateGUID() });
      }
    });
    if (added.length) this.itemsList.update((cells) => [...cells, ...added]);
  }

  private shouldAddPromoBanners(index: number, banners: number): boolean {
    const every = this.bannersAmount;
    return banners > 0 && index % every === every - 1 && index / every <= banners;
  }
}
