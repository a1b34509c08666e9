/*
 * Gets a proof of identity from an outside provider and trades it for a customer of the store. On
 * a phone the shell opens the provider's login and calls back; elsewhere the social frame emits a
 * token. Both ways meet in logIn, which leaves the request and its error message to LoginService,
 * then tracks and emits the customer.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { faApple } from '@fortawesome/free-brands-svg-icons/faApple';
import { faFacebookF } from '@fortawesome/free-brands-svg-icons/faFacebookF';
import { faGoogle } from '@fortawesome/free-brands-svg-icons/faGoogle';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import { AppShellService } from '../../core/customer/app-shell.service';
import { IconComponent } from '../../core/display/icon.component';
import type { CustomerModel } from '../../core/models/customer';
import type { Identifier } from '../../core/models/product';
import { MessageService } from '../../kit/messages/message.service';
import { format } from '../../kit/utilities/blank';
import { errorText } from '../../shared/error-text';
import { phoneLogins } from '../social/phone-logins';
import { settings } from '../../shared/settings';
import { SocialFrameComponent } from '../social/social-frame.component';
import { type Credentials, LoginService } from './login.service';

/**
 * The keys define the Provider type, and the values are the labels of the tracked logins.
 */
const LABELS = { google: 'Google', facebook: 'Facebook', apple: 'Apple' } as const;
type Provider = keyof typeof LABELS;

/** Signs in with Google, Facebook or Apple: on a phone through its own logins, elsewhere through the providers' pages. */
@Component({
  selector: 'qz-provider-login',
  imports: [IconComponent, SocialFrameComponent],
  template: `
    @if (isPhone()) {
      @if (offers.google) {
        <button type="button" class="qz-button-outline" (click)="logInToGoogle()">
          <qz-icon [icon]="icons.google" /> Sign in with Google
        </button>
      }
      @if (offers.facebook) {
        <button type="button" class="qz-button-outline" (click)="logInToFacebook()">
          <qz-icon [icon]="icons.facebook" /> Sign in with Facebook
        </button>
      }
      @if (offers.apple && allowAppleLogin()) {
        <button type="button" class="qz-button-outline" aria-label="Sign in with apple" (click)="signInWithApple()">
          <qz-icon [icon]="icons.apple" />
        </button>
      }
    } @else {
      <qz-social-frame
        (failed)="messages.Error($event)"
        (succeeded)="logIn($event.provider, { token: $event.token, accessToken: $event.token })"
      />
    }
  `,
  styleUrl: './login-choice.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProviderLoginComponent {
  readonly isPhone = input(false);
  /**
   * Not enough alone: the phone must offer the Apple login too. It has no effect in the social
   * frame.
   */
  readonly allowAppleLogin = input(false);
  /**
   * When it is left out, LoginService uses the id of the page's own entity.
   */
  readonly merchantId = input<Identifier>();
  readonly loggedIn = output<CustomerModel>();

  private readonly analytics = inject(AnalyticsManager);
  private readonly login = inject(LoginService);
  private readonly shell = inject(AppShellService);
  protected readonly messages = inject(MessageService);
  /**
   * Read once, when the component is made; a login that the phone gains later does not appear.
   */
  protected readonly offers = phoneLogins();
  protected readonly icons = { google: faGoogle, facebook: faFacebookF, apple: faApple };

  /**
   * Sends the proof as access_token without a token, which makes LoginService choose the request
   * for phones. An absent or empty accessToken gives way to the serverAuthCode: with only
   * serverAuthCode 'code', 'code' is sent.
   */
  protected logInToGoogle(): void {
    this.shell.socialLoginWith(
      'google',
      ({ accessToken, serverAuthCode }: { readonly accessToken?: string; readonly serverAuthCode?: string }) =>
        this.logIn('google', { access_token: accessToken || serverAuthCode }),
      (reason) => this.messages.Error(format("We couldn't connect with Google, because: {0}", errorText(reason))),
    );
  }

  /** A closed Facebook window needs no message: the customer has closed it. */
  protected logInToFacebook(): void {
    // No callback for failures is passed here, unlike for the other two.
    this.shell.socialLoginWith('facebook', ({ authResponse }: { readonly authResponse?: Credentials }) => {
      // Without an authResponse there is nothing to sign in with, so nothing happens.
      if (authResponse) void this.logIn('facebook', authResponse);
    });
  }

  /**
   * The answer goes on whole, since the Apple request takes all the credentials and not a single
   * token.
   */
  protected signInWithApple(): void {
    this.shell.socialLoginWith(
      'apple',
      (answer: Credentials) => this.logIn('apple', answer),
      () => this.messages.Error('Apple login has encountered an issue. Try to login again.'),
    );
  }

  /**
   * The keys of the credentials matter. The frame fills both token and accessToken with the same
   * value, because the Google request looks for the first and the Facebook request for the second.
   */
  protected async logIn(provider: Provider, credentials: Credentials): Promise<void> {
    // loginWith rejects only after it has dealt with the failure, so the rejection becomes
    // undefined here and no second message appears.
    const customer = await this.login
      .loginWith(provider, credentials, this.merchantId(), settings.appBundleId)
      .catch(() => undefined);
    // Covers a failed login as well as one that ended without a customer; neither is tracked as a
    // login or emitted.
    if (!customer) return;
    this.analytics.trackEvent({ category: 'Customer', action: 'Login', label: LABELS[provider] });
    this.loggedIn.emit(customer);
  }
}
