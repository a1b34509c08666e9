/*
 * Turns what is typed into a new account and emits the customer who comes of it. The hints that
 * the login left choose the first stage and fill in the address or number. Typed values are
 * collected in one signal that outlives the change of stage, which the way by code needs: it asks
 * for the code in one step and makes the account in the next. The three actions go through one
 * runner, which lets a single one work at a time and handles messages, tracking and the challenge.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, input, output, signal, viewChild } from '@angular/core';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import type { CustomerModel } from '../../core/models/customer';
import type { Identifier } from '../../core/models/product';
import { ValidationMessagesComponent } from '../../kit/forms/validation-messages.component';
import { MerchantLogoComponent } from '../../kit/merchant/merchant-logo.component';
import { CaptchaElementComponent, needsSignupCaptcha } from '../../kit/outside/captcha-element.component';
import { TermsFooterComponent } from '../../kit/merchant/terms-footer.component';
import { MessageService } from '../../kit/messages/message.service';
import { CensoredPhonePipe } from '../../kit/phone/censored-phone.pipe';
import { errorText } from '../../shared/error-text';
import { Logger } from '../../shared/logger';
import { CustomerService } from '../customer/customer.service';
import { type FieldReader, LoginStepComponent } from '../login/step/login-step.component';
import { CodeFieldComponent, codeIn } from './code-field.component';
import { PHONE_PATTERN, phoneIn } from './phone-entry';
import { RegistrationHints } from './registration-hints';

/**
 * 'password' ends in one step; 'token' asks for a code and leads to 'token_verify', where it is
 * entered.
 */
type Stage = 'password' | 'token' | 'token_verify';

/**
 * Serves both as the label of the event and as the mark by which run words a failure.
 */
const INIT = 'Init token';

/**
 * Makes an account, with a password or with a code that comes to the phone. It begins as the login has left it: with the
 * address or the number that had no account.
 */
