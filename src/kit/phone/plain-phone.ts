const PHONE = /^1?[-. ]?\d{3}[-. ]?\d{3}[-. ]?\d{4}$/;

/** Phones and browsers write "+1 (914) 555-0114", of which the server reads neither the plus sign nor the brackets. */
export const plainPhone = (text: string): string => text.trim().replace(/[()+]/g, '');

/** Whether it is a whole number of the United States. */
export const isPhone = (text: string): boolean => PHONE.test(plainPhone(text));
