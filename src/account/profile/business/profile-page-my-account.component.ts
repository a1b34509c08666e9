/*
 * Shows a business customer's account as a grid of read-only fields. The business's id comes from
 * the customer, and each new id starts a request for what the distributor keeps about it. `fields`
 * then merges that answer with what the customer object already holds, and the template draws the
 * rows once the load is ready, a placeholder before that, or the failure with a way to retry.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, input, untracked } from '@angular/core';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import type { SupplyLinkData } from '../../../core/configuration/global-config';
import type { CustomerModel } from '../../../core/models/customer';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { ContentLoadingPlaceholderComponent } from '../../../kit/display/content-loading-placeholder.component';
import { latestLoad } from '../../../kit/state/latest-load';
import { LoadFailureComponent } from '../../../kit/state/load-failure.component';

/**
 * Sent with the request as the names of the wanted properties. Several of them back up values that
 * the customer's own merchant may lack.
 */
const ASKED_FOR = ['address', 'license_number', 'license_expiration_date', 'entity_metadata', 'dba_name'];

const LONG: Intl.DateTimeFormatOptions = { month: 'long', day: 'numeric', year: 'numeric' };
/**
 * For 2025-03-05 this gives "Wednesday, March 5, 2025", and LONG gives "March 5, 2025".
 */
const FULL: Intl.DateTimeFormatOptions = { weekday: 'long', ...LONG };

/** A day of the calendar is the same day everywhere. */
function dayText(value: unknown, format: Intl.DateTimeFormatOptions): string {
  // Only the first ten characters count: "2025-03-05T22:00:00Z" becomes midnight UTC of March 5.
  // It has to be formatted in UTC too, or browsers west of Greenwich would show March 4. A missing
  // value leaves just "T00:00:00Z", which is no valid date and ends as an empty text.
  const date = new Date(`${String(value ?? '').slice(0, 10)}T00:00:00Z`);
  return Number.isNaN(date.getTime()) ? '' : date.toLocaleDateString('en-US', { ...format, timeZone: 'UTC' });
}

/**
 * ["Monday", "Thursday"] becomes "Mon, Thu"; whatever is not a list becomes an empty text.
 */
const shortDays = (days: unknown) => (Array.isArray(days) ? days.map((day) => String(day).slice(0, 3)).join(', ') : '');

/** What a distributor keeps about a business that buys from it. */
@Component({
  selector: 'qz-profile-page-my-account',
  imports: [ContentLoadingPlaceholderComponent, LoadFailureComponent],
  template: `
    @if (account.state() === 'failed') {
      <qz-load-failure [reason]="account.error()" (again)="account.retry()" />
    } @else if (account.state() === 'ready') {
      @for (field of fields(); track field.label) {
        <label [class.qz-wide]="field.isWide">
          {{ field.label }}
          <textarea disabled rows="1" [value]="field.text"></textarea>
        </label>
      }
    } @else {
      <qz-content-loading-placeholder class="qz-wide" amountOfNodesToRender="11" />
    }
  `,
  styleUrl: '../../../kit/forms/text-field.css',
  styles: `
    :host {
      display: grid;
      gap: var(--qz-space-4);
    }
    textarea {
      background: var(--qz-surface-soft);
      resize: none;
      field-sizing: content;
    }
    @media (min-width: 949px) {
      :host {
        grid-template-columns: 1fr 1fr;
      }
      .qz-wide,
      qz-load-failure {
        grid-column: 1 / -1;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProfilePageMyAccountComponent {
  readonly customer = input.required<CustomerModel>();

  private readonly config = inject(ConfigManagerService);
  private readonly vornNet = inject(VornNetService);

  /**
   * Computed apart from the customer, so that a new customer object with the same merchant id does
   * not set off another request.
   */
  private readonly merchantId = computed(() => this.customer().merchant?.id);
  protected readonly account = latestLoad<SupplyLinkData>();

  protected readonly fields = computed(() => {
    const { merchant = {} } = this.customer();
    const account = this.account.value() ?? {};
    const terms = account.entity_metadata ?? {};
    const address = merchant.address as { readonly full_address?: string } | undefined;
    const next = terms.next_delivery_date_before_eod;
    // Null and undefined turn into an empty text, while a zero stays: a credit limit of 0 shows as
    // "0".
    const field = (label: string, value: unknown, isWide = false) => ({ label, text: String(value ?? ''), isWide });
    // Where two sources are given, the customer's merchant wins and the loaded account fills in,
    // also for an empty string. Both delivery dates hang on the first one: without it neither row
    // appears. The template tracks rows by label, so labels have to stay distinct.
    return [
      field('Account Name', terms.external_account_name),
      field('DBA Name', merchant.dba_name || account.dba_name),
      field('Full Address', address?.full_address, true),
      field('Liquor License', merchant.license_number || account.license_number),
      field(
        'Liquor License Expiration',
        dayText(merchant.license_expiration_date || account.license_expiration_date, LONG),
      ),
      field('Internal Account Number', terms.external_account_id),
      field('Delivery Days', shortDays(terms.delivery_days)),
      ...(next
        ? [
            field('Next Delivery Date (when ordered before EOD)', dayText(next, FULL)),
            field('Next Delivery Date (when ordered after EOD)', dayText(terms.next_delivery_date_after_eod, FULL)),
          ]
        : []),
      field('Price Group', terms.price_group),
      field('Payment Terms', terms.payment_terms),
      field('Credit Limit', terms.credit_limit),
      field('Premise Type', merchant.premise_type),
    ];
  });

  constructor() {
    // Only the id may start this again. Without `untracked`, signals read while the load starts
    // would become triggers as well.
    effect(() => {
      const id = this.merchantId();
      if (id !== undefined) untracked(() => void this.account.run(() => this.fetch(id)));
    });
  }

  /**
   * Being async, it turns an error thrown while the call is put together into a rejected promise,
   * like a failed request.
   */
  private async fetch(id: string | number): Promise<SupplyLinkData> {
    return this.vornNet.Customer.getMerchantMetadata(this.config.actualEntity, id, ASKED_FOR, false);
  }
}
