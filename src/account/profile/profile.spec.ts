/*
 * Renders the account's components in a real browser, answers their requests from the test, and
 * checks what is shown, what is sent and what becomes of the address. A typical test calls
 * `openPage` with a configuration and an address, `recordRequests` with a handler for the answers,
 * `become` to sign somebody in, and then `show`, so that address, answers and customer are in
 * place when the component starts. The recorded requests grow while the test runs, which is why
 * many expectations poll. `CustomerManager` is the state they share: calling `become` again later
 * plays a sign-out or a change of customer.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { CustomerManager } from '../../core/customer/customer-manager';
import { CustomerModel } from '../../core/models/customer';
import { openPage, recordRequests, refusal, show, success } from '../../core/testing';
import { ToastService } from '../../core/toasts/toast.service';
import { latestBirthday } from '../../kit/age/of-age';
import { ProfilePageService } from '../../kit/navigation/profile-page.service';
import { pageExit } from '../../shared/leave-page';
import { laterDay } from '../../shared/store-time';
import { ProfilePageMyDetailsComponent } from './details/profile-page-my-details.component';
import { ProfileIconComponent } from './icon/profile-icon.component';
import { NotificationPreferencesComponent } from './preferences/notification-preferences.component';
import { ProfilePageComponent } from './profile-page.component';
import { ProfilePageTitleComponent } from './profile-page-title.component';
import { ResetPasswordPageComponent } from './reset/reset-password-page.component';
import { creditProgress, creditText } from './store-credit/credit-text';
import { DistributorStorePickerComponent } from './store-picker/distributor-store-picker.component';

/**
 * The tests spread this record to vary one field, and expect its values as text further down, such
 * as 'Ann Lee' and '(914) 555-0111'. A change here has to be made there too.
 */
const ann = { id: 1, name: 'Ann Lee', email: 'ann@x.test', phone_number: '+19145550111', date_of_birth: '1990-05-01' };
/**
 * Without an id, as in `become({})`, the customer is a visitor who has not signed in.
 */
const become = (record: object) => TestBed.inject(CustomerManager).updateCustomer(new CustomerModel({ ...record }));
/**
 * Without `exact`, names match by part and in any case, so 'PROFILE' would also find 'Customer
 * Profile'.
 */
const button = (name: string) => page.getByRole('button', { name, exact: true });

// Really leaving would take the browser away from the running test. True tells the caller that the
// page is being left, and the spy keeps the addresses.
beforeEach(() => vi.spyOn(pageExit, 'leave').mockReturnValue(true));

