import {
  ChangeDetectionStrategy,
  Component,
  OnInit,
  booleanAttribute,
  computed,
  input,
  linkedSignal,
  output,
} from '@angular/core';
import { formatMoney } from '../display/money.pipe';
import { MoneyUtil } from '../utilities/money-util';

const read = (amount: unknown) => MoneyUtil.formatMoneyToValidNumber(amount == null ? '' : String(amount));
const format = (amount: unknown) => formatMoney(read(amount));

/** A field for an amount of dollars. It never hinders typing; it only says whether the amount will do. */
@Component({
  selector: 'qz-formatted-money-general-input',
  template: `<input
      #field
      class="amount"
      data-hook="formatted-money-general-input"
      type="text"
      inputmode="decimal"
      autocomplete="off"
      [attr.aria-label]="label()"
      [attr.aria-invalid]="!isValid() && !(isOptional() && text() === '')"
      [value]="text()"
      (focus)="field.select()"
      (input)="type(field)"
      (blur)="settle(field)"
    />
    @if (amountLeft() !== undefined && amountLeft() !== null) {
      <span class="qz-hint" role="status" data-hook="invoice-amount-amount-left" [class.qz-exceeded]="!isValid()">
        {{ isValid() ? left() + ' left' : 'Exceeds available amount' }}
      </span>
    }`,
  styleUrl: './formatted-money-input.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FormattedMoneyInputComponent implements OnInit {
  /** Its spoken name. */
  readonly label = input('Amount');
  readonly value = input<string | number | null>();
  readonly maxValue = input<number | null>();
  /** A negative one makes this a field for credits: amounts turn negative by themselves. */
  readonly minValue = input<number | null>();
  /** What an emptied field falls back on. */
  readonly originalValue = input<string | number | null>();
  readonly amountLeft = input<number | null>();
  /** An empty field is no mistake. */
  readonly isOptional = input(false, { transform: booleanAttribute });

  readonly valueChanged = output<string>();
  readonly invalidAmount = output<string>();

  protected readonly text = linkedSignal(() => String(this.value() ?? ''));
  protected readonly left = computed(() => format(this.amountLeft()));
  protected readonly isValid = computed(() => {
    const amount = read(this.text());
    return amount <= (this.maxValue() ?? Infinity) && amount >= (this.minValue() ?? -Infinity);
  });
  private fallback = '';

  ngOnInit(): void {
    this.fallback = format(this.originalValue());
    this.settle();
  }

  protected type(field: HTMLInputElement): void {
    this.text.set(field.value);
    this.report(field);
  }

  protected settle(field?: HTMLInputElement): void {
    // What is no amount stays for the user to see: without it the field would seem to say that there is none.
    this.text.update((text) => format(text) || this.fallback || text.trim());
    this.report(field);
  }

  private report(field?: HTMLInputElement): void {
    const amount = read(this.text());
    if ((this.minValue() ?? 0) < 0 && amount > 0) this.text.set(String(-amount));
    const text = this.text();
    // The framework writes only what differs from what it wrote last, not from what was typed since.
    if (field && field.value !== text) field.value = text;
    (this.isValid() ? this.valueChanged : this.invalidAmount).emit(text);
  }
}
