/*
 * Offers a shopper the ways to sign in, and hands his choice on. Phone, email and guest are only
 * reported to the parent through outputs, while social logins are carried out here through
 * `LoginFlow`. In the app the phone's own logins take the place of the social frame, whose events
 * run from `started` to either `failed` or `succeeded`. What they have to say goes into the flow's
 * `progress` and `error`, as this component shows no messages itself.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { faCommentSms } from '@fortawesome/free-solid-svg-icons/faCommentSms';
import { faEnvelope } from '@fortawesome/free-solid-svg-icons/faEnvelope';
import { faUser } from '@fortawesome/free-solid-svg-icons/faUser';
import { AppShellService } from '../../../core/customer/app-shell.service';
import { IconComponent } from '../../../core/display/icon.component';
import { SocialFrameComponent } from '../../social/social-frame.component';
import type { SocialProvider } from '../../social/social-messages';
import { LoginFlow } from '../login-flow';
import { NativeSocialLoginComponent } from './native-social-login.component';

/** All the ways in for shoppers. */
@Component({
  selector: 'qz-login-options',
  imports: [IconComponent, NativeSocialLoginComponent, SocialFrameComponent],
  template: `
    @if (isNativeApp) {
      <qz-login-native-social-login />
    } @else {
      <qz-social-frame (started)="tellStart($event)" (failed)="tellError($event)" (succeeded)="signIn($event)" />
    }
    <button type="button" class="qz-button-outline" (click)="continueWithPhone.emit()">
      <qz-icon [icon]="phoneIcon" /> Continue with Phone
    </button>
    <button type="button" class="qz-button-outline" (click)="continueWithEmail.emit()">
      <qz-icon [icon]="emailIcon" /> Continue with Email
    </button>
    @if (offersGuestCheckout()) {
      <span class="qz-or">- or -</span>
      <button type="button" class="qz-button-outline" (click)="continueAsGuest.emit()">
        <qz-icon [icon]="guestIcon" /> Continue as Guest
      </button>
    }
  `,
  styleUrl: './login-options.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoginOptionsComponent {
  /**
   * Off unless the parent allows it, so the guest button never appears by default.
   */
  readonly offersGuestCheckout = input(false);
  readonly continueWithPhone = output();
  readonly continueWithEmail = output();
  readonly continueAsGuest = output();

  private readonly flow = inject(LoginFlow);
  protected readonly isNativeApp = inject(AppShellService).isNativeApp();
  protected readonly phoneIcon = faCommentSms;
  protected readonly emailIcon = faEnvelope;
  protected readonly guestIcon = faUser;

  protected tellStart(provider: SocialProvider): void {
    // Cleared first, so that the words of an earlier failure don't stand beside the new progress.
    this.flow.error.set('');
    this.flow.progress.set(`Starting login with ${provider}`);
  }

  protected tellError(words: string): void {
    // A login that failed is no longer under way, so its progress has to go before the reason is
    // set.
    this.flow.progress.set('');
    this.flow.error.set(words);
  }

  protected signIn({ provider, token }: { readonly provider: SocialProvider; readonly token: string }): void {
    // Names the method of `customers` that is called below. Whatever isn't "google" is taken for
    // Facebook, so a further provider needs a case of its own here.
    const kind = provider === 'google' ? 'googleSignIn' : 'facebookSignIn';
    // The flow itself says what went wrong: there is no form here that could.
    this.flow
      .signIn(token, (customers, entityId) => customers[kind](token, entityId), `Logging in via ${provider}`)
      .catch(() => undefined);
  }
}
