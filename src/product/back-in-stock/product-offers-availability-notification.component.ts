import { ChangeDetectionStrategy, Component, inject, input, linkedSignal, signal } from '@angular/core';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import type { AddressRecord } from '../../core/models/address';
import type { Identifier, OptionParams } from '../../core/models/product';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { recordFrom } from '../../kit/state/record-input';
import { jsonText } from '../../shared/plain-data';

/** A store by its own record, or as one of the stores that sell a product. */
export interface NotifyingStore {
  readonly id?: Identifier;
  readonly merchant_id?: Identifier;
}

type Channel = 'sms' | 'email';

/** Numbers without a country are national ones. Some people write the 1 that one dials before them. */
function normalizeNumber(number: string): string {
  if (number.startsWith('+')) return number;
  return /^1\d{10}$/.test(number.replace(/\D/g, '')) ? `+${number}` : `+1${number}`;
}

/** What stands in a field, unless it is something else than the field is for. */
const validText = (field: EventTarget | null): string => {
  const { validity, value } = field as HTMLInputElement;
  return validity.valid ? value.trim() : '';
};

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
  /** A shopper who waits for one size may want word of another one, too. */
  readonly createdNotification = linkedSignal({
    source: () => jsonText([this.productId(), this.query()]),
    computation: () => false,
  });

  private readonly vornNet = inject(VornNetService);
  private readonly elementActions = inject(ElementActionsService);
  private readonly address = recordFrom(this.addressObj);
  private readonly query = recordFrom(this.productQuery);
  private readonly store = recordFrom(this.merchant);
  private readonly email = signal('');
  private readonly phone = signal('');

  emailAddressChanged({ target }: Event): void {
    this.email.set(validText(target));
  }

  phoneNumberChanged({ target }: Event): void {
    this.phone.set(validText(target));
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