@Component({
  selector: 'qz-customer-register',
  imports: [
    CaptchaElementComponent,
    CensoredPhonePipe,
    CodeFieldComponent,
    LoginStepComponent,
    MerchantLogoComponent,
    NgTemplateOutlet,
    TermsFooterComponent,
    ValidationMessagesComponent,
  ],
  templateUrl: './customer-register.component.html',
  styleUrls: ['../../kit/forms/link-button.css', './customer-login.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CustomerRegisterComponent {
  /**
   * Sent with the request that makes the account, but not with the one that asks for a code.
   */
  readonly merchantId = input<Identifier>();
  /** Address of the store's logo. */
  readonly logo = input<string>();
  readonly onRegister = output<CustomerModel>();
  readonly onClose = output();

  private readonly analytics = inject(AnalyticsManager);
  private readonly customers = inject(CustomerService);
  private readonly messages = inject(MessageService);

  /**
   * Undefined while the template shows no challenge, so its reset is optional.
   */
  private readonly captcha = viewChild(CaptchaElementComponent);
  protected readonly needsCaptcha = needsSignupCaptcha();
  protected readonly captchaToken = signal('');

  protected readonly phonePattern = PHONE_PATTERN;
  /** Nothing until it is known where the customer comes from. */
  protected readonly stage = signal<Stage | undefined>(undefined);
  /** The address or the number that has no account. */
  protected readonly unknown = signal('');
  protected readonly isNumberOdd = signal(false);
  /** What was typed, for the next stage; passwords stay in their fields. */
  protected readonly user = signal({ name: '', email: '', phone_number: '', country_code: 1 });
  /**
   * Turns false with the first code that was sent, not with a failed attempt; from then on a code
   * counts as a resend.
   */
  private isFirstTry = true;
  /**
   * Shared by all three actions, so a resend cannot overlap with the making of an account.
   */
  private isBusy = false;

  constructor() {
    // The hints arrive later than the constructor ends, and the stage stays undefined until then.
    void inject(RegistrationHints)
      .read()
      .then(({ referrer, email, phoneNumber }) => {
        // Both values are taken whatever the referrer, so a field can be filled even if its value
        // did not lead here.
        this.user.update((user) => ({ ...user, email, phone_number: phoneNumber }));
        const isPhone = referrer === 'phone_login';
        // From 'phone_login' with 914 555 0179 this gives the number and the stage 'token'; from
        // 'email_login' the address and 'password'; otherwise an empty text and 'password'.
        this.unknown.set(isPhone ? phoneNumber : referrer === 'email_login' ? email : '');
        this.stage.set(isPhone ? 'token' : 'password');
      });
  }

  /**
   * An arrow function in a field keeps its 'this' when it is handed on as a value; the other two
   * actions do the same.
   */
  protected readonly register = async (field: FieldReader): Promise<void> => {
    this.take(field, ['name', 'email']);
    // Read into locals and never put in the signal, so they last no longer than this call.
    const [password, password_confirmation] = [field('password'), field('password_confirmation')];
    await this.run('Password', async () => {
      // Without a challenge this is false, and spreading false adds no key to the user.
      const challenge = this.needsCaptcha && { qz_captcha_token: this.captchaToken() };
      const user = { ...this.user(), password, password_confirmation, ...challenge };
      this.finish(await this.customers.createUser(user, this.merchantId()));
    });
  };

  /**
   * Without a reader it sends the values taken earlier, which is what a resend needs.
   */
  protected readonly initTokenUser = async (field?: FieldReader): Promise<void> => {
    if (field) this.take(field, ['name', 'email', 'phone_number']);
    await this.run(INIT, async () => {
      await this.customers.initTokenUser(this.user());
      // Comes after the request, so a failure leaves the customer at the number.
      this.stage.set('token_verify');
      if (!this.isFirstTry) {
        // A resend is tracked twice: here as 'Init token retry', then by run as 'Init token'.
        this.track('Init token retry');
        this.messages.Success('We have sent you another sms');
      }
      this.isFirstTry = false;
    });
  };

  /**
   * Only the code is read here; name, address and number were taken when the code was asked for.
   */
  protected readonly createUserWithToken = (field: FieldReader): Promise<void> =>
    this.run('Token', async () =>
      this.finish(await this.customers.createUserWithToken(this.user(), codeIn(field), this.merchantId())),
    );

  /**
   * Overwrites just the named entries, so country_code and the rest stay. A number typed as (914)
   * 555-0179 becomes 914 555 0179; the others are trimmed.
   */
  private take(field: FieldReader, names: readonly ('name' | 'email' | 'phone_number')[]): void {
    const read = (name: string) => (name === 'phone_number' ? phoneIn(field(name)) : field(name).trim());
    const entries = Object.fromEntries(names.map((name) => [name, read(name)]));
    this.user.update((user) => ({ ...user, ...entries }));
  }

  private finish(customer: CustomerModel | undefined): void {
    // Emptied before the event goes out, so whoever handles it finds no personal data here.
    this.user.set({ name: '', email: '', phone_number: '', country_code: 1 });
    // The fields go, and with them what nobody else may find.
    this.stage.set('token');
    if (customer) this.onRegister.emit(customer);
  }

  /** One at a time: each code makes the one before it void. What the server says is for the customer only. */
  private async run(what: string, work: () => Promise<void>): Promise<void> {
    // A call during another one ends quietly, without a message or an event.
    if (this.isBusy) return;
    this.isBusy = true;
    this.messages.clear();
    try {
      await work();
      this.track(what);
    } catch (failure) {
      // The token of its challenge is spent.
      this.captcha()?.resetCaptcha();
      this.messages.Error(errorText(failure));
      // Gives 'Init token failed', 'Password register failed' or 'Token register failed'.
      this.track(`${what === INIT ? INIT : `${what} register`} failed`);
      Logger.error('Failed in signup:', what);
    } finally {
      // Also runs after a failure; otherwise one refusal would block all later tries.
      this.isBusy = false;
    }
  }

  private track(label: string): void {
    this.analytics.trackEvent({ category: 'Customer', action: 'Register', label });
  }
}