describe('my details', () => {
  // `answer` decides only about requests to `users/customer.json`; others succeed with an empty
  // object. What comes back is a function, not a list, so that each poll filters the requests made
  // up to then.
  const open = (answer: () => ReturnType<typeof success>, person = ann) => {
    openPage({}, '/profile');
    const requests = recordRequests(({ path }) => (path.endsWith('users/customer.json') ? answer() : success({})));
    become(person);
    show(ProfilePageMyDetailsComponent, { customer: new CustomerModel(person) });
    return () => requests.filter(({ path }) => path.endsWith('users/customer.json')).map(({ body }) => body);
  };

  // The chosen day goes out as midnight UTC. Taken as local midnight, 1990-05-02 would become
  // 04:00Z in New York, and in Berlin 22:00Z of the day before.
  it('sends a birthday as the day that was chosen, wherever the phone is, and keeps it when it is refused', async () => {
    const sent = open(() => refusal('Not now'));
    const error = vi.spyOn(TestBed.inject(ToastService), 'error').mockReturnValue({ close: vi.fn() });
    const birthday = page.getByLabelText('Date of Birth');
    await expect.element(birthday).toHaveValue('1990-05-01');
    await expect.element(page.getByLabelText('Phone *')).toHaveValue('(914) 555-0111');
    await birthday.fill('1990-05-02');
    await button('Save Changes').click();
    await expect.poll(() => error.mock.calls).toEqual([['Not now']]);
    // Exactly one body: a refused save is not sent again. The phone number, shown as (914)
    // 555-0111, is back in its stored form.
    expect(sent()).toEqual([
      expect.objectContaining({ date_of_birth: '1990-05-02T00:00:00.000Z', phone_number: '+19145550111' }),
    ]);
    // The customer still has 1990-05-01, but the form must not throw away what was typed.
    await expect.element(birthday).toHaveValue('1990-05-02');
  });

  // Ten digits with dots are a number and go out with +1 in front. Six digits are not, so
  // `phone_number` stays undefined, yet the new name is saved: an old number that nobody touched
  // does not block the form, unlike one typed in the next test.
  it.each([
    ['914.555.0111', '(914) 555-0111', '+19145550111'],
    ['914 555', '914555', undefined],
  ])('saves the stored number %s along with the rest when it is one', async (stored, shown, phone_number) => {
    const sent = open(() => success(ann), { ...ann, phone_number: stored });
    await expect.element(page.getByLabelText('Phone *')).toHaveValue(shown);
    await page.getByLabelText('Name *').fill('Ann');
    await button('Save Changes').click();
    await expect.poll(sent).toEqual([expect.objectContaining({ name: 'Ann' })]);
    expect((sent()[0] as { phone_number?: string }).phone_number).toBe(phone_number);
  });

  it('saves nothing while a field can not be meant', async () => {
    const sent = open(() => success(ann));
    const birthday = page.getByLabelText('Date of Birth');
    // The first day that is too late, worked out from the limit so that the test does not age.
    await birthday.fill(laterDay(latestBirthday(), 1));
    await expect.element(page.getByText("Can't set date to below 21 years of age")).toBeVisible();
    await button('Save Changes').click();
    // The birthday is made good again first, so that the phone number alone stops the second save.
    await birthday.fill('1990-05-01');
    await page.getByLabelText('Phone *').fill('914 555');
    await button('Save Changes').click();
    await expect.element(page.getByText('Please enter a valid phone number')).toBeVisible();
    // The message about the phone is awaited before this, so the empty list is not just read too
    // early.
    expect(sent()).toEqual([]);

    await page.getByLabelText('Phone *').fill('(914) 555-0112');
    await page.getByLabelText('Name *').fill(' ');
    // Filling does not leave the field; Tab does, and that is when a blank name gives way to the
    // old one.
    await userEvent.keyboard('{Tab}');
    await expect.element(page.getByLabelText('Name *')).toHaveValue('Ann Lee');
    await button('Save Changes').click();
    // One body in all, which also shows that the two earlier presses have sent nothing late.
    await expect.poll(sent).toEqual([expect.objectContaining({ phone_number: '+19145550112' })]);
  });
});

it('sends the last choice of notifications last, and shows each customer his own', async () => {
  openPage({}, '/profile');
  const answers: (() => void)[] = [];
  const saved: unknown[] = [];
  recordRequests(({ path, method, body }) => {
    if (!path.endsWith('notification_preference')) return success({});
    if (method === 'GET') {
      // Looked up at each request, so the answer follows whoever is signed in at that moment:
      // customer 1 has email on, customer 2 has no channel.
      const email = TestBed.inject(CustomerManager).getCustomer().id === 1 ? ['email'] : [];
      return success({ promotional_channels: email, topics: [{ tag: 'wine', name: 'Wine', subscribed: true }] });
    }
    saved.push(body);
    // A save stays open until the test calls its entry in `answers`, which lets a second choice be
    // made while the first is still under way.
    return new Promise((resolve) => answers.push(() => resolve(success({}))));
  });
  become(ann);
  show(NotificationPreferencesComponent);
  await expect.element(button('Email')).toHaveAttribute('aria-pressed', 'true');
  await button('SMS').click();
  await button('Save Preferences').click();
  await button('Unsubscribe All').click();
  // Two choices are made but one request is out. Sent side by side, the older one could arrive
  // last and win.
  await expect.poll(() => answers.length).toBe(1);
  // Only this answer lets the second request go. The list below must match in length too, so
  // neither choice is lost or sent twice.
  answers[0]!();
  await expect
    .poll(() => saved)
    .toMatchObject([
      { promotional_channels: ['email', 'sms'], update_whole_chain: true },
      { promotional_channels: [], topics: [{ tag: 'wine', subscribed: false }] },
    ]);
  answers[1]!();

  become({ ...ann, id: 2 });
  // Customer 1 has just unsubscribed from everything, so a ticked 'Wine' can only come from a
  // fresh answer for customer 2.
  await expect.element(page.getByRole('checkbox', { name: 'Wine' })).toBeChecked();
  await expect.element(button('Email')).toHaveAttribute('aria-pressed', 'false');
});

