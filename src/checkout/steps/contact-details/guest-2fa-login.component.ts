/*
 * Signs a known guest in with a one-time code, inside a dialog that receives his phone number or
 * email address as its data. `submitRequestToken` has the code sent and moves `step` from 'init'
 * to 'send_token'; `submitSignIn` then verifies what was typed through `LoginFlow` and moves on to
 * 'success'. Each handler sets `step` only after its awaited call has resolved, so a failure
 * leaves the dialog where it was and rejects the handler's promise.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, ElementRef, inject, signal } from '@angular/core';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { type FieldReader, LoginFlow, LoginStepComponent, SendAgainComponent } from '../../../account';
import { GuestCheckoutService } from '../../../core/cart/order/guest-checkout.service';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import { IconComponent } from '../../../core/display/icon.component';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { SpinnerComponent } from '../../../kit/display/spinner.component';

export interface GuestIdentity {
  readonly identifierType: 'phone_number' | 'email_address';
  readonly identifier: string;
}

/** The last ten digits, as they are written in the United States. */
const shownPhone = (text: string): string =>
  /(.{3})(.{3})(.{4})$/
    .exec(text)
    ?.slice(1)
    .join(' ')
    .replace(/^(\S+) (\S+) /, '($1) $2-') ?? '';

/** A guest whom the store knows signs in with a code, so that nobody else buys in his name. */
@Component({
  selector: 'qz-guest-2fa-login',
  imports: [IconComponent, LoginStepComponent, SendAgainComponent, SpinnerComponent],
  templateUrl: './guest-2fa-login.component.html',
  styleUrl: './guest-2fa-login.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class Guest2faLoginComponent {
  protected readonly dialog = inject<DialogRef<void>>(DialogRef);
  private readonly data = inject<GuestIdentity>(DIALOG_DATA);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly vornNet = inject(VornNetService);
  private readonly flow = inject(LoginFlow);
  private readonly guests = inject(GuestCheckoutService);
  private readonly entityId = inject(ConfigManagerService).actualEntity?.id;

  protected readonly cross = faXmark;
  protected readonly step = signal<'init' | 'send_token' | 'success'>('init');
  protected readonly isPhone = this.data.identifierType === 'phone_number';
  /**
   * Counts characters from the end, so a country code in front drops out: 15551234567 becomes "555
   * 123 4567" and then "(555) 123-4567". A phone number of fewer than ten characters is shown as
   * an empty string.
   */
  protected readonly shownIdentifier = this.isPhone ? shownPhone(this.data.identifier) : this.data.identifier;

  protected readonly submitRequestToken = async (): Promise<void> => {
    const { identifier, identifierType } = this.data;
    await this.vornNet.Customer.oneTimePasswordInitiate(identifier, identifierType, this.entityId);
    this.step.set('send_token');
  };

  /** Goes on when the dialog is closed meanwhile: the server has signed him in all the same. */
  protected readonly submitSignIn = async (field: FieldReader): Promise<void> => {
    const { identifier, identifierType } = this.data;
    const code = field('verification_code').trim();
    try {
      // `signIn` calls back with the customers API and an entity id of its own, which is used here
      // instead of the `entityId` field.
      await this.flow.signIn(identifier, (customers, entityId) =>
        customers.oneTimePasswordVerify(identifier, identifierType, code, entityId),
      );
    } catch (failure) {
      // A refused code is cleared from the first input of the dialog, so that the next one is
      // typed into an empty field. The failure is thrown again because otherwise the lines below
      // would report a success.
      const entry = this.host.querySelector('input');
      if (entry) entry.value = '';
      throw failure;
    }
    this.step.set('success');
    // Reached only once the code was accepted; until then guest checkout stays as it was.
    this.guests.disableGuestCheckout();
  };
}
