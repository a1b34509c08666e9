/*
 * Checks the marking of searched words as a plain function, then drives the suggestion box in a
 * browser. Sample maps answer for places and recorded requests for stores, so the tests can count
 * searches as well as look at what is emitted. The two component tests differ in
 * `onlySuggestions`, which decides what Enter means.
 */
import { expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { openPage, recordRequests, show, success } from '../../core/testing';
import { sampleMaps } from '../../kit/maps/testing/sample-maps';
import { highlight } from '../../kit/display/highlight.component';
import { SearchAutoCompleteComponent } from './search-auto-complete.component';

// Brackets stand for bold. Case and outer blanks do not matter, and signs are taken literally: as
// a pattern, ".b" would also mark the "*b" in "a*b". In "Newark" the shorter word "new" wins.
it.each([
  ['New Newark Wines', 'new newark', '[New] [New]ark Wines'],
  ['a*b (old) a.b', '(OLD) .b', 'a*b [(old)] a[.b]'],
  ['<b>Gin</b>', ' gin ', '<b>[Gin]</b>'],
  ['Gin', '', 'Gin'],
])('marks the searched words in "%s"', (text, phrase, marked) => {
  const pieces = highlight(text, phrase).map((piece) => (piece.bold ? `[${piece.text}]` : piece.text));
  expect(pieces.join('')).toBe(marked);
});

it('offers places and stores for what was typed last, and hands on what is chosen', async () => {
  openPage();
  const { predict } = sampleMaps('12 Main St, Springfield, IL 62704');
  const requests = recordRequests(() => success([{ entity: { id: 4, name: 'Main Wines' }, products: [{ id: 1 }] }]));
  const heard = { onPlaceSelection: vi.fn(), onMerchantSelection: vi.fn(), onManualSelection: vi.fn() };
  // Without `queryParams` the box would look for places alone and send no request for stores.
  show(SearchAutoCompleteComponent, { queryParams: { entity_id: 3 }, ...heard });
  const box = page.getByRole('textbox');
  // At once: on a busy machine real keys come so late that each is a search.
  const field = box.element() as HTMLInputElement;
  // Seven input events in one go leave no room for the 300 ms pause to end between them, so just
  // the full "12 Main" is searched.
  for (const letter of '12 Main') {
    field.value += letter;
    field.dispatchEvent(new InputEvent('input', { bubbles: true }));
  }
  await page.getByRole('button', { name: '12 Main St, Springfield' }).click();
  const place = expect.objectContaining({ lat: 41.04, stringAddress: '12 Main St, Springfield, IL 62704, USA' });
  await expect.poll(() => heard.onPlaceSelection.mock.calls).toEqual([[place]]);
  await expect
    .poll(() => [predict.mock.calls.length, requests.length], { message: 'one search for a burst' })
    .toEqual([1, 1]);
  expect(Object.fromEntries(requests[0]!.query)).toMatchObject({ limit: '5', 'entities_params[text]': '12 Main' });

  await userEvent.clear(box);
  // Emptying by hand is emitted at once, without the pause; choosing the place before had emitted
  // no text.
  expect(heard.onManualSelection.mock.calls).toEqual([['']]);
  await userEvent.type(box, 'main');
  await page.getByRole('button', { name: 'Main Wines' }).click();
  expect(heard.onMerchantSelection.mock.lastCall![0]).toMatchObject({ id: 4 });
  // A chosen store empties the box silently, unlike clearing it by hand.
  await expect.element(box).toHaveValue('');

  // Enter sends the text itself here and leaves it in the box, whatever is suggested.
  await userEvent.type(box, 'gin{Enter}');
  expect(heard.onManualSelection.mock.lastCall).toEqual(['gin']);
  await expect.element(box).toHaveValue('gin');
});

it('takes a typed place at Enter, before anything was suggested for it', async () => {
  openPage();
  sampleMaps('12 Main St, Springfield, IL 62704', '7 Quay Row, Ellery, NY 10987');
  const onPlaceSelection = vi.fn();
  show(SearchAutoCompleteComponent, { onlySuggestions: true, onPlaceSelection });
  const box = page.getByRole('textbox');
  await box.fill('12');
  await expect.element(page.getByRole('button', { name: '12 Main St, Springfield' })).toBeVisible();
  // The list still belongs to "12" when Enter follows. Taking its first row would emit 12 Main St,
  // so the typed text has to be looked up instead.
  await box.fill('7 Quay');
  await userEvent.keyboard('{Enter}');
  const place = expect.objectContaining({ stringAddress: '7 Quay Row, Ellery, NY 10987, USA' });
  await expect.poll(() => onPlaceSelection.mock.calls).toEqual([[place]]);
  await box.fill('99999');
  await userEvent.keyboard('{Enter}');
  // A lookup without a result ends in a message under the box, not in an emitted place.
  await expect.element(page.getByRole('alert')).toHaveTextContent('We could not find this zip code.');
});
