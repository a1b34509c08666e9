/*
 * Collects the owner's name, the two numbers with their confirmations, a billing address and a
 * phone number, and has them stored as one Adyen payment method. Typed text lives in a signal,
 * while address and phone arrive from child components and are kept only as long as they are
 * complete. On submit the first fault found ends the attempt; otherwise the payload goes out as
 * JSON text and the resulting list is emitted. A failure leaves what was typed in place and opens
 * the form for another try.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, inject, input, output, signal } from '@angular/core';
import { CustomerManager } from '../../core/customer/customer-manager';
import {
  type PhoneEntry,
  PhoneNumberGeneralInputComponent,
} from '../../kit/phone/phone-number-general-input.component';
import { failureText } from '../../kit/state/failure-text';
import { errorText } from '../../shared/error-text';
import type { PaymentMethod } from '../../shared/payment-method';
import { jsonText } from '../../shared/plain-data';
import type { BillingAddressUpdate } from '../card/billing-address';
import { BillingAddressFieldsComponent } from '../card/billing-address-fields.component';
import { StoredMethodsService } from '../stored-methods.service';

/**
 * Serves as the start and as what the form is set back to after saving. Its keys are also the
 * fields that type accepts, so a further box needs an entry here.
 */
const EMPTY = {
  accountHolderName: '',
  accountNumber: '',
  routingNumber: '',
  verifyAccountNumber: '',
  verifyRoutingNumber: '',
};

/**
 * Spread into a box and its confirmation alike, so both follow one pattern. The fault is what
 * findFault returns when the two differ. Numbers stay text throughout, since 021000021 would lose
 * its leading zero as a number.
 */
const ACCOUNT = {
  hint: '123456790',
  pattern: '[0-9]{4,}',
  title: 'At least four digits',
  fault: 'Account number does not match',
};
const ROUTING = { hint: '9 digits', pattern: '[0-9]{9}', title: 'Nine digits', fault: 'Routing number does not match' };
/** Each is typed twice: a bank takes whatever account a wrong digit names. */
const NUMBERS = [
  { key: 'accountNumber', label: 'Bank Account Number *', ...ACCOUNT },
  { key: 'routingNumber', label: 'Routing Number *', ...ROUTING },
  { key: 'verifyAccountNumber', label: 'Confirm Bank Account Number *', ...ACCOUNT },
  { key: 'verifyRoutingNumber', label: 'Confirm Routing Number *', ...ROUTING },
] as const;

/** Takes a business's checking account and stores it. Its numbers stand in this form only, and go when it is done. */
@Component({
  selector: 'qz-new-ach-form',
  imports: [BillingAddressFieldsComponent, PhoneNumberGeneralInputComponent],
  templateUrl: './new-ach-form.component.html',
  styleUrls: ['../../kit/forms/text-field.css', './new-ach-form.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NewAchFormComponent {
  /** Whether one can leave the form without an account. */
  readonly showCancel = input(true, { transform: booleanAttribute });
  /** All that the customer has stored then; nothing when he changed his mind. */
  readonly newPaymentMethodAdded = output<PaymentMethod[] | null>();

  private readonly customers = inject(CustomerManager);
  private readonly storedMethods = inject(StoredMethodsService);

  protected readonly numbers = NUMBERS;
  protected readonly typed = signal(EMPTY);
  protected readonly isReady = signal(true);
  protected readonly errorMessage = failureText();
  private billingAddress?: Readonly<Record<string, unknown>>;
  private accountPhoneNumber?: string;

  /**
   * The cleaned text goes back into the box too, so that box and signal agree: 0210 0002-1 becomes
   * 021000021. A name keeps its spaces and hyphens.
   */
  protected type(field: keyof typeof EMPTY, box: HTMLInputElement): void {
    // Banks print their numbers in groups.
    if (field !== 'accountHolderName' && /[\s-]/.test(box.value)) box.value = box.value.replace(/[\s-]/g, '');
    this.typed.update((typed) => ({ ...typed, [field]: box.value }));
  }

  /** An address or a number that was complete once must not be sent after it was spoilt. */
  protected keepAddress({ invalidFieldKeys, billingAddress }: BillingAddressUpdate): void {
    // Only these five names go on; anything else in the update, such as a house number, is
    // dropped. A missing or empty country becomes US.
    const { street, city, stateOrProvince, postalCode, country } = billingAddress;
    const isComplete = !invalidFieldKeys.length;
    this.billingAddress = isComplete
      ? { street, city, stateOrProvince, postalCode, country: country || 'US' }
      : undefined;
  }

  protected keepPhone({ valid, details }: PhoneEntry): void {
    this.accountPhoneNumber = valid ? details : undefined;
  }

  protected async submit(event: Event): Promise<void> {
    event.preventDefault();
    if (!this.isReady()) return;
    const fault = this.findFault();
    // An empty text means no fault, and setting it also clears the message of the attempt before.
    this.errorMessage.set(fault);
    if (fault) return;
    // Closed before the first await, so a second click returns at the check above. Only a failure
    // opens it again; after a success the same account can not be sent twice from this form.
    this.isReady.set(false);
    try {
      const account = {
        paymentGateway: 'adyen',
        paymentMethodNonce: jsonText(this.payload()),
        merchant_id: this.customers.getCustomer().merchant?.id,
      };
      const methods = await this.storedMethods.add(account, this.typed());
      this.typed.set(EMPTY);
      this.newPaymentMethodAdded.emit(methods);
    } catch (failure) {
      this.errorMessage.set(errorText(failure));
      this.isReady.set(true);
    }
  }

  /**
   * Gives the first problem or an empty text. Mismatches come before missing details, so a
   * mistyped number is named even while the address is incomplete.
   */
  private findFault(): string {
    const { accountNumber, verifyAccountNumber, routingNumber, verifyRoutingNumber } = this.typed();
    if (accountNumber !== verifyAccountNumber) return ACCOUNT.fault;
    if (routingNumber !== verifyRoutingNumber) return ROUTING.fault;
    if (Object.values(this.payload()).some((value) => !value)) return 'Please fill in all required details';
    const isBusiness = this.customers.getCustomer().merchant?.id != null;
    return isBusiness ? '' : 'Only a business can add a bank account. Please sign in with your business account.';
  }

  /**
   * Incomplete parts become null instead of an object with gaps: findFault looks only at the
   * values on the top level, and an object would count as filled whatever it holds.
   */
  private payload() {
    const { accountHolderName, accountNumber, routingNumber } = this.typed();
    const { accountPhoneNumber } = this;
    return {
      type: 'ach',
      bankAccountNumber: accountNumber,
      bankAccountType: 'checking',
      bankLocationId: routingNumber,
      ownerName: accountHolderName,
      billingAddress: this.billingAddress ?? null,
      QZ_additionalData: accountPhoneNumber ? { accountPhoneNumber } : null,
    };
  }
}
