/*
 * Draws the address boxes from a table and tells the parent the address together with the keys
 * still missing. What was typed is laid over the address the parent gave, and both the missing
 * list and the processor's shape are computed from that one result. An effect emits them, so the
 * parent hears of the address before anything is typed. Gaps are reported all along but marked on
 * screen only while showErrors is set.
 */
import { ChangeDetectionStrategy, Component, computed, effect, input, output, signal } from '@angular/core';
import type { AddressRecord } from '../../core/models/address';
import {
  type BillingAddressUpdate,
  type BillingFormAddress,
  formAddress,
  missingKeys,
  shapedFor,
} from './billing-address';

interface Field {
  readonly key: keyof BillingFormAddress;
  readonly label: string;
  readonly autocomplete: string;
  /**
   * Steers just the required attribute of the box. What is reported as missing is decided by
   * missingKeys, so a change to one calls for the same change in the other.
   */
  readonly isOptional?: boolean;
  readonly placeholder?: string;
  readonly pattern?: string;
}

const FIELDS: readonly Field[] = [
  { key: 'streetAddress', label: 'Street Address*', autocomplete: 'billing street-address' },
  { key: 'apt', label: 'Apt', autocomplete: 'billing address-line2', isOptional: true },
  { key: 'city', label: 'City*', autocomplete: 'billing address-level2' },
  { key: 'state', label: 'State*', autocomplete: 'billing address-level1', placeholder: 'NY', pattern: '[A-Z]{2}' },
  { key: 'postalCode', label: 'Zip Code*', autocomplete: 'billing postal-code' },
];

/** The billing address of a card or a bank account, handed on in the shape of the processor that takes it. */
@Component({
  selector: 'qz-billing-address-fields',
  template: `
    @if (sectionTitle(); as title) {
      <p>{{ title }}</p>
    }
    @for (field of fields(); track field.key) {
      @let isMissing = showErrors() && missing().includes(field.key);
      <label [class]="'qz-' + field.key" [class.invalid]="isMissing" [class.qz-wide]="!showApt()">
        {{ field.label }}
        <input
          #box
          [name]="field.key"
          [autocomplete]="field.autocomplete"
          [placeholder]="field.placeholder ?? ''"
          [attr.pattern]="field.pattern"
          [required]="!field.isOptional"
          [attr.aria-invalid]="isMissing || null"
          [attr.aria-describedby]="isMissing ? problemId() : null"
          [value]="address()[field.key]"
          (input)="change(field.key, box.value)"
        />
      </label>
    }
  `,
  styleUrl: '../../kit/forms/text-field.css',
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(6, minmax(0, 1fr));
      gap: var(--qz-space-3);
    }
    p,
    .qz-streetAddress.qz-wide {
      grid-column: 1 / -1;
    }
    p {
      margin: 0;
    }
    label {
      grid-column: span 2;
      align-content: end;
    }
    .qz-streetAddress {
      grid-column: span 4;
    }
    @media (max-width: 480px) {
      .qz-city {
        grid-column: 1 / -1;
      }
      .qz-state,
      .qz-postalCode {
        grid-column: span 3;
      }
    }
    .invalid {
      color: var(--qz-bad);
    }
    input {
      scroll-margin-block: 25vh;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BillingAddressFieldsComponent {
  readonly initialBillingAddress = input<AddressRecord | null>();
  readonly showErrors = input(false);
  /** Of the words that say what is wrong. */
  readonly problemId = input<string>();
  /** The gateway in whose shape the address is told; without one it keeps the form's own. */
  readonly paymentGateway = input('');
  /**
   * The default speaks of a card, so a form for something else passes a title of its own. An empty
   * one draws no paragraph.
   */
  readonly sectionTitle = input('Please fill the billing address used with the card above:');
  /**
   * Without it the box is left out and the street takes the whole row. An apt that came with the
   * initial address still stays in what is told.
   */
  readonly showApt = input(true);
  /** At the start and after every change. */
  readonly onAddressUpdated = output<BillingAddressUpdate>();

  /** What was typed stays, whatever address the form learns of meanwhile. */
  private readonly typed = signal<Partial<BillingFormAddress>>({});
  /**
   * Typed keys win one by one: with NY typed as the state, a later initial address can still
   * change the city but not the state. A box that was cleared counts as typed, so its old value
   * does not return.
   */
  protected readonly address = computed(() => ({ ...formAddress(this.initialBillingAddress()), ...this.typed() }));
  protected readonly missing = computed(() => missingKeys(this.address()));
  protected readonly fields = computed(() => FIELDS.filter(({ key }) => this.showApt() || key !== 'apt'));

  constructor() {
    // Gateway, address and missing keys are all read in here, so a change to any of them emits
    // again; another gateway gets the same address in its own shape.
    effect(() => {
      const billingAddress = shapedFor(this.paymentGateway(), this.address());
      this.onAddressUpdated.emit({ invalidFieldKeys: this.missing(), billingAddress });
    });
  }

  /**
   * Typing ny keeps NY, which fits the pattern of two capitals, and the value binding writes it
   * back into the box.
   */
  protected change(key: keyof BillingFormAddress, text: string): void {
    // Phones begin each word with one capital.
    this.typed.update((typed) => ({ ...typed, [key]: key === 'state' ? text.toUpperCase() : text }));
  }
}
