/*
 * Lets a shopper create an account and signs him in with it through LoginFlow. Events from the
 * fields bubble up to look(), which reads the form and sets isFilled; together with the captcha
 * token, where one is asked for, this decides whether the step is ready. submitSignUp reads the
 * fields by name and passes them to the customer manager inside the flow, which allows one sign-in
 * at a time.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  afterNextRender,
  computed,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { CaptchaElementComponent, needsSignupCaptcha } from '../../../kit/outside/captcha-element.component';
import { LoginFlow } from '../login-flow';
import { type FieldReader, LoginStepComponent } from '../step/login-step.component';

/**
 * submitSignUp takes these apart by position, so their order matters as well as their names.
 */
const FIELDS = ['name', 'email', 'password', 'password_confirmation'];

/** Makes a shopper's account. */
@Component({
  selector: 'qz-login-email-signup',
  imports: [CaptchaElementComponent, LoginStepComponent],
  template: `
    <qz-login-step
      label="Create Account"
      [isReady]="readyToSubmit()"
      [send]="submitSignUp"
      (input)="look()"
      (change)="look()"
      (focusout)="look()"
    >
      <label>Full Name *<input type="text" name="name" autocomplete="name" required /></label>
      <label>Email *<input type="email" name="email" autocomplete="username" required [value]="email()" /></label>
      <label>Password *<input type="password" name="password" autocomplete="new-password" required /></label>
      <label>
        Confirm Password *
        <input type="password" name="password_confirmation" autocomplete="new-password" required />
      </label>
      @if (shouldRenderSignupVerification) {
        <qz-captcha-element category="signup-verification" [(captchaToken)]="captchaToken" />
      }
    </qz-login-step>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmailSignupComponent {
  readonly email = input('');

  private readonly flow = inject(LoginFlow);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly captcha = viewChild(CaptchaElementComponent);

  protected readonly shouldRenderSignupVerification = needsSignupCaptcha();
  protected readonly captchaToken = signal('');
  private readonly isFilled = signal(false);
  /**
   * Without a captcha the fields alone decide. With one, four filled fields and an empty token
   * still give false.
   */
  protected readonly readyToSubmit = computed(
    () => this.isFilled() && (!this.shouldRenderSignupVerification || this.captchaToken() !== ''),
  );

  constructor() {
    // The form is in the DOM only after the first rendering, and the address may be filled in by
    // then.
    afterNextRender(() => this.look());
  }

  protected look(): void {
    const fields = new FormData(this.host.querySelector('form')!);
    this.isFilled.set(FIELDS.every((name) => fields.get(name) !== ''));
  }

  protected readonly submitSignUp = async (field: FieldReader): Promise<void> => {
    const [name, email, password, confirmation] = FIELDS.map((key) => field(key)) as [string, string, string, string];
    try {
      await this.flow.signIn(email.trim(), (customers, entityId) =>
        customers.signUp(email.trim(), name, password, confirmation, entityId, this.captchaToken()),
      );
    } catch (failure) {
      // Its token is spent.
      this.captcha()?.resetCaptcha();
      // Passed on after the reset, so that the step that called this learns of the failure too.
      throw failure;
    }
  };
}