// The parameter is found by its value, which equals the `token` input, and not by its name;
// `from=mail` has another value and stays.
it('takes the token of a forgotten password out of the address, and remembers no kind of user that is none', async () => {
  openPage({}, '/reset-password?reset_password_token=secret&from=mail');
  show(ResetPasswordPageComponent, { token: 'secret', user_type: 'admin' });
  await expect.poll(() => window.location.search).toBe('?from=mail');
  // The component deals with the user type before it clears the address, so once the address has
  // changed, null means that 'admin' was turned down.
  expect(localStorage.getItem('qz_currentEntityUserType')).toBeNull();
  show(ResetPasswordPageComponent, { token: 'secret', user_type: 'distributor_user' });
  await expect.poll(() => localStorage.getItem('qz_currentEntityUserType')).toBe('distributor_user');
});

it('says of both fields for a new password why it was refused', async () => {
  openPage({}, '/reset-password');
  recordRequests(() => refusal('The two passwords are not the same.'));
  show(ResetPasswordPageComponent, { token: 'secret' });
  const fields = ['New Password *', 'Confirm New Password *'].map((label) =>
    page.getByLabelText(label, { exact: true }),
  );
  // The index makes the passwords 'corkscrew-0' and 'corkscrew-1'. `handleSubmit` does not compare
  // them but sends both, and the refusal comes from the answer.
  for (const [place, field] of fields.entries()) await field.fill(`corkscrew-${place}`);
  await button('Reset my Password').click();
  for (const field of fields) {
    await expect.element(field).toHaveAccessibleDescription('The two passwords are not the same.');
    await expect.element(field).toHaveAttribute('aria-invalid', 'true');
  }
});

it('switches to one business at a time', async () => {
  openPage({ portfolioMode: true, actualEntity: { id: 9, type: 'distributor' } }, '/profile');
  const switches: unknown[] = [];
  recordRequests(({ path, method, body }) => {
    if (!path.endsWith('merchants.json')) return success({});
    if (method === 'GET') return success(['A', 'B', 'C'].map((name, index) => ({ id: index + 1, name })));
    switches.push(body);
    return refusal('Not yours');
  });
  const error = vi.spyOn(TestBed.inject(ToastService), 'error').mockReturnValue({ close: vi.fn() });
  // The id is the text '3' here and the number 3 in the list, and both must count as the same
  // business.
  become({ ...ann, merchant: { id: '3', name: 'C' } });
  show(DistributorStorePickerComponent);
  // C is last in the answer but first on the page, as the current business. The first button to
  // select one therefore belongs to A, with id 1.
  await expect.element(page.getByRole('article').first()).toHaveTextContent('C');
  await page.getByRole('button', { name: 'Select this Store' }).first().dblClick();
  await expect.poll(() => error.mock.calls).toEqual([['Not yours']]);
  // The double click presses twice, yet one switch goes out, since the first is still waiting for
  // its answer.
  expect(switches).toMatchObject([{ merchant_id: 1 }]);
  expect(TestBed.inject(CustomerManager).getCustomer().merchant?.name).toBe('C');
});

