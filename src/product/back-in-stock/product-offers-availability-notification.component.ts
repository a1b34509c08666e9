import { ChangeDetectionStrategy, Component, inject, input, signal } from '@angular/core';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import type { AddressRecord } from '../../core/models/address';
import type { Identifier, OptionParams } from '../../core/models/product';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { recordFrom } from '../../kit/state/record-input';

/** A store by its own record, or as one of the stores that sell a product. */
export interface NotifyingStore {
  readonly id?: Identifier;
  readonly merchant_id?: Identifier;
}

type Channel = 'sms' | 'email';

const normalizeNumber = (number: string): string => (number.startsWith('+') ? number : `+1${number}`);

/** The checking of phone numbers is large, and few shoppers ask for it. */
async function isPhoneNumber(number: string): Promise<boolean> {
  const { isValidPhoneNumber } = await import('libphonenumber-js/min');
  return isValidPhoneNumber(number);
}

/** Takes the address of a shopper who wants to hear when a product is in stock again. */
@Component({
  selector: 'qz-product-offers-availability-notification',
  templateUrl: './product-offers-availability-notification.component.html',
  styleUrl: './product-offers-availability-notification.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductOffersAvailabilityNotificationComponent {
  /** Where the customer wants the product. */
  readonly addressObj = input<AddressRecord | string | null>();
  readonly productId = input<Identifier>();
  /** The parameters of the wanted option. */
  readonly productQuery = input<readonly OptionParams[] | string | null>();
  readonly merchant = input<NotifyingStore | string | null>();

  readonly loading = signal(false);
  readonly createdNotification = signal(false);

  private readonly vornNet = inject(VornNetService);
  private readonly elementActions = inject(ElementActionsService);
  private readonly address = recordFrom(this.addressObj);
  private readonly query = recordFrom(this.productQuery);
  private readonly store = recordFrom(this.merchant);
  private readonly email = signal('');
  private readonly phone = signal('');

  emailAddressChanged({ target }: Event): void {
    const { validity, value } = target as HTMLInputElement;
    if (validity.valid) this.email.set(value.trim());
  }

  phoneNumberChanged({ target }: Event): void {
    const { validity, value } = target as HTMLInputElement;
    if (validity.valid) this.phone.set(value.trim());
  }

  canAddNotification(): boolean {
    return Boolean(this.address() && (this.phone() || this.email())) && !this.loading();
  }

  async createAvailabilityNotification(): Promise<void> {
    if (!this.canAddNotification()) return;
    this.loading.set(true);
    try {
      const contacts = await this.contacts();
      if (!contacts.length) this.showError('Please enter a valid phone nubmer');
      else if (await this.subscribe(contacts)) this.createdNotification.set(true);
      else this.showError('Oops something went wrong');
    } catch {
      this.showError('Oops something went wrong');
    } finally {
      this.loading.set(false);
    }
  }

  /** A wrong phone number does no harm as long as there is an e-mail address. */
  private async contacts(): Promise<[Channel, string][]> {
    const number = normalizeNumber(this.phone());
    const contacts: [Channel, string][] = [];
    if (this.phone() && (await isPhoneNumber(number))) contacts.push(['sms', number]);
    if (this.email()) contacts.push(['email', this.email()]);
    return contacts;
  }

  /** One message that gets through is enough. */
  private async subscribe(contacts: readonly [Channel, string][]): Promise<boolean> {
    const { id, merchant_id } = this.store() ?? {};
    const requests = contacts.map(([channel, contact]) =>
      this.vornNet.createAvailabilityNotification(
        this.productId()!,
        this.query(),
        (id ?? merchant_id)!,
        this.address(),
        contact,
        channel,
      ),
    );
    const answers = await Promise.allSettled(requests);
    return answers.some(({ status }) => status === 'fulfilled');
  }

  private showError(message: string): void {
    this.elementActions.showMessage('Error', message);
  }
}
