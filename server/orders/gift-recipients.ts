import { nextNumber } from '../per-visit';
import type { ApiCall } from '../rest/api';
import { recordOf, textOf, type RequestData } from '../rest/request-data';

const ADDRESS_PARTS = ['street_address', 'city', 'state', 'zipcode', 'apt'] as const;

export type GiftAddress = Readonly<Record<(typeof ADDRESS_PARTS)[number], string>>;

export interface GiftRecipient {
  readonly id: string;
  readonly name: string;
  readonly email: string;
  readonly phone_number: string;
  readonly gift_note: string;
  readonly address: GiftAddress;
}

const ONE_LINE =
  /^(?<street>[^,]+?),?\s*(?:(?:apt\.?|unit|suite|ste\.?|#)\s*(?<apt>\d[\w-]*|[a-z]\b))?\s*,\s*(?<city>[^,]+),\s*(?<state>[a-z]{2})[,\s]+(?<zipcode>\d{5}(?:-\d{4})?)(?:,\s*usa?)?$/i;

/** Files give an address as one text. What can't be taken apart stays whole, and its buyer has to complete it. */
const addressFromText = (text: string): GiftAddress => {
  const line = text.trim().replace(/\s*\n\s*/g, ', ');
  const { street = line, apt = '', city = '', state = '', zipcode = '' } = ONE_LINE.exec(line)?.groups ?? {};
  return { street_address: street, city, state: state.toUpperCase(), zipcode, apt };
};

const addressFrom = (value: unknown): GiftAddress => {
  if (typeof value === 'string') return addressFromText(value);
  const fields = recordOf(value);
  return Object.fromEntries(ADDRESS_PARTS.map((part) => [part, textOf(fields[part]).trim()])) as GiftAddress;
};

/** A recipient is kept from his first field on: only an order that is placed needs all of them. */
export const recipientFrom = (id: string, fields: RequestData): GiftRecipient => ({
  id,
  name: textOf(fields['name']).trim(),
  email: textOf(fields['email']),
  phone_number: textOf(fields['phone_number']),
  gift_note: textOf(fields['gift_note']),
  address: addressFrom(fields['address']),
});

export const newRecipient = (call: ApiCall, fields: unknown): GiftRecipient =>
  recipientFrom(nextNumber(call.session), recordOf(fields));

/** Whether a parcel reaches him. */
export const isComplete = ({ name, address }: GiftRecipient): boolean =>
  [name, address.street_address, address.city, address.state, address.zipcode].every((text) => text !== '');
