/*
 * Drives the guest form and the customer's address list in a browser, through a small checkout
 * that stands in for the page around them. A step hands its address to `addressSelected`; `take`
 * records it, writes it to `status` and builds the step's configuration again, so the step sees
 * its own choice come back through `checkoutStatus`. Headings and the state of the next button are
 * read from `ShownSteps`, as a checkout would show them. Tests that need the map call `sampleMaps`
 * before they open a step, and some replace its first answer by a late or failing one.
 */
import { Component, inject, signal } from '@angular/core';
import { describe, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { AddressRecord } from '../../../core/models/address';
import { CustomerModel } from '../../../core/models/customer';
import { recordRequests, show, success } from '../../../core/testing';
import { sampleMaps } from '../../../kit/maps/testing/sample-maps';
import { Merchant } from '../../../kit/merchant/merchant';
import type { CheckoutStatus } from '../../../kit/steps/checkout-status';
import { type CheckoutStepConfig, checkoutStep } from '../../../kit/steps/checkout-step';
import { CheckoutStepsDirective } from '../../../kit/steps/checkout-steps.directive';
import { RichTextComponent } from '../../../kit/steps/rich-text.component';
import { ShownSteps } from '../../../kit/steps/shown-steps';
import { AddressSelectorComponent } from './address-selector.component';
import { InlineAddressFormComponent } from './inline-address-form.component';

const HOME = '27 Quay Row, Ellery, NY 10987';
/**
 * Part of a label is enough: 'Apartment' finds 'Apartment, floor, etc. (optional)'.
 */
const field = (name: string) => page.getByLabelText(name);
const button = (name: string | RegExp) => page.getByRole('button', { name });

/** A checkout that takes each address, as the real one does, and lays its step out anew every time. */
@Component({
  selector: 'qz-test-checkout',
  imports: [CheckoutStepsDirective, RichTextComponent],
  providers: [ShownSteps],
  template: `<h2><qz-rich-text [line]="shown.find('address')?.title?.() ?? []" /></h2>
    <p>Next is {{ shown.find('address')?.nextButtonState?.() }}</p>
    <ng-container [qzCheckoutSteps]="step()" [checkoutStatus]="status()" />
    <button (click)="order()">Order</button>`,
})
class CheckoutComponent {
  readonly shown = inject(ShownSteps);
  readonly status = signal<CheckoutStatus>({
    order: [],
    customer: new CustomerModel(),
    merchant: new Merchant({}),
    checkoutData: {},
  });
  /**
   * Holds nothing until `open` is called, which lets a test put the customer into `status` before
   * the step is first laid out.
   */
  readonly step = signal<CheckoutStepConfig>(undefined!);
  /**
   * One entry for each address handed over, so a test can also notice one that comes twice.
   */
  readonly choices: { address: AddressRecord; advance?: boolean }[] = [];
  readonly ordered = vi.fn<(address?: AddressRecord) => void>();
  private readonly undeliverable = new Set<unknown>();

  /**
   * The component decides which parameters are given: only the customer's list knows undeliverable
   * addresses. `component` is passed on to `take`, which opens the same kind of step again.
   */
  open(component: 'guest' | 'customer'): void {
    const addressSelected = (address: AddressRecord, advance?: boolean) => this.take(address, advance, component);
    // A copy, because `take` adds to the one set that lives as long as the checkout. Signals
    // compare by identity, so the step would not notice an id added to a set that it already
    // holds.
    const undeliverableAddresses = new Set(this.undeliverable);
    this.step.set(
      component === 'guest'
        ? checkoutStep({ value: 'address', component: InlineAddressFormComponent, params: { addressSelected } })
        : checkoutStep({
            value: 'address',
            component: AddressSelectorComponent,
            params: { undeliverableAddresses, addressSelected },
          }),
    );
  }

  /**
   * Only for the guest form, since the customer's list has neither `isPending` nor
   * `reflectCheckoutError`. The wait covers a running check and the pause before a typed address
   * is handed over; without it the order could go to the address chosen before. An empty form is
   * not pending, so it comes straight to `reflectCheckoutError`, which shows what is missing and
   * returns false.
   */
  protected async order(): Promise<void> {
    const step = this.shown.find('address')!;
    await vi.waitFor(() => expect(step.isPending!()).toBe(false));
    if (step.reflectCheckoutError!()) this.ordered(this.status().checkoutData.address);
  }

  /**
   * The title 'Island' plays the address that no store reaches: its id is remembered and the
   * checkout is left without an address. `checkoutData` is replaced as a whole, and the step is
   * opened last so that it gets the grown set.
   */
  private take(address: AddressRecord, advance: boolean | undefined, component: 'guest' | 'customer'): void {
    this.choices.push({ address, advance });
    const isTooFar = address.title === 'Island';
    if (isTooFar) this.undeliverable.add(address.id);
    this.status.update((status) => ({ ...status, checkoutData: { address: isTooFar ? undefined : address } }));
    this.open(component);
  }
}

/**
 * The customer is set before the step opens. With no addresses, the customer's step starts with
 * the form for a new one instead of a list.
 */
function open(component: 'guest' | 'customer', addresses: readonly AddressRecord[] = []) {
  const { component: checkout } = show(CheckoutComponent);
  checkout.status.update((status) => ({ ...status, customer: new CustomerModel({ id: 9, addresses }) }));
  checkout.open(component);
  return checkout;
}

describe('a guest', () => {
  // The street is in small letters, so that a test can tell the typed text from the map's '27 Quay
  // Row'.
  const fill = async (zipcode = '10987') => {
    await field('Address').fill('27 quay row');
    await field('City').fill('Ellery');
    await field('State').fill('NY');
    await field('Zip Code').fill(zipcode);
  };

  // The apartment is typed between the question and the answer. The form compares the texts from
  // before and after the lookup: `apt` went from empty to '4C' and is kept, while the zip code was
  // untouched and becomes '10987'. The later ' left' lands behind it only if the field keeps its
  // focus and text when the address is handed over.
  it('picks a suggestion by key, types on while it is looked up, and orders to all of it', async () => {
    const { geocode } = sampleMaps(HOME);
    const checkout = open('guest');
    await expect.element(page.getByRole('heading')).toHaveTextContent('Enter a Delivery Address');
    let answer = () => undefined as void;
    const late = geocode.getMockImplementation()!;
    // Holds back the first lookup, the one for the picked suggestion, until the test calls
    // `answer`. Later lookups are answered as usual.
    geocode.mockImplementationOnce((request, done) => void (answer = () => late(request, done)));
    await field('Address').fill('27');
    await expect.element(page.getByRole('option')).toBeVisible();
    await userEvent.keyboard('{ArrowDown}{Enter}{Tab}4C');
    answer();
    await expect.element(field('Zip Code')).toHaveValue('10987');
    await expect.element(page.getByRole('heading')).toHaveTextContent('Your Delivery Address');
    await expect.element(field('Apartment')).toHaveFocus();
    await userEvent.keyboard(' left');
    await button('Order').click();
    await vi.waitFor(() => expect(checkout.ordered).toHaveBeenCalled());
    expect(checkout.ordered.mock.lastCall![0]).toMatchObject({
      apt: '4C left',
      full_address: '27 Quay Row, Ellery, NY, 10987, US',
      location: { lat: 41.04, lng: -73.87 },
    });
  });

  // Enter looks the text up only while the other address fields are empty. Afterwards the checked
  // fields count as visited, which is why the city is reported although the guest was never in it.
  it('has the rest of the address filled in at Enter, and is told what he still has to say', async () => {
    sampleMaps(HOME);
    open('guest');
    await field('Address').fill('99999');
    await userEvent.keyboard('{Enter}');
    await expect.element(page.getByText("City can't be empty")).toBeVisible();
    await field('Address').fill('27');
    await expect.element(page.getByRole('option')).toBeVisible();
    await userEvent.keyboard('{Enter}');
    await expect.element(field('Zip Code')).toHaveValue('10987');
  });

  // Three states in turn: with fields missing the map is not asked, with a wrong zip code it is
  // asked but nothing can be ordered, and with the offered '10987' the address is checked again
  // and handed over.
  it('can order after a wrong zip code was mended, and nothing is checked while nobody types', async () => {
    const { geocode } = sampleMaps(HOME);
    const checkout = open('guest');
    await button('Order').click();
    await expect.element(page.getByText("Zipcode can't be empty")).toBeVisible();
    await field('Address').fill('27 quay row');
    await field('City').fill('Ellery');
    // Nothing was checked so far.
    expect(page.getByText('We could not verify').query()).toBeNull();
    await fill('02134');
    await expect.element(page.getByRole('alert')).toHaveTextContent('We could not verify this address.');
    await button('Order').click();
    expect(checkout.ordered).not.toHaveBeenCalled();
    await button('10987').click();
    await expect.element(page.getByRole('alert')).not.toBeInTheDocument();
    // This heading needs a chosen address, so waiting for it makes sure that the mended one was
    // handed over before the next click.
    await expect.element(page.getByRole('heading')).toHaveTextContent('Your Delivery Address');
    await button('Order').click();
    expect(checkout.ordered).toHaveBeenCalledOnce();
    const checks = geocode.mock.calls.length;
    // Longer than the pause before a check and the pause before handing over together, 300 + 300
    // ms. Had the accepted address started another round, it would show up in one of the two
    // counts.
    await new Promise((resolve) => setTimeout(resolve, 700));
    expect([geocode.mock.calls.length, checkout.choices.length]).toEqual([checks, 1]);

    // An emptied field counts as left at once, so the error needs no blur. The checkout still
    // holds the former address, yet the count of orders stays at one because the form itself has
    // no usable address now.
    await field('City').fill('');
    await expect.element(page.getByText("City can't be empty")).toBeVisible();
    await button('Order').click();
    expect(checkout.ordered).toHaveBeenCalledOnce();
  });

  it('is told when the map does not answer, can order all the same, and can have it checked later', async () => {
    const { geocode } = sampleMaps(HOME);
    vi.spyOn(console, 'error').mockImplementation(() => undefined);
    // Only the first answer fails. The order then goes out with the text as typed, and 'Check
    // again' gets a proper answer whose different spelling gives the address a new id, so it is
    // handed over once more.
    geocode.mockImplementationOnce((_, done) => done(null, 'OVER_QUERY_LIMIT'));
    const checkout = open('guest');
    await fill();
    await expect.element(page.getByText("We can't check this address right now.")).toBeVisible();
    await button('Order').click();
    await vi.waitFor(() => expect(checkout.ordered).toHaveBeenCalled());
    expect(checkout.ordered.mock.lastCall![0]).toMatchObject({ street_address: '27 quay row', zipcode: '10987' });
    await button('Check again').click();
    await expect.element(page.getByText("We can't check this address right now.")).not.toBeInTheDocument();
    await vi.waitFor(() => expect(checkout.choices.at(-1)!.address.street_address).toBe('27 Quay Row'));
  });

  it('finds half an address where he left it, after the page was loaded anew', async () => {
    sampleMaps(HOME);
    const { component, remove } = show(CheckoutComponent);
    component.open('guest');
    await field('City').fill('Elle');
    // The form writes to the history entry only after a pause of 500 ms, and removing it earlier
    // would cancel the write.
    await vi.waitFor(() => expect(JSON.stringify(window.history.state)).toContain('Elle'));
    remove();
    open('guest');
    await expect.element(field('City')).toHaveValue('Elle');
  });

  it('need not type his address again on his next visit', async () => {
    sampleMaps(HOME);
    // Has to be stored before the step is created, because the form reads it once, while it is
    // constructed. The fields show it right away, but the heading changes only after the map has
    // agreed and the address was handed over.
    localStorage.setItem(
      'QZ_GuestCheckoutAddressDetails',
      JSON.stringify({ id: 'x', street_address: '27 Quay Row', city: 'Ellery', state: 'NY', zipcode: '10987' }),
    );
    const checkout = open('guest');
    await expect.element(page.getByRole('heading')).toHaveTextContent('Your Delivery Address');
    await expect.element(field('Zip Code')).toHaveValue('10987');
    await vi.waitFor(async () => {
      await button('Order').click();
      expect(checkout.ordered).toHaveBeenCalled();
    });
  });
});

describe('a customer', () => {
  // The markup in the title has to appear in the heading as plain text.
  const home = { id: 1, title: 'Home <b>', full_address: HOME };
  const island = { id: 2, title: 'Island', full_address: '1 Far Shore, Montrell, NY 11990' };
  const row = (address: { full_address: string }) => page.getByRole('button', { name: address.full_address });

  // Choosing the island leaves the checkout without an address, so the next button stays disabled
  // and the row is barred. An open form hides that button whatever is chosen, and takes the focus
  // because the clicked button is gone.
  it('chooses among his addresses, and learns where nobody delivers', async () => {
    open('customer', [home, island]);
    await expect.element(page.getByRole('heading')).toHaveTextContent('Choose a Delivery Address');
    await expect.element(page.getByText('Next is disabled')).toBeVisible();
    await row(island).click();
    await expect.element(row(island)).toBeDisabled();
    await expect.element(page.getByText('Address outside delivery range')).toBeVisible();

    await button('Add new address').click();
    await expect.element(page.getByText('Next is hidden')).toBeVisible();
    await expect.element(page.getByLabelText("Enter recipient's address")).toHaveFocus();
    await button('Cancel').click();
    await expect.element(page.getByText('Next is disabled')).toBeVisible();
    await row(home).click();
    await expect.element(page.getByText('Next is enabled')).toBeVisible();
    await expect.element(row(home)).toHaveAttribute('aria-pressed', 'true');
    await expect.element(page.getByRole('heading')).toHaveTextContent(`To Home <b> at ${HOME}`);
  });

  it('orders to nowhere else while a new address is typed that he has not saved', async () => {
    sampleMaps(HOME);
    const checkout = open('customer', [home]);
    // A function, so that each call asks the step as it is now. Home stays the chosen address
    // throughout; typing alone makes the answer false, and Cancel makes it true again.
    const mayOrder = () => checkout.shown.find('address')!.canCheckout!();
    await row(home).click();
    await expect.poll(mayOrder).toBe(true);
    await button('Add new address').click();
    await page.getByLabelText("Enter recipient's address").fill('12');
    await expect.element(page.getByRole('heading')).toHaveTextContent('Save your new address');
    expect(mayOrder()).toBe(false);
    await button('Cancel').click();
    await expect.element(page.getByRole('heading')).toHaveTextContent(`To Home <b> at ${HOME}`);
    expect(mayOrder()).toBe(true);
  });

  // The customer in `status` never gets the new address: the row comes from what the step itself
  // remembers of the saved answer. It is found by its text, which equals that of `home`, though
  // its id is 3. Saving asks to go on to the next step, which a click on a row does not. There is
  // no Cancel, as there is no list to return to.
  it('adds his first address, which is then chosen', async () => {
    sampleMaps(HOME);
    recordRequests(({ body }) => {
      const address = { ...(body!['address'] as object), id: 3, full_address: HOME };
      return success({ addresses: [address], new_address: address });
    });
    const checkout = open('customer');
    await expect.element(button('Cancel')).not.toBeInTheDocument();
    await page.getByLabelText("Enter recipient's address").fill('27');
    await page.getByRole('option').click();
    await button('Save Address').click();
    await expect.element(row(home)).toHaveAttribute('aria-pressed', 'true');
    expect(checkout.choices).toMatchObject([{ advance: true, address: { id: 3 } }]);
  });
});
