/*
 * Asks for one calendar day, either a birthday or a payment date, as `dateHandlerType` says.
 * `initialDate` is first reduced to a readable `day`, from which the problem, the title and the
 * permission to check out are derived. A change is only emitted, not kept, so the parent has to
 * pass the new day back in through `initialDate`. An emptied field is emitted as undefined.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output, viewChild } from '@angular/core';
import { SellerConfig } from '../../../core/configuration/seller-config';
import { ageProblem } from '../../../kit/age/of-age';
import { DateFieldComponent } from '../../../kit/forms/date-field.component';
import type { CheckoutStepComponent } from '../../../kit/steps/checkout-step';
import type { CheckoutStatus } from '../../../kit/steps/checkout-status';
import { richText } from '../../../kit/steps/rich-text';
import { isDay, storeDay } from '../../../shared/store-time';
import { bookableDays, written } from '../delivery-times/bookable-days';

/** A payment can be scheduled from tomorrow on, and for a year. */
const PAYMENT_DAYS = [1, 365] as const;

/**
 * Needs both tests: 2024-13-01, for example, fails at `Date.parse` at the latest, as there is no
 * month 13.
 */
const isRealDay = (text: string) => isDay(text) && !isNaN(Date.parse(text));

const distance = new Intl.RelativeTimeFormat('en-US');

/** The step that asks for a day: the customer's birthday, or when a payment is to be made. */
@Component({
  selector: 'qz-date-handler',
  imports: [DateFieldComponent],
  template: `
    <qz-date-field
      [label]="isPayment() ? 'Payment date' : 'Please enter your birthday'"
      [day]="day()"
      [earliest]="isPayment() ? paymentDays.earliest : ''"
      [latest]="isPayment() ? paymentDays.latest : today"
      [problem]="problem()"
      (dayChanged)="dateChanged.emit($event || undefined)"
    />
    @if (isPayment()) {
      <p>
        @if (initialDate()) {
          {{ hint() }}
          <button type="button" class="qz-link-button" (click)="dateChanged.emit(undefined)">Pay now instead</button>
        } @else {
          Without a date, you pay now.
        }
      </p>
    }
  `,
  styleUrl: '../../../kit/forms/link-button.css',
  styles: `
    p {
      margin: var(--qz-space-1) 0 0;
      color: var(--qz-ink-soft);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DateHandlerComponent implements CheckoutStepComponent {
  readonly checkoutStatus = input.required<CheckoutStatus>();
  /** A day of the calendar; empty as long as none is known. What can't be read as one keeps a payment from being made. */
  readonly initialDate = input('');
  readonly dateHandlerType = input<'birthday' | 'invoice'>('birthday');
  readonly dateChanged = output<string | undefined>();

  private readonly config = inject(SellerConfig);
  /**
   * A required view child throws when it is read before the view exists. `canCheckout`, and the
   * payment title that reads it, can therefore be asked only after the first rendering.
   */
  private readonly field = viewChild.required(DateFieldComponent);
  protected readonly today = storeDay(new Date());
  protected readonly paymentDays = bookableDays(this.config.merchantTimezone, PAYMENT_DAYS);

  protected readonly isPayment = computed(() => this.dateHandlerType() === 'invoice');
  /**
   * Unreadable text becomes empty here but stays in `initialDate`. Comparing the two is how
   * `problem` tells a date that can't be read from one that was not given.
   */
  protected readonly day = computed(() => (isRealDay(this.initialDate()) ? this.initialDate() : ''));
  /**
   * For a payment, no date is fine, an unreadable one is not, and a readable one must lie in the
   * range. If today is 2024-03-10, that same day is refused, since the earliest is 2024-03-11.
   */
  protected readonly problem = computed(() => {
    if (!this.isPayment()) return ageProblem(this.day());
    if (!this.initialDate()) return '';
    return this.day() ? this.paymentDays.problemOf(this.day()) : 'This date can’t be read. Please choose it anew.';
  });
  protected readonly hint = computed(() => {
    const today = storeDay(new Date(), this.config.merchantTimezone);
    // Both days are parsed as midnight UTC, so no clock change gets into the difference: from
    // 2024-03-10 to 2024-03-15 it is 432,000,000 ms, or 5 days, which reads "You pay in 5 days."
    // Read the hint only when there is an `initialDate`, as the template does: without one the
    // number is NaN, and `format` throws on that.
    const days = Math.round((Date.parse(this.day()) - Date.parse(today)) / 86_400_000);
    return this.problem() ? '' : `You pay ${distance.format(days, 'day')}.`;
  });

  /** Whether the store takes no order without a birthday. */
  private readonly isRequired = computed(() =>
    Boolean(this.checkoutStatus().merchant.validate_date_of_birth_on_checkout),
  );

  /**
   * Has three results: a given date is true or false depending on its problem, a missing one is
   * false only for a required birthday, and otherwise undefined.
   */
  readonly hasValue = computed(() => {
    if (this.initialDate() !== '') return this.problem() === '';
    return !this.isPayment() && this.isRequired() ? false : undefined;
  });
  /**
   * A half-typed date blocks the checkout too, although `initialDate` knows nothing of it yet. A
   * payment may go without a date, a required birthday may not.
   */
  readonly canCheckout = computed(
    () =>
      !this.field().isUnfinished() && !this.problem() && (this.isPayment() || !this.isRequired() || this.day() !== ''),
  );
  readonly title = computed(() => (this.isPayment() ? this.paymentTitle() : this.birthdayTitle()));

  private paymentTitle() {
    // Has to come before the test for an empty `day`: an unreadable date also leaves `day` empty,
    // and would otherwise be announced as an immediate payment.
    if (!this.canCheckout()) return richText`Please check the <b>payment date</b>`;
    if (!this.day()) return richText`Payment would be processed immediately`;
    return richText`Payment Date: <b>${written(this.day())}</b>`;
  }

  private birthdayTitle() {
    if (this.problem()) return richText`Please check your <b>birthday</b>`;
    if (this.day()) return richText`Birthday <b>${written(this.day())}</b>`;
    return richText`Add your <b>birthday ${this.isRequired() ? '(required)' : ''}</b>`;
  }
}
