/*
 * Checks in a real browser how an address field works with its list of suggestions: typing,
 * choosing by key or pointer, leaving, and a lookup that fails. The sample maps are set up before
 * the component is shown, so that its lookups meet them. Lookups start only after a typing pause
 * of 200 ms, so rows have to be awaited. What the form, the button and the directive report
 * collects in `heard`, and comparing the whole of it also proves what was not reported.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { show } from '../../core/testing';
import { sampleMaps } from '../maps/testing/sample-maps';
import { GOOGLE_MAPS_AUTOCOMPLETE } from './google-maps-autocomplete.directive';

/**
 * The keydown listener sits on the form, so it hears just the keys that the field lets through.
 * The second input and the button lie outside the form, and keys pressed there leave no entry.
 */
@Component({
  selector: 'qz-address',
  imports: [GOOGLE_MAPS_AUTOCOMPLETE],
  template: `<form (submit)="$event.preventDefault(); heard.push('submitted')" (keydown)="heard.push($event.key)">
      <label>
        <span>Where to?</span>
        <input
          matGoogleMapsAutocomplete
          aria-label="Address"
          country="us"
          [types]="['geocode']"
          [address]="address()"
          (onAutocompleteSelected)="heard.push($event.place_id)"
          (onLocationSelected)="heard.push($event)"
        />
      </label>
    </form>
    <input aria-label="Next" />
    <button type="button" style="position: fixed; right: 0; bottom: 0" (click)="heard.push('paid')">Pay</button>`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class AddressComponent {
  readonly address = signal<{ formatted_address?: string }>({ formatted_address: '3 Quay Row' });
  /**
   * Holds keys, place ids and locations in the order they came, so the comparisons below check the
   * order too.
   */
  readonly heard: unknown[] = [];
}

/**
 * The numbers begin alike on purpose: "1" finds all three, "12" the last two, in this order.
 */
const QUAY = ['1 Quay Row, Ellery, NY 10987', '12 Quay Row, Ellery, NY 10987', '123 Quay Row, Ellery, NY 10987'];
/**
 * The template gives the input no role, so finding a combobox also shows that the directive made
 * it one.
 */
const field = page.getByRole('combobox', { name: 'Address' });
const next = page.getByLabelText('Next');
const options = page.getByRole('option');
/**
 * Gives the house numbers of the selected rows as a list, so that no marked row, or two at once,
 * would show up as a difference.
 */
const marked = () =>
  options
    .elements()
    .filter((option) => option.ariaSelected === 'true')
    .map((option) => option.getAttribute('aria-label')?.split(' ')[0]);

it('offers places while one types, and lets the keys choose', async () => {
  const { predict } = sampleMaps(...QUAY);
  const { component } = show(AddressComponent);
  await expect.element(field).toHaveValue('3 Quay Row');
  await field.fill('1');
  await expect.element(options.nth(2)).toBeVisible();
  // The `country` and `types` of the template have to arrive as limits of the request.
  expect(predict.mock.lastCall![0]).toEqual({
    input: '1',
    componentRestrictions: { country: 'us' },
    types: ['geocode'],
  });
  await expect.element(options.first()).toHaveTextContent('1 Quay Row, Ellery, NY 10987, USA');
  expect(options.first().element().querySelector('b')!.textContent).toBe('1');

  const steps = [];
  // Nothing is marked at first (-1). Up wraps to the last of three rows, index 2; Down gives (2 +
  // 1) % 3 = 0, then 1.
  for (const key of ['ArrowUp', 'ArrowDown', 'ArrowDown']) {
    await userEvent.keyboard(`{${key}}`);
    await vi.waitFor(() => expect(field.element()).toHaveAttribute('aria-activedescendant'));
    steps.push(marked());
  }
  expect(steps).toEqual([['123'], ['1'], ['12']]);
  await userEvent.keyboard('{Enter}');
  await expect.element(field).toHaveValue('12 Quay Row, Ellery, NY 10987, USA');
  await expect.element(options).not.toBeInTheDocument();
  await expect.element(field).toHaveFocus();
  // Neither the arrows nor Enter appear here: keys that the list uses stop before the form, and
  // choosing a row does not submit it.
  expect(component.heard).toEqual(['place 12 Quay Row, Ellery, NY 10987', { latitude: 41.04, longitude: -73.87 }]);
});

it('goes away by Escape, Tab, a click elsewhere and its own button, and keeps what was typed', async () => {
  const { geocode } = sampleMaps(...QUAY);
  const { component } = show(AddressComponent);
  // Enter counts as leaving here because no row is marked: the list then closes with null, just as
  // its close button does.
  const ways = [
    () => userEvent.keyboard('{Escape}'),
    () => userEvent.keyboard('{Enter}'),
    () => userEvent.keyboard('{Tab}'),
    () => page.getByRole('button', { name: 'Dismiss' }).click({ position: { x: 5, y: 400 } }),
    () => page.getByRole('button', { name: 'Close' }).click(),
  ];
  for (const leave of ways) {
    await field.fill('12');
    await expect.element(options.first()).toBeVisible();
    await leave();
    await expect.element(options.first()).not.toBeInTheDocument();
    await expect.element(field).toHaveValue('12');
  }
  // The text is still "12", so the list has to come back without a new letter.
  for (const comeBack of [() => field.click(), () => userEvent.keyboard('{ArrowDown}')]) {
    await comeBack();
    await expect.element(options.first()).toBeVisible();
    await userEvent.keyboard('{Escape}');
    await expect.element(options.first()).not.toBeInTheDocument();
  }
  // What the list does not take goes on: here the text itself, and the way to the next field.
  expect(component.heard).toEqual(['Enter', 'submitted', 'Tab']);
  // Leaving chooses no place, so no location may be looked up.
  expect(geocode).not.toHaveBeenCalled();
});

it('goes away by a press on a control, which does what it is there for, and on the words beside its field', async () => {
  sampleMaps(...QUAY);
  const { component } = show(AddressComponent);
  for (const words of ['Pay', 'Where to?']) {
    await field.fill('12');
    await expect.element(options.first()).toBeVisible();
    const { x, y } = page.getByText(words).element().getBoundingClientRect();
    // The position counts from the corner of Dismiss, while x and y count from the viewport, so
    // this relies on Dismiss starting at the viewport's corner. The 5 pixels bring the press
    // inside the words.
    await page.getByRole('button', { name: 'Dismiss' }).click({ position: { x: x + 5, y: y + 5 } });
    expect(document.querySelector('qz-address-form-auto-complete')).toBeNull();
  }
  // The press on "Pay" is passed on once. The label is left alone, as clicking it would open the
  // list anew.
  expect(component.heard).toEqual(['paid']);
});

it('is dismissed by name without a press on what lies in the middle of the page', async () => {
  sampleMaps(...QUAY);
  const { component } = show(AddressComponent);
  const pay = page.getByRole('button', { name: 'Pay' }).element() as HTMLElement;
  pay.style.inset = '200px 0 0';
  await field.fill('12');
  await expect.element(options.first()).toBeVisible();
  // Without a position the click lands in the very middle, as a screen reader's does. Less than 2
  // pixels from there it counts as not aimed, and nothing below is pressed.
  await page.getByRole('button', { name: 'Dismiss' }).click({ force: true });
  await expect.element(options.first()).not.toBeInTheDocument();
  expect(component.heard).toEqual([]);
});

it('lets the field be clicked while the list is open, and a row be chosen by finger', async () => {
  sampleMaps(...QUAY);
  const { component } = show(AddressComponent);
  await field.fill('12');
  await expect.element(options.first()).toBeVisible();
  await field.click();
  await expect.element(options.first()).toBeVisible();
  await options.nth(1).click();
  await expect.element(field).toHaveValue('123 Quay Row, Ellery, NY 10987, USA');
  // The place's id and its location, as after a choice by Enter.
  expect(component.heard).toHaveLength(2);
});

it('stays a text field without maps and says so, and finds places again when they are back', async () => {
  const { predict } = sampleMaps(...QUAY);
  show(AddressComponent);
  // Fails one lookup only; the next one gets the sample places again.
  predict.mockImplementationOnce((_, done) => done(null, 'OVER_QUERY_LIMIT'));
  await field.fill('12');
  await expect.element(page.getByRole('status')).toHaveTextContent('type the whole address');
  await next.click();
  await expect.element(page.getByRole('status')).not.toBeInTheDocument();
  await field.fill('123');
  await expect.element(options.first()).toBeVisible();
  // A failure stays on show while the next lookup is loading, and ends once that one succeeds.
  await expect.element(page.getByRole('status')).not.toBeInTheDocument();
});
