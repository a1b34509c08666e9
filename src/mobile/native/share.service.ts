/*
 * Holds one text and passes it to whichever way of sharing the phone's bridge offers, and supplies
 * the words and the code for a referral. The text has to be set with setCustomerMessage before
 * social, sendSms or email is called, as all three send what is stored at that moment. Title,
 * message and code are read anew on each call from the present store and customer.
 */
import { Injectable, inject } from '@angular/core';
import { CustomerManager } from '../../core/customer/customer-manager';
import type { CustomerModel } from '../../core/models/customer';
import type { ReferralCoupon } from '../../core/rest/answers';
import { Logger } from '../../shared/logger';
import { nativeBridge } from '../../shared/native-bridge';
import { MerchantsService } from '../shell/merchants.service';

/** Passes a message on through the phone: its own sheet, a text message or an e-mail. In a browser nothing happens. */
@Injectable({ providedIn: 'root' })
export class ShareService {
  private readonly customers = inject(CustomerManager);
  private readonly merchants = inject(MerchantsService);
  private message = '';

  isPluginAvaliable(): boolean {
    // Tells only of the phone's own sheet. Text message and e-mail are separate functions of the
    // bridge and may be there without it.
    return nativeBridge()?.share !== undefined;
  }

  setCustomerMessage(text: string): void {
    this.message = text;
  }

  getCustomerMessage(): string {
    return this.message;
  }

  social(): void {
    nativeBridge()?.share?.(this.message);
  }

  sendSms(): void {
    // Both callbacks only write to the log, so the caller does not learn whether the message was
    // sent.
    nativeBridge()?.shareBySms?.(
      this.message,
      (answer) => Logger.log('Sms app was selected: ', answer),
      (answer) => Logger.log('The user has canceled the operation: ', answer),
    );
  }

  email(): void {
    const { name = '' } = this.merchants.merchantData();
    nativeBridge()?.shareByEmail?.(this.message, `${name} new mobile app!`);
  }

  getCustomer(): CustomerModel | undefined {
    const customer = this.customers.getCustomer();
    // The manager also returns a customer who is not logged in. Here he counts as none.
    return customer.isLoggedIn ? customer : undefined;
  }

  /** What friends enter, so that both are rewarded. */
  getCode(): string {
    const coupon = this.getCustomer()?.referralProgram as ReferralCoupon | null | undefined;
    // A guest, a missing coupon and an empty name all give '?'.
    return coupon?.coupon_name || '?';
  }

  getTitle(): string | undefined {
    // A null from the server becomes undefined, so callers have one kind of absence to handle.
    return this.merchants.merchantData().referral_program?.title ?? undefined;
  }

  getMessage(): string | undefined {
    return this.merchants.merchantData().referral_program?.message ?? undefined;
  }
}
