import { Address } from '../../../core/models/address';
import type { CorporateRecipient } from '../../../core/rest/answers';
import { CorporateOrderRecipient } from '../order/corporate-order';
import { fieldsOf, isBlank, isSame, isSaved } from '../recipients/recipient-fields';

/** The list as the server has it, which other windows change too. What was typed here and is not saved yet stays. */
export function newestRecipients(
  listed: readonly CorporateOrderRecipient[],
  stored: readonly CorporateRecipient[],
): readonly CorporateRecipient[] {
  const others = new Map(stored.map((recipient) => [recipient.id, recipient]));
  const kept = listed.flatMap((recipient) => {
    const known = others.get(recipient.id);
    others.delete(recipient.id);
    if (!isSaved(recipient)) return [recipient];
    return known ? [new CorporateOrderRecipient({ ...known, key: recipient.key })] : [];
  });
  return [...kept, ...others.values()];
}

export interface RecipientFault {
  /** In the list of recipients. */
  readonly place: number;
  readonly name: string;
  readonly words: string;
}

const NEEDED = { street_address: 'street address', city: 'city', state: 'state', zipcode: 'zip code' } as const;

function missingIn(recipient: CorporateRecipient): string {
  const { name, address } = fieldsOf(recipient);
  const parts = Object.entries(NEEDED).filter(([part]) => {
    const text = address[part as keyof typeof NEEDED];
    return part === 'street_address' ? !Address.hasStreet(text) : !text.trim();
  });
  return [...(name.trim() ? [] : ['name']), ...parts.map(([, words]) => words)].join(', ');
}

/** Why the store could not bring everybody the gift: something is missing, or the server does not have what was typed. */
export function recipientFaults(
  recipients: readonly CorporateOrderRecipient[],
  stored: readonly CorporateRecipient[],
): readonly RecipientFault[] {
  const known = new Map(stored.map((recipient) => [recipient.id, recipient]));
  return recipients.flatMap((recipient, place) => {
    const fields = fieldsOf(recipient);
    const kept = recipient.id ? known.get(recipient.id) : undefined;
    if (!kept && isBlank(fields)) return [];
    const missing = missingIn(recipient);
    const isKept = kept && isSame(fieldsOf(kept), fields);
    if (isKept && !missing) return [];
    const words = isKept ? `Missing: ${missing}` : 'Not saved yet';
    return [{ place, name: fields.name.trim() || `Recipient ${place + 1}`, words }];
  });
}
