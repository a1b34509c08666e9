/*
 * Checks the checkout steps and the helpers behind them: which payment and which time hold, how
 * typed numbers, tips and dates are read, and what the steps report to their parent. Pure
 * functions are called directly, while components are mostly rendered in a real browser page and
 * driven by role and label. Callbacks are mocks, so the tests can tell what was reported and also
 * that nothing was. Days are reckoned from the current date where opening hours matter, so these
 * tests hold on any day of the week.
 */
import { TestBed } from '@angular/core/testing';
import { describe, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { SellerConfig } from '../../core/configuration/seller-config';
import { CustomerModel } from '../../core/models/customer';
import type { ScheduleWindow } from '../../core/rest/answers';
import { openPage, show, STORE } from '../../core/testing';
import { Merchant } from '../../kit/merchant/merchant';
import type { CheckoutData, CheckoutStatus } from '../../kit/steps/checkout-status';
import { wordsOf } from '../../kit/steps/rich-text';
import { PaymentMethodsService } from '../../payments';
import { PaymentMethod } from '../../shared/payment-method';
import { laterDay, storeDay } from '../../shared/store-time';
import { type ChosenWindow, type OrderTime, type TimeQuestion, orderTime } from '../strategies/products/chosen-window';
import { ContactDetailsComponent } from './contact-details/contact-details.component';
import { CurbsidePickupComponent } from './curbside/curbside-pickup.component';
import { bookableDays } from './delivery-times/bookable-days';
import { DeliveryTimesComponent } from './delivery-times/delivery-times.component';
import { FutureOrders } from './delivery-times/future-orders';
import { GiftSelectionComponent } from './gift/gift-selection.component';
import { paymentInForce } from './payment-method/offered-payments';
import { PaymentMethodStepComponent } from './payment-method/payment-method-step.component';
import { EditPhoneNumberComponent } from './phone-number/edit-phone-number.component';
import { PriceRangeComponent } from './price-range/price-range.component';
import { PromotionalSmsOptInComponent } from './sms-marketing/promotional-sms-opt-in.component';
import { tipLevels } from './tip/tip-levels';
import { typedAmount } from './tip/typed-amount';

/**
 * The least that a step needs to render; fields given for the customer win over the id of 1.
 */
const status = (checkoutData: CheckoutData, customer = {}): CheckoutStatus => ({
  order: [],
  customer: new CustomerModel({ id: 1, ...customer }),
  merchant: new Merchant({}),
  checkoutData,
});

describe('without a choice of the shopper', () => {
  const method = (token: string, card_type = 'Visa', is_default_payment_method = false, is_expired = false) =>
    new PaymentMethod({
      payment_method_token: token,
      is_default_payment_method,
      is_expired_payment_method: is_expired,
      info: { card_type },
    });
  // Only the last of the three is marked as default.
  const [one, other, best] = [method('one'), method('other'), method('best', 'Visa', true)];
  // Marked as default as well, so the cases show that expiry outweighs that mark.
  const expired = method('expired', 'Visa', true, true);
  const wallets = [method('apple', 'ApplePay'), method('google', 'GooglePay')];

  // Each row holds the case, the methods on file, the token that was chosen and the method
  // expected to pay.
  it.each([
    ['the default card pays', [one, best, ...wallets], undefined, best],
    ['the only card pays, whatever wallets there are', [one, ...wallets], undefined, one],
    ['the first wallet pays where there is nothing else', wallets, undefined, wallets[0]],
    ['none of several cards pays', [one, other], undefined, undefined],
    ['a card that was chosen pays before the default one', [one, best], 'one', one],
    ['the card that is left pays once the default one has expired', [expired, one], undefined, one],
    ['none of several others pays for an expired one', [expired, one, other], undefined, undefined],
    ['an expired card never pays', [expired], 'expired', undefined],
    ['a chosen card that is gone leaves it to the default one', [other, best], 'one', best],
  ])('%s', (_case, methods, chosen, expected) => {
    // Compares by identity: the answer has to be the very object from the list, or undefined.
    expect(paymentInForce(methods, chosen)).toBe(expected);
  });

  it('the first time on offer holds, and what was read or chosen gives way to no other one unasked', () => {
    // Three windows of one day, starting at 10:00, 12:00 and 14:00.
    const [first, second, third] = [10, 12, 14].map((hour) => ({ start: `2027-03-05T${hour}:00`, end: '' }));
    // A copy of the second window, so a match that went by object identity would fail.
    const chosen = { window: { ...second! }, isByHand: false };
    // Carries the last question and its answer into the next call, in the shape that a
    // linkedSignal gives its computation. The expectations below therefore build on each other and
    // can't be reordered.
    let before: { source: TimeQuestion; value: OrderTime } | undefined;
    const timeFor = (offered: ScheduleWindow[], choice?: ChosenWindow, way = 'home') => {
      const source = { offered, chosen: choice, way };
      before = { source, value: orderTime(source, before) };
      return before.value;
    };
    expect(timeFor([first!, second!, third!])).toEqual({ window: first });
    // The 10:00 window held before and is no longer offered. It is reported as gone, and 12:00
    // does not slip into its place.
    expect(timeFor([second!, third!])).toEqual({ gone: first });
    expect(timeFor([second!, third!], chosen)).toEqual({ window: second });
    // "Now" comes first on offer, yet the lost choice of 12:00 is not replaced by it.
    expect(timeFor(['Now', third!], chosen)).toEqual({ gone: second });
    // Another way of getting the order starts afresh: the loss from the call before is forgotten,
    // and the first offer holds.
    expect(timeFor([third!], undefined, 'work')).toEqual({ window: third });
    // 1e9 milliseconds are about eleven and a half days, so this window lies ahead and is not
    // among those offered.
    const later = { start: new Date(Date.now() + 1e9).toISOString(), end: '' };
    // A window chosen by hand holds although the offer doesn't list it.
    expect(timeFor([third!], { window: later, isByHand: true })).toEqual({ window: later });
  });
});

it('gives scripts fixed words to find a control by, and people those that they see', async () => {
  openPage();
  const checkoutStatus = status({ gift_data: { is_a_gift: true } });
  const curbsidePickup = {
    key: 'curbside',
    display_name: 'To your car',
    subtitle: 'We look for you',
    display_fee: '$2',
  };
  show(CurbsidePickupComponent, { checkoutStatus, curbsidePickup });
  show(GiftSelectionComponent, { checkoutStatus });
  show(PriceRangeComponent, { minPrice: 5, maxPrice: 50 });
  // The keys are the aria-label values, and beside them stand the role and the accessible name.
  // The two texts can differ on one element because aria-labelledby outranks aria-label when a
  // name is worked out.
  const names = {
    'Curbside Pickup': ['button', 'To your car We look for you $2'],
    'Is this order a gift?': ['button', "Is this order a gift? Yes, it's a gift"],
    'Recipient First Name': ['textbox', 'First name *'],
    'enter gift card amount': ['textbox', 'Please Select The eGift Card Price'],
  } as const;
  // Finds each control by what people perceive, then checks the fixed label on that same element.
  for (const [label, [role, name]] of Object.entries(names)) {
    await expect.element(page.getByRole(role, { name, exact: true })).toHaveAttribute('aria-label', label);
  }
});

it('takes the number of a recipient as phones write it, and says where the gift goes', async () => {
  openPage();
  const [giftDataAdded, changeAddress] = [vi.fn(), vi.fn()];
  const checkoutStatus = status({ gift_data: { is_a_gift: true } });
  show(GiftSelectionComponent, { checkoutStatus, giftDataAdded, deliveredTo: '3 Quay Row', changeAddress });
  const phone = page.getByRole('textbox', { name: /^Phone number/ });
  // One digit short: ten digits, of which the first is the country code. The number is reported as
  // empty and not in part.
  await phone.fill('+1 (914) 555-011');
  expect(giftDataAdded.mock.lastCall![0]).toMatchObject({ phone_number: '' });
  // With the eleventh digit the number is complete and is reported without plus sign and brackets.
  await phone.fill('+1 (914) 555-0114');
  expect(giftDataAdded.mock.lastCall![0]).toMatchObject({ phone_number: '1 914 555-0114' });
  await expect.element(page.getByText('We bring it to 3 Quay Row')).toBeVisible();
  await page.getByRole('button', { name: 'Change address' }).click();
  expect(changeAddress).toHaveBeenCalledOnce();
});

it('takes a new card in a marketplace for the seller of the goods, who has to charge it', () => {
  openPage({ currentMerchant: { id: STORE, is_marketplace: true } });
  // The seller differs from the marketplace that the page belongs to, so the receiver below shows
  // which of the two was taken.
  TestBed.inject(SellerConfig).buyFrom({ id: 77 });
  const opened = vi.spyOn(TestBed.inject(PaymentMethodsService), 'openPaymentMethodSelectionModal');
  // Replaces the real method, so no dialog opens, and answers as if no card had come of it.
  opened.mockResolvedValue(undefined);
  const { componentRef, componentInstance: step } = TestBed.createComponent(PaymentMethodStepComponent);
  // The required input has to be set before openDialog is called, as reading it unset throws.
  componentRef.setInput('checkoutStatus', status({}));
  step.openDialog();
  expect(opened.mock.lastCall![0]).toMatchObject({ receiver: { id: 77, node_type: 'merchant' } });
});

it('reads typed tips as they are meant, and works out shares to the cent', () => {
  const texts = ['12,50', '12.75', '12.', '', '-5', '12345', '1.234', 'ten'];
  // A comma works as a decimal point and an empty text means 0. A minus sign, five digits, three
  // decimals and words are all refused with undefined.
  expect(texts.map(typedAmount)).toEqual([12.5, 12.75, 12, 0, undefined, undefined, undefined, undefined]);
  // Levels come as text and numbers in no order, and are expected back as sorted percentages.
  const merchant = new Merchant({ tip_config: { tip_levels: ['20', 10, '15'], allow_cash_tip: true } });
  // Of 45.50, 15 percent are 6.825, which is written as "6.83"; 20 percent keep their last zero as
  // "9.10".
  expect(tipLevels(merchant, 45.5)).toEqual([
    { key: 'Cash tip' },
    { key: '10%', amount: '4.55' },
    { key: '15%', amount: '6.83' },
    { key: '20%', amount: '9.10' },
  ]);
});

it('takes a later day for a pick-up by the hours of the door', () => {
  const day = { opening: '10:00', closing: '18:00' };
  // Open on Mondays and Wednesdays at the door, with no hours at all for delivery.
  const store = new Merchant({ allow_future_orders: true, business_hours: { mon: day, wed: day }, delivery_hours: {} });
  const days = TestBed.inject(FutureOrders);
  // Without delivery hours there are no days to offer for a delivery, although the door has some.
  expect(days.daysAt(store, 'delivery')).toBeUndefined();
  const open = days.daysAt(store, 'pick_up')!;
  const { earliest, firstOpen, problemOf } = bookableDays('UTC');
  const soon = firstOpen(open);
  // An empty text means that the day has no problem.
  expect([problemOf(soon, open), soon >= earliest]).toEqual(['', true]);
  // The first open day is a Monday or a Wednesday, so the day after it is a Tuesday or a Thursday,
  // and both are closed.
  expect(problemOf(laterDay(soon, 1), open)).toMatch(/^We’re closed on (Tue|Thur)sdays$/);
});

it('plans a later day on the clock of the store, and none on which it is closed', async () => {
  // Every day but Monday has hours.
  const delivery_hours = {
    ...Object.fromEntries(
      ['sun', 'tue', 'wed', 'thu', 'fri', 'sat'].map((day) => [day, { opening: '10:00', closing: '18:00' }]),
    ),
  };
  // Tokyo keeps no summer time, so the offset of +09:00 expected below is right all year.
  openPage({ currentMerchant: { id: STORE, timezone: 'Asia/Tokyo' } });
  const windowSelected = vi.fn();
  const { component } = show(DeliveryTimesComponent, {
    checkoutStatus: {
      ...status({ offer_type: 'delivery', delivery_times: 'Now' }),
      merchant: new Merchant({ id: 77, allow_future_orders: true, delivery_hours }),
    },
    options: ['Now'],
    windowSelected,
  });
  await page.getByRole('button', { name: 'Or choose a future date' }).click();
  const soon = laterDay(storeDay(new Date(), 'Asia/Tokyo'), 14);
  // Moves on to the next Monday, or stays if it is one: a Sunday (0) adds 8 % 7 = 1 day, a Monday
  // 0 and a Saturday 2. The date is thus 14 to 20 days ahead.
  const monday = laterDay(soon, (8 - new Date(`${soon}T12:00Z`).getUTCDay()) % 7);
  await page.getByLabelText('Date').fill(monday);
  await expect.element(page.getByRole('alert')).toHaveTextContent('We don’t deliver on Mondays');
  // A closed day blocks the order and is not reported.
  expect([component.canCheckout(), windowSelected.mock.calls.length]).toEqual([false, 0]);

  const tuesday = laterDay(monday, 1);
  await page.getByLabelText('Date').fill(tuesday);
  // The window spans the opening hours of that Tuesday, written with the offset of the store and
  // not that of the browser.
  const window = { start: `${tuesday}T10:00:00.000+09:00`, end: `${tuesday}T18:00:00.000+09:00` };
  await vi.waitFor(() => expect(windowSelected).toHaveBeenCalledWith(window, false));
  expect(component.canCheckout()).toBe(true);
});

it('writes a phone number while it is typed, and falls back on the stored one', async () => {
  const phoneNumberAdded = vi.fn();
  const stored = { phone_number: '+19145550111' };
  // The number is stored both with the checkout and with the customer.
  const { component } = show(EditPhoneNumberComponent, { checkoutStatus: status(stored, stored), phoneNumberAdded });
  const field = page.getByLabelText('Phone number');
  await expect.element(field).toHaveValue('(914) 555-0111');
  // Showing a stored number must not count as a change.
  expect(phoneNumberAdded).not.toHaveBeenCalled();
  await field.fill('');
  // Emptying the field brings back the stored number, with false as the second value.
  expect(phoneNumberAdded).toHaveBeenLastCalledWith('+19145550111', false);
  await field.fill('212555');
  // A number that was begun is reported as empty; the stored one does not stand in for it.
  expect(phoneNumberAdded).toHaveBeenLastCalledWith('', false);
  expect([wordsOf(component.title()), component.canCheckout()]).toEqual(['Complete your phone number', false]);
  await field.fill('2125550123');
  await expect.element(field).toHaveValue('(212) 555-0123');
  expect(phoneNumberAdded).toHaveBeenLastCalledWith('+12125550123', true);
  await field.fill('+49 30 123456');
  // A number from abroad is passed on in full, but with false, unlike the complete American one
  // above.
  expect(phoneNumberAdded).toHaveBeenLastCalledWith('+4930123456', false);
  // The title comes in pieces: plain words, the flag of the country, and the number in bold with
  // non-breaking spaces.
  expect(component.title()).toEqual([
    { text: 'Phone number: ' },
    { picture: expect.stringMatching(/flags\/DE\.svg$/), className: 'fi fi-de flag' },
    { text: '+49\u00a030\u00a0123456', bold: true },
  ]);
});

it('keeps the birthday with which somebody has asked for offers, and his consent while he looks at it', async () => {
  // Answers each report with a new status, as a parent would. That status holds no birthday, so
  // the one shown later must have been kept by the component.
  const smsMarketingAdded = vi.fn((sms_marketing: boolean) => give({ checkoutStatus: status({ sms_marketing }) }));
  const { give } = show(PromotionalSmsOptInComponent, { checkoutStatus: status({}), smsMarketingAdded });
  await page.getByRole('checkbox').click();
  await page.getByLabelText('Date of birth').fill('1988-04-12');
  await page.getByRole('button', { name: 'Save' }).click();
  // The button with the birthday opens the dialog a second time, and cancelling it must change
  // nothing.
  await page.getByRole('button', { name: '4/12/88' }).click();
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect.element(page.getByRole('button', { name: '4/12/88' })).toBeVisible();
  // Exactly one report: looking at the birthday neither withdraws the consent nor gives it again.
  expect(smsMarketingAdded.mock.calls).toEqual([[true]]);
});

it('still shows how a guest is reached after a reload, also when he gave his address only', async () => {
  // No phone number is given, so the address alone has to be enough for the step to show it.
  const guestCustomerDetails = { emailAddress: 'zed@shop.test', guestCustomerToken: 'g1' };
  show(ContactDetailsComponent, { checkoutStatus: status({ guestCustomerDetails }) });
  await expect.element(page.getByLabelText('Email Address')).toHaveValue('zed@shop.test');
});