it('goes on with the business that the server has switched to, though nobody heard of it', async () => {
  openPage({ portfolioMode: true, actualEntity: { id: 9, type: 'distributor' } }, '/profile');
  recordRequests(({ path, method }) => {
    // Asked after the failed switch, this tells which business the server really has: A, although
    // the page still believes in B.
    if (path.endsWith('current_user.json')) {
      return success({ merchant_app_user: { ...ann, merchant: { merchant: { id: 1, name: 'A' } } } });
    }
    if (method === 'GET') return success(['A', 'B'].map((name, index) => ({ id: index + 1, name })));
    // Fails the way `fetch` does without a connection, which leaves open whether the request has
    // arrived.
    throw new TypeError('The line is cut.');
  });
  become({ ...ann, merchant: { id: '2', name: 'B' } });
  show(DistributorStorePickerComponent);
  await page.getByRole('button', { name: 'Select this Store' }).click();
  await expect.poll(() => TestBed.inject(CustomerManager).getCustomer().merchant?.name).toBe('A');
});

it('leads visitors to the login and opens the menu for customers, which a click elsewhere and Escape close', async () => {
  openPage({}, '/shop');
  recordRequests(() => success([]));
  show(ProfileIconComponent);
  // Who presses before anybody is known, and once more since nothing has come, gets his answer then.
  await button('Customer Profile').click();
  await button('Customer Profile').click();
  // Nobody is known yet, neither customer nor visitor, so there is no telling whether to open the
  // menu or the login.
  expect(pageExit.leave).not.toHaveBeenCalled();
  become({});
  await expect.poll(() => vi.mocked(pageExit.leave).mock.calls[0]?.[0]).toMatch(/\/profile$/);
  await button('Customer Profile').click();
  // One call for the two early presses together and one for the press just made.
  expect(pageExit.leave).toHaveBeenCalledTimes(2);

  become(ann);
  await button('Customer Profile').click();
  await expect.element(button('My Details')).toBeVisible();
  // A direct `click()` on the element, so it does not matter what lies over it at its middle.
  (document.querySelector('[data-hook=qz-profile-icon-outside]') as HTMLElement).click();
  await expect.element(button('My Details')).not.toBeInTheDocument();
  await button('Customer Profile').click();
  await expect.element(button('My Details')).toBeVisible();
  await userEvent.keyboard('{Escape}');
  await expect.element(button('My Details')).not.toBeInTheDocument();

  // Nor is a press lost that comes while the menu still closes.
  await button('Customer Profile').click();
  await expect.element(button('My Details')).toBeVisible();
  // No await stands between the key and the click, so the click comes before the menu can have
  // finished closing. `userEvent` would give it time.
  document.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }));
  (document.querySelector('[data-hook=profile-icon-button]') as HTMLElement).click();
  await expect.element(button('Customer Profile')).toHaveAttribute('aria-expanded', 'true');
});

// An open item is named after its list, an invoice by its external number INV-5 and not by its id
// 5. A list has its count of 3 behind it instead.
it.each([
  ['/profile?section=order_history_item&item_id=1234567890', {}, 'Order history / Order #12345678'],
  ['/profile?section=invoice_item&item_id=5', { id: 5, external_invoice_id: 'INV-5' }, 'Invoices / Invoice #INV-5'],
  ['/profile?section=payments&sub_section=invoices', undefined, 'Billing (3)'],
  ['/profile?section=store_credit', undefined, 'Store Credit (3)'],
  ['/profile?section=addresses', undefined, 'addresses / Home (3)'],
])('titles %s', async (address, item, title) => {
  openPage({}, address);
  const profile = TestBed.inject(ProfilePageService);
  profile.setCurrentOptionFromUrl();
  profile.setItemsCount(3);
  profile.setActiveItem(item);
  // Only the row for addresses has a further step in its title, between the section and the count.
  if (address.endsWith('addresses')) profile.breadCrubmbs = ['Home'];
  show(ProfilePageTitleComponent);
  await expect.element(page.getByRole('heading')).toHaveTextContent(title);
});

