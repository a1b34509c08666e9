/*
 * Collects what a buyer types, sends it as a sign-up and hands the result to the parent through
 * two outputs. The text fields live in the DOM and are read when needed; the address is kept apart
 * in chosenAddress, because typing and choosing count differently. parsedParams() joins both into
 * the object that is sent and also emitted as paramsChanged. A sign-up ends either with a message,
 * which clears the passwords, or with a list of stores, which the parent shows in place of this
 * form.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  type OnInit,
  booleanAttribute,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { jsonText } from '../../../shared/plain-data';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import { CustomerManager } from '../../../core/customer/customer-manager';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { GOOGLE_MAPS_AUTOCOMPLETE } from '../../../kit/address-field/google-maps-autocomplete.directive';
import { storeTerms } from '../../../kit/merchant/store-terms';
import { type StoreRecord, TypedPlaceDirective } from '../../../locations';
import { type FieldReader, LoginStepComponent } from '../step/login-step.component';
import { BusinessNumbersComponent } from './business-numbers.component';
import { FieldHintComponent } from './field-hint.component';
import type { SignupParams } from './signup-params';
import { getValidationError } from './validation-error';

const TYPED_FIELDS = [
  'first_name',
  'last_name',
  'email',
  'phone_number',
  'password',
  'password_confirmation',
  'external_account_id',
  'license_number',
] as const;

const STORE_FIELDS = ['name', 'address', 'phone_number', 'nickname', 'display_name', 'premise_type'];

/** What a distributor wants to know of somebody who signs up for a store. */
@Component({
  selector: 'qz-login-wholesale-signup-form',
  imports: [
    BusinessNumbersComponent,
    FieldHintComponent,
    GOOGLE_MAPS_AUTOCOMPLETE,
    LoginStepComponent,
    TypedPlaceDirective,
  ],
  templateUrl: './wholesale-signup-form.component.html',
  styleUrl: './wholesale-signup-form.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WholesaleSignupFormComponent implements OnInit {
  readonly validationMethod = input<string | null>();
  readonly email = input('');
  /** What was typed before, to begin with. */
  readonly params = input<SignupParams>({});
  readonly showAddressInput = input(false, { transform: booleanAttribute });

  readonly paramsChanged = output<SignupParams>();
  /** The stores that may be his. */
  readonly merchantsChanged = output<readonly StoreRecord[]>();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly vornNet = inject(VornNetService);
  private readonly customers = inject(CustomerManager);
  private readonly config = inject(ConfigManagerService);
  private readonly storeField = viewChild(TypedPlaceDirective);

  protected readonly tosPage = storeTerms('getTermsOfServicePage');
  protected readonly privacyPolicyPage = storeTerms('getPrivacyPolicyPage');
  protected readonly successMsg = signal('');
  /** Later changes come from this form itself. */
  protected restored: SignupParams = {};
  private chosenAddress = '';
  private isMapMissing = false;

  ngOnInit(): void {
    // An email in params wins over the email input, even an empty one, since the spread comes
    // second; the input counts only while params has no such key.
    this.restored = { email: this.email(), ...this.params() };
    this.chosenAddress = this.restored.address ?? '';
  }

  /** Browsers fill in "+1 (914) 555-0111". */
  protected tidyPhone(field: HTMLInputElement): void {
    // "+1 (914) 555-0111" becomes 19145550111, then 9145550111. The 1 goes only when exactly ten
    // digits follow, and whatever doesn't end up with ten digits stays as typed.
    const digits = field.value.replace(/\D/g, '').replace(/^1(?=\d{10}$)/, '');
    if (digits.length === 10) field.value = digits;
  }

  /** An edited address is no longer the chosen one. Without a map there is nothing but the typed text. */
  protected typeAddress(text: string, isMapMissing = this.isMapMissing): void {
    this.isMapMissing = isMapMissing;
    this.chosenAddress = isMapMissing ? text : '';
  }

  protected chooseAddress(address: string): void {
    this.chosenAddress = address;
    this.tellParams();
  }

  protected tellParams(): void {
    const fields = new FormData(this.host.querySelector('form')!);
    this.paramsChanged.emit(this.parsedParams((name) => String(fields.get(name) ?? '')));
  }

  protected readonly submitSignUp = async (field: FieldReader): Promise<void> => {
    this.successMsg.set('');
    // The consent isn't among TYPED_FIELDS, so it is checked here and not sent.
    if (!field('terms')) throw new Error('You need to agree to our terms of service to proceed');
    if (!this.chosenAddress) {
      // With no chosen address the place field gets a chance to settle what was typed, and its
      // problem is read only after that wait. The params are built afterwards, so an address
      // chosen meanwhile is included.
      const store = this.storeField();
      await store?.take();
      if (store?.problem()) throw new Error(store.problem());
    }
    const params = this.parsedParams(field);
    const send = (name: object) => this.vornNet.MerchantUser.signUp({ ...params, ...name });
    // Only failures of the sending can get the store's advice; the checks above throw their own
    // words as they are.
    const answer = await this.customers.sendOrFind(jsonText(params), send).catch((failure: unknown) => {
      throw getValidationError(failure, this.config.signUpErrorMessage);
    });
    if (typeof answer === 'string') return this.finish(answer);
    // The stores belong to what was sent, whatever has been typed since.
    this.paramsChanged.emit(params);
    // Goes after the params: the parent now swaps this form for the selector, which takes both. An
    // empty list does so too, being truthy.
    this.merchantsChanged.emit(answer.merchants);
  };

  /** The account is made, and its password nobody's business any more. */
  private finish(message: string): void {
    this.successMsg.set(message);
    for (const field of this.host.querySelectorAll<HTMLInputElement>('[type=password]')) field.value = '';
    // Clearing a field by script fires no input event, so the parent has to be told, or it would
    // keep the password.
    this.tellParams();
  }

  private parsedParams(field: FieldReader): SignupParams {
    return {
      ...Object.fromEntries(TYPED_FIELDS.map((name) => [name, field(name)])),
      distributor_id: this.config.actualEntity?.id,
      list_possible_merchants: this.config.behaviorConfig?.use_new_merchant_signup_flow,
      address: this.chosenAddress,
      only_fields: STORE_FIELDS,
    };
  }
}
