/*
 * Draws forms in a browser and compares what the page shows with what the FormGroup holds. Most
 * forms come from showFields, which builds the group, shows the component and returns the group
 * that the page writes to. Checks with expect.element wait for the page to catch up, while those
 * on the group look once, so their order after an awaited step matters.
 */
import { expect, it } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { show } from '../../core/testing';
import type { FormField } from '../../core/rest/answers/form-answers';
import { latestBirthday } from '../age/of-age';
import { FormFieldsComponent } from './form-fields.component';
import { buildFormSubmission } from './form-submission';

function showFields(...fields: FormField[]) {
  const formSubmission = buildFormSubmission(fields);
  show(FormFieldsComponent, { fields, formSubmission });
  return formSubmission;
}

/**
 * Spread into a field, it hides the field until the subject's answer equals the operand.
 */
const shownWhile = (subject: string, operand: string) => ({
  has_condition: true,
  condition_type: 'show_if',
  condition_list: [
    { condition_field_subject: subject, condition_operator: 'eq', condition_compare_to_operand: operand },
  ],
});

const file = (name: string) => new File(['A menu'], name, { type: 'text/plain' });

it('keeps the answers of fields apart that offer the same words', async () => {
  // Two groups offer the same labels, and the upload type is spelled once with a space and once
  // with an underscore.
  const group = showFields(
    { id: 'gift', type: 'radio', label: 'A gift?', group_options: ['Yes', 'No'] },
    { id: 'wrap', type: 'radio', label: 'Wrap it?', group_options: ['Yes', 'No'] },
    { id: 'menu', type: 'upload file', label: 'Menu' },
    { id: 'plan', type: 'upload_file', label: 'Plan' },
  );
  await page.getByRole('group', { name: 'Wrap it?' }).getByText('Yes').click();
  await page.getByLabelText('Plan').upload(file('plan.txt'));
  expect(group.value).toMatchObject({ gift: '', wrap: 'Yes', menu: '', plan: { name: 'plan.txt' } });
});

it('shows a field again with what was entered, and asks nothing of those who can not see it', async () => {
  // Objects inherit a 'constructor', and Angular's get would read 'a.b' as a path, so these ids
  // work only where controls are looked up as own keys.
  const group = showFields(
    { id: 'constructor', type: 'text', label: 'Who?' },
    { id: 'a.b', type: 'email', label: 'Email', required: true, ...shownWhile('constructor', 'me') },
    { id: 'menu', type: 'upload file', label: 'Menu', required: true, ...shownWhile('constructor', 'me') },
    { id: 'times', type: 'number', label: 'Times', default_value: '3', ...shownWhile('constructor', 'me') },
  );
  const who = page.getByLabelText('Who?');
  await expect.element(who).toBeVisible();
  // Email and Menu are required and empty, but hidden.
  expect(group.valid).toBe(true);
  await userEvent.fill(who, 'me');
  await expect.element(page.getByLabelText('Times')).toHaveValue(3);
  // Clearing makes the control dirty, so startField later leaves it alone and the field comes back
  // empty instead of with 3.
  await userEvent.clear(page.getByLabelText('Times'));
  await userEvent.fill(page.getByLabelText('Email'), 'ann@');
  await page.getByLabelText('Menu').upload(file('menu.txt'));
  expect(group.valid).toBe(false);

  await userEvent.fill(who, 'nobody');
  await expect.element(page.getByLabelText('Email')).not.toBeInTheDocument();
  // The half-typed address is still in its control, yet doesn't count while its field is hidden.
  expect(group.valid).toBe(true);

  await userEvent.fill(who, 'me');
  await expect.element(page.getByLabelText('Email')).toHaveValue('ann@');
  await expect.element(page.getByLabelText('Times')).toHaveValue(null);
  // The input is a new one without files of its own; showChosen has filled it from the control.
  const { files } = page.getByLabelText('Menu').element() as HTMLInputElement;
  expect(files?.[0]?.name).toBe('menu.txt');
  expect(group.valid).toBe(false);
});

it('starts with what the store has chosen, but a known birthday stays', async () => {
  const fields: FormField[] = [
    { id: 'known', type: 'date', is_date_of_birth: true },
    { id: 'born', type: 'date', is_date_of_birth: true },
    {
      id: 'news',
      type: 'checkbox',
      group_options: [{ label: 'A' }, { label: 'B', checked: true }, 'C'],
      showButtons: 1,
    },
    { id: 'terms', type: 'text block', text_block_value: '<p><b>Be 21.</b><script>x</script></p> ' },
  ];
  const formSubmission = buildFormSubmission(fields);
  // setValue leaves the control pristine, so startField does not stop at its dirty check. It is
  // startValue that prefers the date already there to latestBirthday().
  formSubmission.controls['known']!.setValue('1980-02-01');
  show(FormFieldsComponent, { fields, formSubmission });
  await expect.element(page.getByText('Be 21.')).toBeVisible();
  // The checked option alone makes up news, and terms has lost its tags, the script and the blank
  // at the end.
  expect(formSubmission.value).toEqual({ known: '1980-02-01', born: latestBirthday(), news: ['B'], terms: 'Be 21.' });

  await page.getByRole('checkbox', { name: 'A' }).click();
  // Ticking appends, hence B before A; Select all goes by the order of the options.
  expect(formSubmission.value['news']).toEqual(['B', 'A']);
  await page.getByRole('button', { name: 'Select all' }).click();
  expect(formSubmission.value['news']).toEqual(['A', 'B', 'C']);
  await page.getByRole('button', { name: 'Clear all' }).click();
  expect(formSubmission.value['news']).toEqual([]);
  // 2007 has no 29 February, so going back 21 years ends on the 28th.
  expect(latestBirthday('2028-02-29')).toBe('2007-02-28');
});

it('doubts phone numbers and addresses without holding them back, and refuses a broken email address', async () => {
  const group = showFields(
    { id: 'phone', type: 'tel', label: 'Phone' },
    { id: 'site', type: 'url', label: 'Site' },
    { id: 'email', type: 'email', label: 'Email' },
  );
  // Filling the next input takes the focus from this one, and that blur starts the check of its
  // seven digits.
  await userEvent.fill(page.getByLabelText('Phone'), '9145550');
  await userEvent.fill(page.getByLabelText('Site'), 'http://a.test');
  await expect.element(page.getByText('Please enter a valid American phone number')).toBeVisible();
  await userEvent.fill(page.getByLabelText('Email'), 'a..b@c.test');
  await expect.element(page.getByText('Please enter a url with https')).toBeVisible();
  await userEvent.fill(page.getByLabelText('Phone'), '9145550111');
  await expect.element(page.getByText('Please enter a valid email address')).toBeVisible();
  // Doubts stay out of the controls' rules, whereas the two dots in the address make the input
  // itself invalid through qzObjection.
  expect(group.controls['phone']!.valid && group.controls['site']!.valid).toBe(true);
  expect((page.getByLabelText('Email').element() as HTMLInputElement).checkValidity()).toBe(false);
  // This also leaves Phone, whose ten digits now pass the check.
  await userEvent.clear(page.getByLabelText('Email'));
  await expect.element(page.getByText('American phone')).not.toBeInTheDocument();
});
