/*
 * Tests the wording on bare input elements, and then the component that shows it, in a form with
 * two required fields. The first part reads the message straight from a field's validity; the
 * second types and clicks as a user does, since the component answers to events of the field and
 * its form.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { expect, it } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { show } from '../../core/testing';
import { validationMessage } from './validation-message';
import { ValidationMessagesComponent } from './validation-messages.component';

// Limits are worded only for the types in `LIMITS`, so a `week` below its minimum gives an empty
// text.
it.each([
  ['type="email" required', '', 'This field is required'],
  ['type="email"', 'ann', 'Please enter a valid e-mail'],
  ['type="url"', 'ann', 'Please enter a valid URL'],
  ['pattern="\\d+"', 'ann', 'Invalid input format'],
  ['type="date" min="2024-03-05"', '2024-03-04', 'The date provided should be after 05.03.24'],
  ['type="time" max="09:30"', '10:00', 'The time provided should be before 09:30'],
  ['type="number" min="3"', '2', 'The number provided should be at least 3'],
  ['type="week" min="2024-W10"', '2024-W09', ''],
  ['type="email" required', 'ann@example.com', ''],
])('says of <input %s> with "%s": "%s"', (attributes, value, message) => {
  const holder = document.createElement('div');
  holder.innerHTML = `<input ${attributes}>`;
  const field = holder.querySelector('input')!;
  field.value = value;
  expect(validationMessage(field)).toBe(message);
});

@Component({
  selector: 'qz-checked-form',
  imports: [ValidationMessagesComponent],
  template: `<form>
    <label>Name<input #name required /></label><qz-validation-messages [of]="name" />
    <label>Code<input #code required minlength="6" /></label><qz-validation-messages [of]="code" />
    <button>Send</button>
  </form>`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class CheckedFormComponent {}

it('waits until a field was left, and leads to the first one that holds the form back', async () => {
  show(CheckedFormComponent);
  await page.getByLabelText('Code').click();
  // Typed by key, because browsers find a text too short only after the user has edited it; a
  // value set by script would pass `minlength`.
  await userEvent.keyboard('abc');
  expect(page.getByText(/Please|required/).query()).toBeNull();
  // Both fields get an `invalid` event and show their message, but only Name is the form's first
  // `input:invalid`, so it takes the focus.
  await page.getByRole('button', { name: 'Send' }).click();
  await expect.element(page.getByLabelText('Code')).toHaveAccessibleDescription('Please use at least 6 characters');
  await expect.element(page.getByLabelText('Name')).toHaveAccessibleDescription('This field is required');
  await expect.element(page.getByLabelText('Name')).toHaveFocus();
});
