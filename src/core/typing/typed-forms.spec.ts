/*
 * Plays reloads of a page by replacing the markup and making a new TypedForms, while session
 * storage carries over what keep() wrote. A test therefore calls keep() while the old fields still
 * stand and open() afterwards. The shared writer decides whose entries they are, and is read anew
 * at each look.
 */
import { expect, it } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { TypedForms } from './typed-forms';

let writer: string | undefined = 'Nora';
/**
 * The element around the form matters: only forms below an element whose name starts with "qz-"
 * are followed.
 */
const form = (...fields: readonly string[]) => `<qz-sample><form>${fields.join('')}</form></qz-sample>`;
const field = (name: string, value = '', more = '') => `<label>${name} <input value="${value}" ${more}></label>`;

/** The page as it has just been loaded, with what is kept for it. */
function open(markup: string): TypedForms {
  document.body.innerHTML = markup;
  const forms = new TypedForms(() => writer);
  forms.restore();
  return forms;
}

it('fills in again what somebody has entered, and leaves the rest to the store', async () => {
  // Name starts with a value from the store and is cleared later, so an emptied field has to come
  // back empty too. Nobody touches Texts, which must show whatever the new page says.
  const fields = [
    field('Name', 'Nora'),
    '<label>Wishes <textarea></textarea></label>',
    '<label>Wine <select><option>Red</option><option>White</option></select></label>',
    '<label>News <input type="checkbox" checked></label>',
    '<label>A gift <input type="radio" name="gift"></label>',
  ];
  let forms = open(form(...fields, '<label>Texts <input type="checkbox"></label>'));
  await userEvent.clear(page.getByLabelText('Name'));
  await userEvent.fill(page.getByLabelText('Wishes'), 'No nuts');
  await userEvent.selectOptions(page.getByLabelText('Wine'), 'White');
  await userEvent.click(page.getByLabelText('News'));
  await userEvent.click(page.getByLabelText('A gift'));
  // The shop can be renewed twice.
  for (let release = 0; release < 2; release++) {
    forms.keep();
    // reverse() turns the array itself round, so the order differs at each renewal and fields can
    // only be matched by type, name and label.
    forms = open(form('<label>Texts <input type="checkbox" checked></label>', ...fields.reverse()));
    await expect.element(page.getByLabelText('Wishes')).toHaveValue('No nuts');
    await expect.element(page.getByLabelText('Name')).toHaveValue('');
    await expect.element(page.getByLabelText('Wine')).toHaveValue('White');
    await expect.element(page.getByLabelText('News')).not.toBeChecked();
    await expect.element(page.getByLabelText('A gift')).toBeChecked();
    await expect.element(page.getByLabelText('Texts')).toBeChecked();
  }
});

it('waits until it is known who is there, also when the shop is renewed once more before', async () => {
  writer = 'Nora';
  let forms = open(form(field('Note')));
  await userEvent.fill(page.getByLabelText('Note'), 'No nuts');
  forms.keep();
  // Nobody is known on this page, so the note is held back. The next keep() finds the field empty
  // and passes on the waiting entry, still under Nora's name.
  writer = undefined;
  forms = open(form(field('Note')));
  await expect.element(page.getByLabelText('Note')).toHaveValue('');
  forms.keep();
  open(form(field('Note')));
  writer = 'Nora';
  await expect.element(page.getByLabelText('Note')).toHaveValue('No nuts');
});

// Kept are Street, unchanged at "1 Quay", and Flat, changed from "" to "4B". With "7 Lane" the
// unchanged street no longer fits; with two Flats both drop out, and the street alone shows no
// change to bring back.
it.each([
  { what: 'for somebody else', next: form(field('Street', '1 Quay'), field('Flat')), by: 'Sam' },
  { what: 'into another address', next: form(field('Street', '7 Lane'), field('Flat')) },
  { what: 'where two fields have one name', next: form(field('Street', '1 Quay'), field('Flat'), field('Flat')) },
  { what: 'outside of a form', next: `<qz-sample>${field('Street', '1 Quay')}${field('Flat')}</qz-sample>` },
  { what: "into the page's own form", next: `<form>${field('Street', '1 Quay')}${field('Flat')}</form>` },
])('fills in nothing $what', async ({ next, by = 'Nora' }) => {
  writer = 'Nora';
  const forms = open(form(field('Street', '1 Quay'), field('Flat')));
  await userEvent.fill(page.getByLabelText('Flat'), '4B');
  forms.keep();
  writer = by;
  // The first look happens within this call, so an entry put in wrongly at once would be seen
  // below.
  open(next);
  expect([...document.querySelectorAll('input')].map(({ value }) => value)).not.toContain('4B');
});

it('keeps no secret, and nothing of whoever has left', async () => {
  const forms = open(form(field('Account', '', 'qz-secret'), field('Note'), field('Code', '', 'type="password"')));
  for (const name of ['Account', 'Note', 'Code']) await userEvent.fill(page.getByLabelText(name), `my ${name}`);
  forms.keep();
  expect(Object.values(sessionStorage).join()).toContain('my Note');
  expect(Object.values(sessionStorage).join()).not.toMatch(/my (Account|Code)/);
  // Forgetting goes by what was typed and not by what may be stored, so Account and Code are
  // emptied as well.
  forms.forget();
  for (const name of ['Account', 'Note', 'Code']) await expect.element(page.getByLabelText(name)).toHaveValue('');
});
