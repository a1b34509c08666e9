/*
 * Puts the list of sent payments on the page and keeps a hidden copy of the chosen ones for the
 * printer. The search, the selection and the output are made once here and shared with the list
 * page through one definition. Both the list and the output get their rows through the same fetch,
 * so they see the same payments for the same question. A canceled row asks the list to reload.
 */
import { ChangeDetectionStrategy, Component, ElementRef, computed, inject, viewChild } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import { VornNetService } from '../../core/rest/vorn-net.service';
import type { ListPage, ListQuestion, ResourceListDefinition } from '../lists/list-definition';
import { listOutput } from '../lists/list-output';
import { ListSelection } from '../lists/list-selection';
import { ResourceListPageComponent } from '../lists/page/resource-list-page.component';
import { SearchParamsService } from '../lists/search/search-params.service';
import { Charge } from './charge';
import { ChargeItemComponent } from './charge-item.component';
import { ChargeLineComponent } from './charge-line.component';
import { CHARGE_COLUMNS, CHARGE_FILTERS, CHARGE_SEARCH } from './charges-definition';

/** The payments that a business has made to its supplier, and those that it has scheduled. */
@Component({
  selector: 'qz-charges',
  imports: [ChargeItemComponent, ChargeLineComponent, ResourceListPageComponent],
  template: `
    @if (merchantId()) {
      <qz-resource-list-page [list]="list">
        <ng-template let-charge let-isChecked="isChecked" let-toggle="toggle" let-reload="reload">
          <qz-charge-line
            [charge]="charge"
            [isChecked]="isChecked"
            [customer]="customers.getCustomer()"
            (onToggle)="toggle($event)"
            (scheduledPaymentCanceled)="reload()"
          />
        </ng-template>
      </qz-resource-list-page>
    }
    <div #paper hidden>
      @for (charge of output.printed(); track charge.id) {
        <div data-printable-charge-item>
          <h1>Payment #{{ charge.externalOrShortId }}</h1>
          <qz-charge-item [charge]="charge" />
        </div>
      }
    </div>
  `,
  styles: '[data-printable-charge-item]:not(:last-child) { break-after: page; }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChargesComponent {
  protected readonly customers = inject(CustomerManager);
  private readonly vornNet = inject(VornNetService);
  private readonly config = inject(ConfigManagerService);
  /**
   * Handed on as a signal and not read here, because a required view query has no value until the
   * view exists.
   */
  private readonly paper = viewChild.required<ElementRef<HTMLElement>>('paper');

  /**
   * Until the id is known the template renders no list, so the list page cannot ask for rows
   * without a merchant.
   */
  protected readonly merchantId = computed(() => this.customers.getCustomer().merchant?.id);
  /**
   * Fields are initialised from top to bottom: the selection needs the search, the output needs
   * both, and the list needs all three. Moving one above what it uses would hand on undefined.
   */
  private readonly search = new SearchParamsService(CHARGE_FILTERS, 'text_search_array_cont', CHARGE_SEARCH);
  private readonly selection = new ListSelection<Charge>(this.search);
  protected readonly output = listOutput<Charge>({
    selection: this.selection,
    search: this.search,
    paper: this.paper,
    fetch: (question) => this.fetch(question),
    // The export gets the criteria alone, without page or order, so it is not bound to the rows on
    // display.
    exportRows: (ransackCriteria) => this.vornNet.charges.exportSentCharges({ ransackCriteria }),
  });

  /**
   * The same search and selection objects as in the output, so ticking a row or changing a filter
   * is seen by the actions too.
   */
  protected readonly list: ResourceListDefinition<Charge> = {
    resourceType: 'payment',
    headers: CHARGE_COLUMNS,
    searchByOptions: CHARGE_SEARCH,
    searchParamsService: this.search,
    selection: this.selection,
    actions: this.output.actions,
    skipMetadata: true,
    fetch: (question) => this.fetch(question),
  };

  /**
   * Translates the list's question into the server's terms, with sort as order and criteria as
   * ransackCriteria, and names the current entity as receiver. The merchant's id is read at each
   * call, so a changed customer counts from the next fetch.
   */
  private async fetch({ criteria, sort, skip, limit }: ListQuestion): Promise<ListPage<Charge>> {
    const { charges, charge_count } = await this.vornNet.charges.fetchSentCharges(this.merchantId(), {
      ...{ skip, limit, order: sort, ransackCriteria: criteria },
      receiver: this.config.actualEntityStr,
    });
    // The total comes from the server's count and not from the rows, which are one page: skip 20
    // and limit 10 may give 10 rows of 57. Passing fromAPI bare works because it takes one
    // argument and does not use this.
    return { rows: charges.map(Charge.fromAPI), total: charge_count };
  }
}
