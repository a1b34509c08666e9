/*
 * Turns a recipient into a fixed set of texts, so that forms, saving and comparisons treat a
 * missing value and an empty one alike. `fieldsOf` builds that set, and the checks for blank or
 * equal recipients work on it, while `withText` changes the recipient itself.
 */
import type { CorporateRecipient } from '../../../core/rest/answers';

const ADDRESS = ['street_address', 'city', 'state', 'zipcode', 'apt'] as const;
const OTHERS = ['name', 'email', 'phone_number', 'gift_note'] as const;

type AddressField = (typeof ADDRESS)[number];
type TextField = (typeof OTHERS)[number];
export type RecipientField = AddressField | TextField;

/** What the form holds and the server takes: all of it text. */
export type RecipientFields = Readonly<Record<TextField, string>> & {
  readonly address: Readonly<Record<AddressField, string>>;
};

/**
 * Null and undefined become '', and keys outside `names` are dropped.
 */
const texts = <Name extends string>(names: readonly Name[], record: Readonly<Partial<Record<Name, string>>>) =>
  Object.fromEntries(names.map((name) => [name, record[name] ?? ''])) as Record<Name, string>;

/**
 * Leaves out `id`, `key` and `stored`, so a recipient built from the result counts as a new one.
 */
export const fieldsOf = (recipient: CorporateRecipient): RecipientFields => ({
  ...texts(OTHERS, recipient),
  address: texts(ADDRESS, recipient.address ?? {}),
});

const isAddressField = (field: RecipientField): field is AddressField => (ADDRESS as readonly string[]).includes(field);

export const textOf = (fields: RecipientFields, field: RecipientField): string =>
  isAddressField(field) ? fields.address[field] : fields[field];

/**
 * The copy still carries `key` and `stored`, by which the order's list knows him again after each
 * letter.
 */
export const withText = (recipient: CorporateRecipient, field: RecipientField, text: string): CorporateRecipient =>
  isAddressField(field)
    ? { ...recipient, address: { ...recipient.address, [field]: text } }
    : { ...recipient, [field]: text };

/**
 * Comparing relies on the order here, which `fieldsOf` keeps the same for every recipient.
 */
const allTexts = ({ address, ...others }: RecipientFields): string[] =>
  [...Object.values(others), ...Object.values(address)].map((text) => text.trim());

/**
 * Spaces alone count as blank, but a gift note by itself does not.
 */
export const isBlank = (fields: RecipientFields): boolean => allTexts(fields).every((text) => text === '');

/** Servers trim what they store. */
export const isSame = (first: RecipientFields, second: RecipientFields): boolean =>
  JSON.stringify(allTexts(first)) === JSON.stringify(allTexts(second));

/** Whether the server has him as he stands here. */
export const isSaved = (recipient: CorporateRecipient & { readonly stored?: CorporateRecipient }): boolean =>
  recipient.stored !== undefined && isSame(fieldsOf(recipient), fieldsOf(recipient.stored));
