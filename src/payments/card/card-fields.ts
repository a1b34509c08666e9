/** The fields of the card itself. They are typed into frames of a processor, and in the phone app into our own. */
export const CARD_FIELDS = [
  {
    key: 'number',
    id: 'card-number',
    label: 'Card number',
    hint: '1234 1234 1234 1234',
    autocomplete: 'cc-number',
    /** By this name a processor finds its place. */
    encrypted: 'encryptedCardNumber',
  },
  {
    key: 'expirationDate',
    id: 'expiration-date',
    label: 'Exp. date (MM / YY)',
    hint: 'MM / YY',
    autocomplete: 'cc-exp',
    encrypted: 'encryptedExpiryDate',
  },
  {
    key: 'cvv',
    id: 'cvv',
    label: 'Security code',
    hint: '111',
    autocomplete: 'cc-csc',
    encrypted: 'encryptedSecurityCode',
  },
] as const;

export type CardField = (typeof CARD_FIELDS)[number]['key'];

/** Something for each of them. */
export const forEachField = <V>(
  make: (field: (typeof CARD_FIELDS)[number], index: number) => V,
): Record<CardField, V> =>
  Object.fromEntries(CARD_FIELDS.map((field, index) => [field.key, make(field, index)])) as Record<CardField, V>;
