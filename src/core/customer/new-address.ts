import { jsonText } from '../../shared/plain-data';
import type { AddressRecord } from '../models/address';
import { CustomerModel, type CustomerSource, alike } from '../models/customer';
import type { AddressBook } from '../rest/answers/account-answers';
import { isRefusal } from '../rest/request-outcome';

const FIELDS = ['street_address', 'apt', 'city', 'zipcode', 'title', 'recipient_name'] as const;

/** Adds to one of the customer's lists. Another try after a lost answer gives what was saved then, not a second one. */
export class NewAddress {
  /** The address that was to be saved when the line broke. */
  private unanswered?: string;

  constructor(
    private readonly list: 'addresses' | 'billingAddresses',
    private readonly customerBefore: () => CustomerModel,
    private readonly loadCustomer: () => PromiseLike<CustomerSource>,
  ) {}

  async add(address: AddressRecord, request: () => PromiseLike<AddressBook>): Promise<AddressBook> {
    const attempt = jsonText(address);
    const saved = this.unanswered === attempt ? await this.find(address) : undefined;
    this.unanswered = undefined;
    if (saved) return saved;
    try {
      return await request();
    } catch (failure) {
      if (!isRefusal(failure)) this.unanswered = attempt;
      throw failure;
    }
  }

  private async find(wanted: AddressRecord): Promise<AddressBook | undefined> {
    const known = this.customerBefore()[this.list];
    const addresses = new CustomerModel(await this.loadCustomer())[this.list];
    const new_address = addresses.find(
      (address) =>
        !known.some(({ id }) => alike(id, address.id)) && FIELDS.every((field) => alike(address[field], wanted[field])),
    );
    return new_address && { addresses, new_address };
  }
}
