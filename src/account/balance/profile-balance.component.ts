/*
 * Loads the open balance of the current business and shapes it for the page. One load feeds both
 * the figures for credits and invoices and the timeline of past changes, so they always belong to
 * the same answer. A change of business clears that answer first, which empties both until the new
 * one arrives.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, untracked } from '@angular/core';
import { faArrowUpRightFromSquare } from '@fortawesome/free-solid-svg-icons/faArrowUpRightFromSquare';
import { CustomerManager } from '../../core/customer/customer-manager';
import { IconComponent } from '../../core/display/icon.component';
import type { OpenBalance } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { MoneyPipe } from '../../kit/display/money.pipe';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { TooltipDirective } from '../../kit/display/tooltip.directive';
import { PageNavigationDirective } from '../../kit/navigation/page-navigation.directive';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { B2bPaymentSettingsService } from '../../kit/supply-link/b2b-payment-settings.service';
import { EntityMetadataService } from '../../kit/supply-link/entity-metadata.service';
import { ItemHistoryComponent } from '../timeline/item-history.component';
import { iconOfState, userOfEntry } from '../timeline/timeline-entry';

/** What a business owes its supplier, and what it has in credits there. */
@Component({
  selector: 'qz-profile-balance',
  imports: [
    IconComponent,
    ItemHistoryComponent,
    LoadFailureComponent,
    MoneyPipe,
    PageNavigationDirective,
    SpinnerComponent,
    TooltipDirective,
  ],
  templateUrl: './profile-balance.component.html',
  styleUrl: './profile-balance.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProfileBalanceComponent {
  private readonly vornNet = inject(VornNetService);
  private readonly customers = inject(CustomerManager);
  private readonly terms = inject(EntityMetadataService);
  private readonly settings = inject(B2bPaymentSettingsService);

  protected readonly linkIcon = faArrowUpRightFromSquare;
  protected readonly load = latestLoad<OpenBalance>();
  /**
   * Needs both the permission to pay invoices and a supplier setting that allows payments on
   * account.
   */
  protected readonly canPayOnAccount = computed(() => this.terms.canPayInvoices && this.settings.allowOnAccountPayment);

  protected readonly figures = computed(() => {
    const balance = this.load.value();
    // No figures at all before the answer is there, rather than zeros that could be taken for a
    // real balance.
    if (!balance) return [];
    const { credits_sum, credits_count, regular_sum, regular_invoices_count } = balance;
    // Credits come as a negative sum and are shown as a positive amount: -120 becomes 120.
    const credits = -credits_sum;
    return [
      {
        amount: credits,
        text: credits_count > 0 && credits > 0 ? `${credits_count} Open Credits` : 'No Open Credits',
        link: 'See all open credits',
        list: { additionalParams: '&Type=Credit&Status=Open' },
      },
      {
        amount: regular_sum,
        text: `${regular_invoices_count} Open Invoices`,
        link: 'See all open invoices',
        list: { additionalParams: '&Type=Regular&Status=Open' },
      },
    ];
  });

  /**
   * Keeps the order of the answer. A missing history gives an empty list.
   */
  protected readonly history = computed(() =>
    (this.load.value()?.balance_history ?? []).flatMap((entry) => {
      // The history can have empty places, which are dropped here.
      if (!entry) return [];
      // Customers read "created" where the server says "pending". The icon is chosen by the
      // changed word, so that the two match.
      const msg = entry.state?.replace('pending', 'created');
      const user = userOfEntry(entry.user?.name, entry.user?.charge_source);
      return { icon: iconOfState(msg), date: entry.time, msg, user, additional_info: entry.description };
    }),
  );

  constructor() {
    // Passes on the id alone, so that other changes to the customer do not load the balance again.
    const business = computed(() => this.customers.getCustomer().merchant?.id);
    effect(() => {
      this.load.clear();
      // With no business the page stays cleared and nothing is asked. The id has been read by
      // then, so the effect runs again once there is one.
      if (business() === undefined) return;
      // Signals read while the call is being made must not become further reasons to load.
      untracked(() => void this.load.run(async () => this.vornNet.invoices.getInvoicesBalance()));
    });
  }
}
