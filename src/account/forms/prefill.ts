import type { CustomerModel } from '../../core/models/customer';
import type { FormField } from '../../core/rest/answers/form-answers';
import { type FormSubmission, controlOf, optionsOf } from '../../kit/form-fields/form-submission';
import { PageAddress } from '../../shared/page-address';

/** Browsers know which texts are days and times, and empty a field that is given another. */
const asIn = (type: 'date' | 'time') => (text: string) =>
  Object.assign(document.createElement('input'), { type, value: text }).value || undefined;
const asTyped = (text: string) => text;
const asChoice = (text: string, field: FormField) => optionsOf(field).find(({ label }) => label === text)?.label;

function asNumber(text: string): number | undefined {
  const number = parseInt(text, 10);
  return Number.isNaN(number) ? undefined : number;
}

/**
 * How a known text becomes the answer of a field, by the field's type. What is not here only people can give: a link
 * must neither agree to terms nor choose a file for anybody.
 */
const ANSWERS: Readonly<Record<string, (text: string, field: FormField) => unknown>> = {
  date: asIn('date'),
  email: asTyped,
  number: asNumber,
  radio: asChoice,
  select: asChoice,
  tel: asTyped,
  text: asTyped,
  'text area': asTyped,
  text_area: asTyped,
  time: asIn('time'),
  url: asTyped,
};

/** What a field may learn about the customer. A birthday comes with a time that means nothing. */
function customerText(customer: CustomerModel, attribute: string | undefined): string {
  if (!attribute || attribute === 'client_token') return '';
  const value = customer[attribute as keyof CustomerModel] as unknown;
  if (typeof value !== 'string' && typeof value !== 'number') return '';
  const text = String(value);
  return /^\d{4}-\d\d-\d\dT/.test(text) ? text.slice(0, 10) : text;
}

/** Fills in what is known: from the customer's account, and over that from the page's address. */
export function prefill(group: FormSubmission, fields: readonly FormField[], customer: CustomerModel): void {
  const address = new PageAddress();
  for (const field of fields) {
    const answer = Object.hasOwn(ANSWERS, field.type) ? ANSWERS[field.type] : undefined;
    for (const text of [customerText(customer, field.customer_populate_attr), address.get(field.id)]) {
      const value = text ? answer?.(text, field) : undefined;
      if (value !== undefined) controlOf(group, field.id)?.setValue(value);
    }
  }
}