it('writes credit as the store counts it', () => {
  const points = { store_credit_points_mode: true, store_credit_points_factor: 100 };
  // The third argument turns the amount into points: 2.5 times the factor of 100 is 250. Without
  // it the amount keeps its two decimals.
  expect([creditText(2.5, points, true), creditText(2.5, points)]).toEqual(['250 Points', '2.50 Points']);
  // Money without cents is written without decimals, the minus stands behind the dollar sign, and
  // an unknown amount gives an empty text rather than $0.
  expect([creditText(-5, {}, true), creditText(12, {}), creditText(undefined, {})]).toEqual(['$-5', '$12', '']);
  // The share of the first number in the sum of both: 5 of 20 is 25%. 30 of 20 would be 150% and
  // stops at 100%, and 0 of 0 gives 0% instead of NaN.
  expect([creditProgress(5, 15), creditProgress(30, -10), creditProgress(0, 0)]).toEqual([
    '25.00%',
    '100.00%',
    '0.00%',
  ]);
});

describe('the account page', () => {
  // Every request gets an empty list, so sections open without content. The address must be set
  // before `show`, as the page picks its section from it.
  const open = (configuration: Parameters<typeof openPage>[0], address: string) => {
    openPage(configuration, address);
    const requests = recordRequests(() => success([]));
    become(ann);
    return { requests, shown: show(ProfilePageComponent, { goBackCallback: vi.fn() }) };
  };

  it('is a menu in the phone app, which a section covers until it is closed', async () => {
    open({ isMobileApp: true }, '/index.html?section=addresses');
    // The address already names this section, but in the app the menu comes first and the section
    // opens on a press.
    await button('Addresses').click();
    await expect.element(button('Add New Address')).toBeVisible();
    // 'Logout' stands for the menu here: gone while a section covers it, back once that is closed.
    await expect.element(button('Logout')).not.toBeInTheDocument();
    await button('Back to the menu').click();
    await expect.element(button('Logout')).toBeVisible();
    expect(window.location.pathname).toBe('/index.html');
  });

  it('greets who signs in again in a panel with a closed menu', async () => {
    openPage();
    recordRequests(() => success([]));
    become(ann);
    show(ProfilePageComponent, { isInPanel: true });
    await button('PROFILE').click();
    await expect.element(button('PROFILE')).toHaveAttribute('aria-expanded', 'true');
    become({});
    // Waits until the sign-out is on the page. Without this, both changes of customer could be
    // drawn as one and the menu would never go away.
    await expect.element(button('PROFILE')).not.toBeInTheDocument();
    become(ann);
    await expect.element(button('PROFILE')).toHaveAttribute('aria-expanded', 'false');
  });

  it('shows the section that was chosen in the open menu of a phone', async () => {
    await page.viewport(390, 600);
    openPage();
    recordRequests(() => success([]));
    become(ann);
    const { element } = show(ProfilePageComponent, { isInPanel: true });
    // The page goes on below the account.
    element.style.paddingBottom = '800px';
    await button('PROFILE').click();
    // Measures anew at each poll, from the top edge of the window, which is 600 pixels high.
    const titleAt = () => element.querySelector('h2')!.getBoundingClientRect().top;
    // The open menu pushes the title into the lower part of the window; choosing a section must
    // bring it up into view.
    await expect.poll(titleAt).toBeGreaterThan(400);
    await button('Addresses').click();
    await expect.poll(titleAt).toBeLessThan(400);
  });

  it('stands on a page about something else as part of it, also when a link of its own is followed', async () => {
    const leave = vi.spyOn(pageExit, 'leave').mockReturnValue(true);
    // `section=soups` belongs to the recipes. The account must not take it for one of its own, so
    // it starts with My Details, and must not overwrite it either.
    open({}, '/recipes?section=soups');
    await expect.element(button('My Details')).toHaveAttribute('aria-pressed', 'true');
    expect(document.activeElement).toBe(document.body);
    TestBed.inject(ProfilePageService).goToItem('order_history_item', 77);
    await page.getByRole('link', { name: 'Order history' }).click();
    // The pattern minds its case, so it fits the heading of the list but not the title of a single
    // order, which begins with 'Order history'.
    await expect.element(page.getByRole('heading', { name: /^ ?order history/ })).toBeVisible();
    expect(window.location.pathname + window.location.search).toBe('/recipes?section=soups');
    expect(leave).not.toHaveBeenCalled();
  });

  it('leaves the focus alone while it opens, and shows where an open invoice belongs', async () => {
    open({}, '/profile?section=invoice_item&item_id=5');
    // An open invoice has no button of its own in the menu, so the one for its list is marked.
    await expect.element(button('Invoices')).toHaveAttribute('aria-pressed', 'true');
    expect(document.activeElement).toBe(document.body);
    await button('My Details').click();
    // Focus moves to the heading only after a choice in the menu; on opening it stays on the body.
    await expect.element(page.getByRole('heading', { name: 'my details' })).toHaveFocus();
  });

  it('shows an order again to who signs in again, and to somebody else his own ones', async () => {
    openPage({}, '/profile?section=order_history_item&item_id=77');
    // Evaluated when a request comes in, so order 77 is found for Ann and refused to customer 2.
    const isHis = () => TestBed.inject(CustomerManager).getCustomer().id === ann.id;
    const requests = recordRequests(({ path }) => {
      if (path.endsWith('order_history/77.json'))
        return isHis() ? success({ id: '77', single_product_orders: [] }) : refusal('No such order');
      return success([]);
    });
    const orders = () => requests.filter(({ path }) => path.endsWith('/77.json')).length;
    become(ann);
    show(ProfilePageComponent);
    await expect.poll(orders).toBe(1);
    become({});
    await expect.element(button('Logout')).not.toBeInTheDocument();
    become(ann);
    // The same customer is back, so the address still holds and the order is fetched a second
    // time.
    await expect.poll(orders).toBe(2);
    await expect.element(page.getByRole('heading', { name: 'Order #77' })).toBeVisible();
    become({});
    await expect.element(button('Logout')).not.toBeInTheDocument();
    become({ ...ann, id: 2 });
    await expect.element(page.getByRole('heading', { name: /^ ?order history/ })).toBeVisible();
    // Somebody else lands on the list, and `item_id` is gone from the address, so a reload does
    // not ask for Ann's order.
    expect(window.location.search).toBe('?section=order_history');
  });

  it('leads on from the address of an entry that only gathers others', async () => {
    const { shown } = open({}, '/profile?section=payments');
    await shown.settled();
    // Keeps the search within the content, since the menu may have a button 'Invoices' as well.
    const content = page.elementLocator(shown.element.querySelector('#profile-content')!);
    await content.getByRole('button', { name: 'Invoices' }).click();
    await expect.element(page.getByRole('heading', { name: 'Billing' })).toHaveFocus();
    expect(window.location.search).toContain('sub_section=invoices');
  });

  it('lists nothing that leads nowhere, and asks for no section that the customer has not', async () => {
    const { requests } = open({}, '/profile?section=users&single-user=4');
    // Ann has no section for users, so My Details opens instead. Waiting for its field makes sure
    // that the page has chosen before the requests are counted.
    await expect.element(page.getByLabelText('Name *')).toHaveValue('Ann Lee');
    expect(requests.filter(({ path }) => path.includes('/users/'))).toEqual([]);
    // `PROFILE_SECTIONS` has no row for lists, so the menu leaves the entry out.
    await expect.element(button('My Lists')).not.toBeInTheDocument();
  });
});
