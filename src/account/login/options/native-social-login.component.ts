/*
 * Signs in with the logins that the phone's app provides. Each button asks `AppShellService` for
 * one provider's login and gets the answer in a callback, which passes the credential on to
 * `onLoginCompleted`. There all providers meet: `LoginFlow` signs in with the method that fits the
 * credential, and the app's spinner turns meanwhile.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { faApple } from '@fortawesome/free-brands-svg-icons/faApple';
import { faFacebookF } from '@fortawesome/free-brands-svg-icons/faFacebookF';
import { faGoogle } from '@fortawesome/free-brands-svg-icons/faGoogle';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import { AppShellService } from '../../../core/customer/app-shell.service';
import { IconComponent } from '../../../core/display/icon.component';
import { phoneLogins } from '../../social/phone-logins';
import { LoginFlow } from '../login-flow';

/**
 * Methods that take the same three arguments: credential, entity id and bundle id. This lets one
 * call serve them all, but their credentials differ in type, hence the cast to `never` there.
 */
type SignInKind = 'facebookSignIn' | 'googleNonJwtSignIn' | 'appleSignIn';

/** The logins that the phone itself has. */
@Component({
  selector: 'qz-login-native-social-login',
  imports: [IconComponent],
  template: `
    @if (offers.facebook) {
      <button type="button" class="qz-button-outline" (click)="loginWithFacebook()">
        <qz-icon [icon]="facebook" /> Sign in with Facebook
      </button>
    }
    @if (offers.google) {
      <button type="button" class="qz-button-outline" (click)="loginWithGoogle()">
        <qz-icon [icon]="google" /> Sign in with Google
      </button>
    }
    @if (offers.apple && reflectAppleLogin) {
      <button type="button" class="qz-button-outline" (click)="loginWithApple()">
        <qz-icon [icon]="apple" /> Sign in with Apple
      </button>
    }
  `,
  styleUrl: './login-options.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NativeSocialLoginComponent {
  private readonly shell = inject(AppShellService);
  private readonly config = inject(ConfigManagerService);
  private readonly flow = inject(LoginFlow);

  protected readonly offers = phoneLogins();
  /**
   * Needed besides `offers.apple`: an Android app whose bridge has an Apple login still shows no
   * button for it.
   */
  protected readonly reflectAppleLogin = Boolean(this.shell.isAppPlatform('iOS'));
  protected readonly facebook = faFacebookF;
  protected readonly google = faGoogle;
  protected readonly apple = faApple;

  protected loginWithFacebook(): void {
    this.shell.socialLoginWith('facebook', ({ authResponse }: { authResponse?: { accessToken: string } | null }) => {
      // A closed window is answered, too, without a token.
      if (authResponse) this.onLoginCompleted(authResponse.accessToken, 'facebookSignIn');
    });
  }

  protected loginWithGoogle(): void {
    // An empty access token falls back to the server code, too. An answer of `{ serverAuthCode:
    // 'code' }` signs in with "code".
    this.shell.socialLoginWith('google', (answer: { accessToken?: string; serverAuthCode?: string }) =>
      this.onLoginCompleted(answer.accessToken || answer.serverAuthCode, 'googleNonJwtSignIn'),
    );
  }

  protected loginWithApple(): void {
    // Apple's answer is passed on whole, not reduced to a token as with the others.
    this.shell.socialLoginWith('apple', (answer: object) => this.onLoginCompleted(answer, 'appleSignIn'));
  }

  private onLoginCompleted(credential: unknown, kind: SignInKind): void {
    // Starts only once the phone has answered, so a login that is closed without an answer leaves
    // no spinner behind. It ends after success and failure alike.
    this.shell.setAppSpinnerState(true);
    this.flow
      .signIn(
        credential as object,
        (customers, entityId) => customers[kind](credential as never, entityId, this.config.appBundleId),
        'Logging in...',
      )
      // The flow has said what went wrong.
      .catch(() => undefined)
      .finally(() => this.shell.setAppSpinnerState(false));
  }
}
