const capital = (text: string) => text.charAt(0).toUpperCase() + text.slice(1);

/** Turns keys into labels. A text of one character stays as it is. */
export const StringUtil = {
  /** `ready_for_pickup` as "Ready for pickup". */
  toTitleCase: (text = ''): string => (text.length < 2 ? text : capital(text.split('_').join(' '))),

  /** `DELIVERY` as "Delivery". */
  titlize: (text = ''): string => (text.length < 2 ? text : capital(text.toLowerCase())),

  /** `fulfillmentPolicy` as "Fulfillment Policy". */
  camelToTitle: (text = ''): string => (text.length < 2 ? text : capital(text.replace(/[A-Z]/g, ' $&'))),
};
