import { ChangeDetectionStrategy, Component, ElementRef, inject, input, output, signal } from '@angular/core';
import { faCommentSms } from '@fortawesome/free-solid-svg-icons/faCommentSms';
import { faEnvelope } from '@fortawesome/free-solid-svg-icons/faEnvelope';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { IconComponent } from '../../core/display/icon.component';
import type { CustomerModel } from '../../core/models/customer';
import type { Identifier } from '../../core/models/product';
import { BrowserUtil } from '../../core/utilities/browser-util';
import { ValidationMessagesComponent } from '../../kit/forms/validation-messages.component';
import { SafeHtmlDirective } from '../../kit/html/safe-html.directive';
import { MerchantLogoComponent } from '../../kit/merchant/merchant-logo.component';
import { CensoredPhonePipe } from '../../kit/phone/censored-phone.pipe';
import { afterDrawing } from '../../kit/state/after-drawing';
import { settings } from '../../shared/settings';
import { type FieldReader, LoginStepComponent } from '../login/step/login-step.component';
import { LoginService } from './login.service';
import { ProviderLoginComponent } from './provider-login.component';
import { CodeFieldComponent, codeIn } from './code-field.component';
import { PHONE_PATTERN, phoneIn } from './phone-entry';
import { RegistrationHints } from './registration-hints';

/** "Password" asks for the address, "PasswordEmail" for the password that belongs to it. */
type LoginState = 'Main' | 'Token' | 'TokenVerify' | 'Password' | 'PasswordEmail';

/**
 * The login of the phone app and of frames, one small screen after the other. Whoever has no account is handed over to
 * the registration.
 *
 * Phones are passed on, and screens are kept: a password or a code is read from its field when it is sent, and an
 * address or a number is forgotten with the sign-in.
 */
@Component({
  selector: 'qz-customer-login',
  imports: [
    CensoredPhonePipe,
    CodeFieldComponent,
    IconComponent,
    LoginStepComponent,
    MerchantLogoComponent,
    ProviderLoginComponent,
    SafeHtmlDirective,
    ValidationMessagesComponent,
  ],
  templateUrl: './customer-login.component.html',
  styleUrls: ['../../kit/forms/link-button.css', './customer-login.component.css'],
  host: { tabindex: '-1' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CustomerLoginComponent {
  readonly merchantId = input<Identifier>();
  /** The phone's own logins can be used. */
  readonly isPhone = input(false);
  /** Markup above the providers' buttons. */
  readonly signupMessage = input<string | null>();
  readonly allowAppleLogin = input(false);
  /** Address of the store's logo. */
  readonly logo = input<string>();
  readonly onLogin = output<CustomerModel>();
  readonly onGoToRegister = output();

  private readonly analytics = inject(AnalyticsManager);
  private readonly hints = inject(RegistrationHints);
  private readonly service = inject(LoginService);
  private readonly isPortfolioMode = inject(ConfigManagerService).portfolioMode;

  protected readonly icons = { email: faEnvelope, phone: faCommentSms };
  protected readonly phonePattern = PHONE_PATTERN;
  protected readonly state = signal<LoginState>('Main');
  protected readonly email = signal('');
  protected readonly phoneNumber = signal('');
  /** A password manager may have filled it in beside the address. */
  protected filledPassword = '';

  protected readonly canSignUp = !this.isPortfolioMode;
  protected readonly shouldHideSocial = BrowserUtil.isFacebookBrowser() || this.isPortfolioMode;
  /** There a sign-in with them does not always end. */
  protected readonly shouldHideFacebookAndGoogle =
    !document.getElementById('mobile_client') && navigator.vendor.includes('Apple');

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    let isFirst = true;
    afterDrawing(this.state, (state) => {
      // The control that led back is gone. The other screens have a field that takes the focus.
      if (!isFirst && state === 'Main') host.focus({ preventScroll: true });
      isFirst = false;
    });
  }

  protected show(state: LoginState): void {
    if (state !== 'PasswordEmail') this.filledPassword = '';
    this.state.set(state);
  }

  protected readonly checkPasswordSignUpAvailability = async (field: FieldReader): Promise<void> => {
    const email = field('email').trim();
    this.email.set(email);
    const askForPassword = () => {
      this.filledPassword = field('password');
      this.show('PasswordEmail');
    };
    if (this.isPortfolioMode) return askForPassword();
    await this.service.checkSignUpAvailability({ email }, askForPassword, () =>
      this.register('email_login', { email }),
    );
  };

  protected readonly login = async (field: FieldReader): Promise<void> => {
    const type = this.isPortfolioMode ? 'universal' : 'user';
    const credentials = { email: this.email(), password: field('password') };
    const customer = await this.service
      .loginWith(type, credentials, this.merchantId(), settings.appBundleId)
      .catch(() => undefined);
    if (!customer) return;
    this.analytics.trackEvent({ category: 'Customer', action: 'Login', label: 'Success' });
    this.afterLogin(customer);
  };

  protected forgotPassword(): void {
    void this.service.forgotPassword(this.email(), this.merchantId());
  }

  protected readonly checkSignUpAvailability = async (field: FieldReader): Promise<void> => {
    const phone_number = phoneIn(field('phone'));
    this.phoneNumber.set(phone_number);
    await this.service.checkSignUpAvailability(
      { phone_number },
      () => this.sendLoginToken(),
      () => this.register('phone_login', { phoneNumber: phone_number }),
    );
  };

  protected sendLoginToken(again = false): Promise<void> {
    return this.service.sendLoginToken({ phone_number: this.phoneNumber() }, () => this.show('TokenVerify'), again);
  }

  protected readonly loginWithToken = (field: FieldReader): Promise<void> =>
    this.service.loginWithToken(
      { phone_number: this.phoneNumber(), token: codeIn(field) },
      (customer) => this.afterLogin(customer),
      this.merchantId(),
    );

  protected async register(...hints: Parameters<RegistrationHints['leave']>): Promise<void> {
    await this.hints.leave(...hints);
    this.onGoToRegister.emit();
  }

  protected afterLogin(customer: CustomerModel): void {
    this.email.set('');
    this.phoneNumber.set('');
    this.show('Main');
    this.onLogin.emit(customer);
  }
}
