/*
 * Renders the search box in a real browser and compares what its outputs emit with what the
 * shopper did. Maps and the device's location are replaced by samples, so the answers are fixed.
 * Where the pause after typing matters, the checks poll until the output arrives.
 */
import { expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { recordRequests, show, success } from '../../core/testing';
import { sampleMaps } from '../../kit/maps/testing/sample-maps';
import '../../styles/elements.css';
import { BusinessPickerSearchComponent } from './business-picker-search.component';

it('asks for stores around a zip code once it is typed, its leading zero included', async () => {
  const onAddressChange = vi.fn();
  show(BusinessPickerSearchComponent, { searchMode: 'address', isLimitedGeocoding: true, onAddressChange });
  const box = page.getByPlaceholder('Enter a zip code');
  await userEvent.type(box, '02134');
  // The pause of 750 ms has to pass first, hence the longer timeout. Comparing the whole list of
  // calls also shows that no half-typed code was sent.
  await expect.poll(() => onAddressChange.mock.calls, { timeout: 2000 }).toEqual([['02134, US']]);
  await userEvent.clear(box);
  await expect.poll(() => onAddressChange.mock.calls, { timeout: 2000 }).toEqual([['02134, US'], [undefined]]);
});

it('takes an address from the suggestions, from Enter, or from where the shopper is', async () => {
  sampleMaps('12 Main St, Springfield, IL 62704');
  const onAddressChange = vi.fn();
  show(BusinessPickerSearchComponent, { searchMode: 'address', inlineMode: false, onAddressChange });
  const box = page.getByPlaceholder('Enter an address or zip code');
  await userEvent.type(box, '12 Main');
  await page.getByRole('option').click();
  const place = expect.objectContaining({ street_address: '12 Main St', zipcode: '62704' });
  // Exactly one call: the typed "12 Main" emitted nothing by itself, the chosen suggestion did.
  await expect.poll(() => onAddressChange.mock.calls).toEqual([[place]]);
  await userEvent.clear(box);
  // Enter submits the form, which hands the typed text to the directive for typed places.
  await userEvent.type(box, '99999{Enter}');
  await expect.element(page.getByRole('alert')).toHaveTextContent('We could not find this zip code.');
  await userEvent.clear(box);
  await expect.element(page.getByRole('alert')).toHaveTextContent('');
  await userEvent.type(box, '12 Main{Enter}');
  await expect.element(box).toHaveValue('12 Main St, Springfield, IL 62704, USA');
  // The last call is compared, not the list: whether emptying the box added an undefined depends
  // on how soon the next key followed.
  expect(onAddressChange).toHaveBeenLastCalledWith(place);

  // Answers at once with a position, so no permission prompt can hold up the test.
  vi.spyOn(navigator.geolocation, 'getCurrentPosition').mockImplementation((found) =>
    found({ coords: { latitude: 41, longitude: -74 } } as GeolocationPosition),
  );
  // A failed lookup comes first on purpose: its message must be on the screen for the later check
  // to show that using the location removes it.
  await userEvent.clear(box);
  await userEvent.type(box, '99999{Enter}');
  await expect.element(page.getByRole('alert')).toHaveTextContent('We could not find');
  await page.getByText('Use My Current Location').click();
  await expect.element(box).toHaveValue('12 Main St, Springfield, IL 62704, USA');
  await expect.element(page.getByRole('alert')).toHaveTextContent('');
  expect(onAddressChange).toHaveBeenLastCalledWith(place);
});

it('writes no more than the town where the device does not say where it is', async () => {
  sampleMaps('12 Main St, Springfield, IL 62704');
  vi.spyOn(console, 'error').mockReturnValue();
  // The device refuses below, so the coordinates have to come from this response.
  recordRequests(() => success({ latitude: 41, longitude: -74 }));
  // Code 1 is the standard's "permission denied".
  vi.spyOn(navigator.geolocation, 'getCurrentPosition').mockImplementation((_, refuse) =>
    refuse?.({ code: 1, message: 'denied' } as GeolocationPositionError),
  );
  const onAddressChange = vi.fn();
  show(BusinessPickerSearchComponent, { searchMode: 'address', inlineMode: false, onAddressChange });
  await page.getByText('Use My Current Location').click();
  // The sample address has a street, but a position this rough must not claim one: "12 Main St" is
  // left out of the box, and `street_address` is null.
  await expect.element(page.getByRole('combobox')).toHaveValue('Springfield, IL 62704');
  expect(onAddressChange.mock.lastCall).toMatchObject([
    { street_address: null, city: 'Springfield', zipcode: '62704' },
  ]);
});

it('hands on what is typed of a name', async () => {
  const typed: string[] = [];
  // The value is read while the event is handled. Its target is the live box, so events kept for
  // later would both say "Pi".
  const onTextChange = ({ target }: Event) => void typed.push((target as HTMLInputElement).value);
  show(BusinessPickerSearchComponent, { searchMode: 'text', onTextChange });
  await userEvent.type(page.getByPlaceholder('Search account name...'), 'Pi');
  // No polling here, as text mode emits without a pause.
  expect(typed).toEqual(['P', 'Pi']);
});
