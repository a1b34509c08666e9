import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { DialogOpener } from '../../core/dialogs/dialog-opener';
import { type Params, States } from '../../screens';
import { FILTER_QUERY_KEYS, type FilterChange, ProductsFilterContainerComponent } from '../../search';
import { jsonText } from '../../shared/plain-data';
import { ProductsNavigationService } from '../navigation/products-navigation.service';

/** What the filters themselves have put into a query. */
const isFilter = (key: string): boolean =>
  key.startsWith('additional_properties') || [...FILTER_QUERY_KEYS, 'order', 'merchant_id'].includes(key);

/** A list is called by what was chosen for it. What it lacks now is no name for it, and neither is a bare amount. */
const titleOf = ({ title, type }: Partial<FilterChange>, { min_price }: Params): string | undefined =>
  type === 'filter-removed' || title === min_price ? undefined : title;

/** Narrows the list below it, or the store's whole stock. Each choice opens a list, so that Back takes it back. */
@Component({
  selector: 'qz-filter',
  imports: [ProductsFilterContainerComponent],
  template: `
    <qz-products-filter-container
      [queryParams]="query"
      [paramsChanged]="onSubmitParams"
      [clearParams]="clear"
      [onClose]="onClose"
    />
  `,
  styles: `
    :host {
      display: block;
      padding: var(--qz-space-3) var(--qz-space-4);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FilterComponent {
  private readonly analytics = inject(AnalyticsManager);
  private readonly dialogs = inject(DialogOpener);
  private readonly navigation = inject(ProductsNavigationService);
  private readonly list = inject(States).current().params;
  private readonly listed = this.list['queryParams'] as Params | null | undefined;

  protected readonly query = {
    ...this.listed,
    include_price_range: true,
    merchant_id: inject(ConfigManagerService).merchantId,
  };
  protected readonly onClose = () => void this.dialogs.closeTop();
  protected readonly onSubmitParams = (params: Params, change: Partial<FilterChange>) => {
    this.track('paramsChanged', jsonText(params));
    // In another order it is still the same list, unless its filters are gone as well.
    const isSorted = change.type && this.listed && params['order'] !== this.listed['order'];
    const title = isSorted ? (this.list['title'] as string | undefined) : titleOf(change, params);
    this.navigation.openProducts(title || 'Filtered Results', params);
  };
  protected readonly clear = () => {
    this.track('clearParams');
    const kept = Object.entries(this.query).filter(([key]) => !isFilter(key));
    this.onSubmitParams(Object.fromEntries(kept), {});
  };

  private track(action: string, label?: string): void {
    this.analytics.trackEvent({ category: 'ProductFilter', action, label });
  }
}
