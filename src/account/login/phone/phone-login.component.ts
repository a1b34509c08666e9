import { ChangeDetectionStrategy, Component, type OnInit, inject, input, signal } from '@angular/core';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { LoginFlow } from '../login-flow';
import { type FieldReader, LoginStepComponent } from '../step/login-step.component';
import { SendAgainComponent } from '../step/send-again.component';

type Step = 'availabilty_check' | 'request_token' | 'sign_in' | 'sign_up';

/** Signing in or up with a phone number and the code that it gets by text message. */
@Component({
  selector: 'qz-login-phone-login',
  imports: [LoginStepComponent, SendAgainComponent],
  templateUrl: './phone-login.component.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PhoneLoginComponent implements OnInit {
  /** Begins with the details of a new account. */
  readonly skipAvailabilityCheck = input(false);
  readonly email = input('');

  private readonly vornNet = inject(VornNetService);
  private readonly flow = inject(LoginFlow);

  protected readonly step = signal<Step>('availabilty_check');
  /** The number that the server was asked about, just as it was typed. */
  protected readonly phoneInput = signal('');
  private details = { email: '', name: '' };
  /** One of which the server knows no account. */
  private newNumber?: string;

  ngOnInit(): void {
    if (this.skipAvailabilityCheck()) this.step.set('request_token');
  }

  protected readonly submitAvailibilityCheck = async (field: FieldReader): Promise<void> => {
    if (!(await this.welcomeBack(field('phone')))) this.step.set('request_token');
  };

  protected readonly submitRequestToken = async (field: FieldReader): Promise<void> => {
    const [phone, email, name] = [field('phone'), field('email').trim(), field('name')];
    // Whoever corrects his number here may have an account after all.
    if (phone !== this.newNumber && (await this.welcomeBack(phone))) return;
    await this.vornNet.Customer.requestToken(email, name, phone);
    this.phoneInput.set(phone);
    this.details = { email, name };
    this.step.set('sign_up');
  };

  /** Says whether the number has an account. Then its owner only needs a code. */
  private async welcomeBack(phone: string): Promise<boolean> {
    const { sign_up_availability: isNew } = await this.vornNet.Customer.signUpAvailability(undefined, phone);
    this.phoneInput.set(phone);
    if (isNew) {
      this.newNumber = phone;
      return false;
    }
    // Nobody is told of a code that was never sent.
    await this.vornNet.Customer.requestToken(null, null, phone);
    this.step.set('sign_in');
    return true;
  }

  protected readonly submitSignIn = (field: FieldReader): Promise<void> =>
    this.flow.signIn(this.phoneInput(), (customers, entityId) =>
      customers.tokenLogIn(this.phoneInput(), codeIn(field), entityId),
    );

  protected readonly submitSignUp = (field: FieldReader): Promise<void> => {
    const { email, name } = this.details;
    return this.flow.signIn(this.phoneInput(), (customers, entityId) =>
      customers.tokenSignUp(email, name, this.phoneInput(), codeIn(field), entityId),
    );
  };

  protected readonly sendAgain = async (): Promise<void> => {
    const { email, name } = this.step() === 'sign_up' ? this.details : { email: null, name: null };
    await this.vornNet.Customer.requestToken(email, name, this.phoneInput());
  };
}

/** Copied codes have blanks around and in them. */
const codeIn = (field: FieldReader): string => field('code').replace(/\s/g, '');
