import { type AbstractControl, FormControl, FormGroup, type ValidatorFn, Validators } from '@angular/forms';
import type { FormField } from '../../core/rest/answers/form-answers';
import { latestBirthday } from '../age/of-age';

/** What somebody has entered into a form whose fields come as data: a control for each field, under the field's id. */
export type FormSubmission = FormGroup<Record<string, FormControl<unknown>>>;

/** Ids come from the server: "constructor" is one like any other, and so is "a.b". */
export const controlOf = ({ controls }: FormSubmission, id: string): FormControl<unknown> | undefined =>
  Object.hasOwn(controls, id) ? controls[id] : undefined;

/** Words to read, and groups without a choice: nobody can fill them in, so they keep nobody from sending. */
const isUnanswerable = ({ type, group_options }: FormField) =>
  /^text[ _]block$/.test(type) || (/^(checkbox|radio)$/.test(type) && !group_options?.length);

function requiredRule(field: FormField): ValidatorFn[] {
  if (isUnanswerable(field)) return [];
  return [field.type === 'acceptance' ? Validators.requiredTrue : Validators.required];
}

/** What has to hold for the answer of a field that can be seen. */
export const rulesOf = (field: FormField): ValidatorFn[] => [
  ...(field.type === 'email' ? [Validators.email] : []),
  ...(field.required ? requiredRule(field) : []),
];

function controlFor(field: FormField): FormControl<unknown> {
  if (field.type === 'checkbox') return new FormControl<unknown>([], rulesOf(field));
  // An address becomes required with its input.
  return new FormControl<unknown>('', rulesOf(field.type === 'email' ? { ...field, required: false } : field));
}

export const buildFormSubmission = (fields: readonly FormField[]): FormSubmission =>
  new FormGroup(
    Object.fromEntries(
      fields.filter(({ id, type }) => id && type !== 'button').map((field) => [field.id, controlFor(field)]),
    ),
  );

/** The choices of a group, each a record whatever the server wrote. */
export const optionsOf = ({ group_options = [] }: FormField) =>
  group_options.map((option) => (typeof option === 'string' ? { label: option } : option));

function startValue(field: FormField, { value }: AbstractControl<unknown>): unknown {
  if (field.type === 'number') return Number(field.default_value) || value;
  if (field.type === 'date' && field.is_date_of_birth) return value || latestBirthday();
  if (field.type !== 'checkbox') return value;
  const ticked = optionsOf(field).filter((option) => 'checked' in option && option.checked);
  return ticked.length ? ticked.map(({ label }) => label) : value;
}

/**
 * Gives a field what it starts with once it is shown, and says whether that changed it. What somebody has entered stays,
 * also when a condition has hidden it meanwhile.
 */
export function startField(field: FormField, control: FormControl<unknown>): boolean {
  if (control.dirty) return false;
  const value = startValue(field, control);
  if (String(value) === String(control.value)) return false;
  control.setValue(value);
  return true;
}
