import { Injectable, inject } from '@angular/core';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { AppShellService } from '../../core/customer/app-shell.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import type { CustomerModel, CustomerSource } from '../../core/models/customer';
import type { Identifier } from '../../core/models/product';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { SpinnerService } from '../../kit/dialogs/spinner.service';
import { MessageService } from '../../kit/messages/message.service';
import { errorText } from '../../shared/error-text';
import { Logger } from '../../shared/logger';
import { CustomerOfPage, type LoginType } from '../customer/customer-of-page';
import { SingleSignIn } from '../customer/single-sign-in';

export type Credentials = Readonly<Record<string, unknown>>;
type Entry = Readonly<Record<string, string>>;
type StoreId = Identifier | undefined;
type Request = (
  customers: CustomerManager,
  given: Credentials,
  store: StoreId,
  app?: string,
) => PromiseLike<CustomerSource>;

const byPassword: Request = (customers, given, store) => {
  const { email, password } = given as Entry;
  return customers.signIn(email!, password!, store);
};

/** By the kind of login: what the server is asked. */
const REQUESTS = {
  user: byPassword,
  universal: byPassword,
  token: (customers, given, store) => {
    const { phone_number, token } = given as Entry;
    return customers.tokenLogIn(phone_number!, token!, store);
  },
  /** Phones get another kind of token from Google than pages. */
  google: (customers, given, store, app) => {
    const { access_token, token } = given as Entry;
    return token ? customers.googleSignIn(token, store, app) : customers.googleNonJwtSignIn(access_token!, store, app);
  },
  facebook: (customers, given, store, app) => customers.facebookSignIn((given as Entry)['accessToken']!, store, app),
  apple: (customers, given, store, app) => customers.appleSignIn(given, store, app),
} satisfies Partial<Record<LoginType, Request>>;

const TOKEN_REQUEST_ERROR = "Seems like we're having problem right now, please try to use other login options.";

const isOutage = (failure: unknown): boolean =>
  typeof failure === 'string'
    ? failure.startsWith('Request failed with status 5')
    : navigator.onLine && (failure as { readonly status?: unknown } | undefined)?.status === 0;

/**
 * Signs people in for the screens of the phone app and of frames, and tells them when that fails. Each of its
 * requests covers the page, and runs once however often it is asked for.
 */
@Injectable({ providedIn: 'root' })
export class LoginService {
  private readonly analytics = inject(AnalyticsManager);
  private readonly config = inject(ConfigManagerService);
  private readonly customers = inject(CustomerManager);
  private readonly messages = inject(MessageService);
  private readonly page = inject(CustomerOfPage);
  private readonly shell = inject(AppShellService);
  private readonly signIn = inject(SingleSignIn);
  private readonly spinner = inject(SpinnerService);
  private readonly vornNet = inject(VornNetService);
  private isAsking = false;

  /** Signs the customer in whom the browser's cookies still know. Without one it fails and shows no message. */
  async cookieLogin(): Promise<CustomerModel | undefined> {
    const customer = await this.customers.userDetails();
    this.track('Cookie');
    return this.page.customerLoggedIn(customer, 'cookie');
  }

  /** Fails once the reason has been shown. */
  async loginWith(
    type: keyof typeof REQUESTS,
    credentials: Credentials,
    merchantId?: Identifier,
    bundleId?: string,
  ): Promise<CustomerModel | undefined> {
    const request: Request = REQUESTS[type];
    this.messages.clear();
    try {
      const { email, phone_number } = credentials as Entry;
      return await this.signIn.run(
        email ?? phone_number ?? credentials,
        (customers, entityId) => request(customers, credentials, merchantId ?? entityId, bundleId),
        type,
      );
    } catch (failure) {
      const systemIsDown = this.shell.appServices?.systemIsDown;
      if (systemIsDown && (await this.isPlatformDown(failure))) systemIsDown();
      else this.tell(failure);
      throw failure;
    }
  }

  async loginWithToken(
    user: { readonly phone_number: string; readonly token: string },
    callback: (customer: CustomerModel) => void,
    merchantId?: Identifier,
  ): Promise<void> {
    const customer = await this.loginWith('token', user, merchantId).catch(() => undefined);
    if (!customer) return;
    this.track('Token');
    callback(customer);
  }

  /** Asks whether an address or a number has an account. */
  async checkSignUpAvailability(
    user: { readonly email?: string; readonly phone_number?: string },
    signedCallback: () => unknown,
    unsignedCallback: () => unknown,
  ): Promise<void> {
    const answer = await this.ask(() => this.vornNet.Customer.signUpAvailability(user.email, user.phone_number));
    if (answer) await (answer.data.sign_up_availability ? unsignedCallback() : signedCallback());
  }

  /** Sends a code to the phone. Each one makes the one before it void. */
  async sendLoginToken(
    user: { readonly phone_number: string },
    callback: (answer: unknown) => void,
    again = false,
  ): Promise<void> {
    const answer = await this.ask(() => this.vornNet.Customer.requestToken(null, null, user.phone_number));
    if (!answer) return;
    callback(answer.data);
    if (again) this.confirm(answer.data, 'We have sent you another code.');
  }

  /** Sends a mail by which one chooses a new password. */
  async forgotPassword(email: string, merchantId?: Identifier): Promise<void> {
    if (!email) return void this.messages.Error('Please enter your email address');
    const answer = await this.ask(() =>
      this.vornNet.Customer.resetPassword(email, merchantId ?? this.config.actualEntity?.id),
    );
    if (answer) this.confirm(answer.data, "We've sent you an email. It says how to choose a new password.");
  }

  private async ask<T>(request: () => PromiseLike<T>): Promise<{ readonly data: T } | undefined> {
    if (this.isAsking) return undefined;
    this.isAsking = true;
    this.messages.clear();
    try {
      return { data: await this.spinner.during(request()) };
    } catch (failure) {
      this.tell(failure);
      return undefined;
    } finally {
      this.isAsking = false;
    }
  }

  /** Some answers are sentences of the server's own. */
  private confirm(answer: unknown, otherwise: string): void {
    const words = (answer as { readonly message?: unknown } | null)?.message ?? answer;
    this.messages.Success(typeof words === 'string' && words ? words : otherwise);
  }

  private tell(failure: unknown): void {
    this.messages.Error(failure ? errorText(failure) : TOKEN_REQUEST_ERROR);
  }

  /** On a poor line single answers get lost. That the platform is down shows when it doesn't answer at all. */
  private async isPlatformDown(failure: unknown): Promise<boolean> {
    if (!isOutage(failure)) return false;
    Logger.error('[LoginService] Tried to login. Got no or invalid response.');
    return this.vornNet.Customer.getCurrentUser().then(() => false, isOutage);
  }

  private track(label: string): void {
    this.analytics.trackEvent({ category: 'Customer', action: 'Login', label });
  }
}
