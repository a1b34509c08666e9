/*
 * Shows an amount of an invoice or credit and, where it is enabled and the store allows partial
 * payments, lets it be edited. The value passed in, or else the open amount, seeds a text that is
 * parsed back into a number; the limits, labels and remaining amount are computed from that
 * number. With the field always open, each keystroke is reported at once. Otherwise the text is a
 * draft until it is accepted, and declining puts the given amount back.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output, signal } from '@angular/core';
import { faCheck } from '@fortawesome/free-solid-svg-icons/faCheck';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { IconComponent } from '../../core/display/icon.component';
import { MoneyPipe, formatMoney } from '../../kit/display/money.pipe';
import { TooltipDirective } from '../../kit/display/tooltip.directive';
import { FormattedMoneyInputComponent } from '../../kit/forms/formatted-money-input.component';
import { typedText } from '../../kit/forms/typed-text';
import { B2bPaymentSettingsService } from '../../kit/supply-link/b2b-payment-settings.service';
import { readDollars } from '../../kit/utilities/money-util';
import type { Invoice } from './invoice';

/**
 * Two integer digits at least, so 5 is shown as $05.00.
 */
const dollars = new Intl.NumberFormat('en-US', { style: 'currency', currency: 'USD', minimumIntegerDigits: 2 });

/** What is paid of an invoice, or used of a credit. Where the store takes a part of it, the amount can be changed. */
@Component({
  selector: 'qz-invoice-amount-input',
  imports: [FormattedMoneyInputComponent, IconComponent, MoneyPipe, TooltipDirective],
  templateUrl: './invoice-amount-input.component.html',
  styleUrl: './invoice-amount-input.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvoiceAmountInputComponent {
  readonly invoice = input.required<Invoice>();
  /** Without one, all that is open. */
  readonly value = input<number | string | null>();
  readonly enabled = input(true);
  /** False: a click on the amount opens the field, and what is typed counts once it is confirmed. */
  readonly alwaysInEditMode = input(true);
  /** An amount that will do. */
  readonly onChangeCallback = output<number>();
  readonly onEditModeChanged = output<boolean>();
  readonly onInvalidAmount = output<false>();

  private readonly settings = inject(B2bPaymentSettingsService);

  protected readonly acceptIcon = faCheck;
  protected readonly declineIcon = faXmark;

  private readonly given = computed(() => {
    const amount = readDollars(String(this.value() ?? ''));
    // Testing for NaN, and not for a falsy amount, keeps a given 0 from turning into the full open
    // amount.
    return Number.isNaN(amount) ? this.invoice().openAmount : amount;
  });
  protected readonly typed = typedText(() => this.given(), { read: readDollars, write: String });
  protected readonly amount = computed(() => readDollars(this.typed()));

  protected readonly canEdit = computed(() => this.enabled() && this.settings.allowPartialPayments);
  private readonly isOpened = signal(false);
  protected readonly isEditing = computed(() => this.canEdit() && (this.alwaysInEditMode() || this.isOpened()));

  /** Whether the field holds something that can't be paid. The amount in force is then still the last valid one. */
  readonly isInvalid = computed(() => {
    const { minimumAmountToPay, maximumAmountToPay } = this.invoice();
    // Written as a negated range so that NaN from unreadable text is invalid too; comparing for
    // below or above would let it pass.
    return this.isEditing() && !(this.amount() >= minimumAmountToPay && this.amount() <= maximumAmountToPay);
  });

  protected readonly isModified = computed(() => this.amount() !== this.invoice().openAmount);
  /**
   * Absolute values make credits count down as well: -20 used of -50 leaves 30.
   */
  protected readonly amountLeft = computed(() => Math.abs(this.invoice().openAmount) - Math.abs(this.amount()));
  protected readonly label = computed(
    () => `${this.invoice().isCredit ? 'Credit to use of' : 'Amount to pay for'} #${this.invoice().externalOrShortId}`,
  );
  protected readonly shown = computed(() => dollars.format(this.amount()));
  /** What the amount is a part of. */
  protected readonly whole = computed(() => {
    // With 40 open of 100, the untouched amount is set against 100, but a typed 25 against 40. An
    // invoice with nothing paid yet shows no whole until the amount changes.
    const { isTotalAmountDifferentThanOpenAmount: isPartlyPaid, openAmount, totalAmount } = this.invoice();
    return this.isModified() ? openAmount : isPartlyPaid ? totalAmount : undefined;
  });
  protected readonly hint = computed(() =>
    !this.invoice().isOpen && this.isModified() ? `Original total ${formatMoney(this.invoice().totalAmount)}` : '',
  );

  protected type(text: string): void {
    this.typed.set(text);
    if (this.alwaysInEditMode()) this.report();
  }

  protected accept(): void {
    // Reporting comes before closing, because a closed field never counts as invalid. A refused
    // amount keeps it open.
    this.report();
    if (!this.isInvalid()) this.toggle();
  }

  protected decline(): void {
    // Resets the draft without reporting an amount; the parent hears just that editing ended.
    this.typed.set(String(this.given()));
    this.toggle();
  }

  protected toggle(): void {
    this.isOpened.update((isOpened) => !isOpened);
    this.onEditModeChanged.emit(this.isOpened());
  }

  private report(): void {
    // An invalid amount is announced without its number, and one equal to the given amount is not
    // announced at all.
    if (this.isInvalid()) this.onInvalidAmount.emit(false);
    else if (this.amount() !== this.given()) this.onChangeCallback.emit(this.amount());
  }
}
