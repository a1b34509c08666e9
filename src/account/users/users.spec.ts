/*
 * Runs the user pages in a browser against a small pretend server and checks both what is shown
 * and what was sent. Before each test the server's state is reset: the listed users, the one saved
 * user, the refusals and the record of requests. A test opens an address as a certain type of
 * user, shows a component, works it through its visible controls and may change the server's state
 * midway. Leaving the page is replaced by a spy where a test expects it, so the target address can
 * be read.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { CustomerManager } from '../../core/customer/customer-manager';
import { CustomerModel } from '../../core/models/customer';
import type { BusinessUser, ListedUser } from '../../core/rest/answers';
import { type SentRequest, openPage, recordRequests, refusal, show, success, tapTwice } from '../../core/testing';
import { pageExit } from '../../shared/leave-page';
import { ProfilePageUsersComponent } from './profile-page-users.component';
import { UserAccountStatusService } from './user-account-status.service';
import { UserItemComponent } from './user-item.component';

/**
 * The ids are the places in the list: Admin is 0, Auditor 1 and Buyer 2. Admin's 0 also shows that
 * a falsy id gets sent.
 */
const ROLES = ['Admin', 'Auditor', 'Buyer'].map((name, id) => ({ id, name }));
const RITA: BusinessUser = {
  id: 7,
  name: 'Rita',
  email: 'rita@bar.test',
  phone: '',
  user_permissions_role: ROLES[2],
  entity_metadata: { notification_settings: { promotional_channels: ['sms', 'email'] } },
};

/** What the server refuses, by the end of the path, and why. */
let refused: Readonly<Record<string, string>> = {};
let listed: readonly ListedUser[] = [];
let saved = RITA;
let requests: SentRequest[] = [];

const customer = (name = 'Theo') => new CustomerModel({ id: 5, name, merchant: { id: 52 } });
const field = (name: string) => page.getByRole('textbox', { name, exact: true });
/**
 * A locator looks for its element anew at each use, so one constant serves all tests.
 */
const update = page.getByRole('button', { name: 'Update' });
const sent = (method: string) => requests.filter((request) => request.method === method);

beforeEach(() => {
  refused = {};
  listed = [{ id: 7, user_name: 'Rita', user_email: 'rita@bar.test' }];
  saved = RITA;
  requests = recordRequests(({ method, path, body }) => {
    // Only the last part of the path counts: merchants/52/my_wholesale_users.json becomes
    // my_wholesale_users.json. A refusal of users.json therefore doesn't touch that list.
    const end = path.split('/').at(-1)!;
    // fetch reports a broken connection as a TypeError, unlike a refusal, which is an answer.
    if (refused[end] === 'lost') throw new TypeError('no line');
    if (refused[end]) return refusal(refused[end]);
    if (end === 'roles.json') return success(ROLES);
    if (end.endsWith('users.json') && method === 'GET') return success({ users: listed, user_count: listed.length });
    // Changes are merged into the saved user, so later answers contain them and a test can read
    // them from saved.
    if (end === '7.json' && method === 'PUT') saved = { ...saved, ...(body!['entity_params'] as BusinessUser) };
    return success(saved);
  });
});

function open(address: string, userType = 'merchant_app_user'): void {
  localStorage.setItem('qz_currentEntityUserType', userType);
  const actualEntity = { id: 9, type: 'distributor' as const };
  openPage(
    {
      portfolioMode: true,
      actualEntity,
      supplyLinkData: { entity_metadata: { can_pay_invoices: true } },
    },
    address,
  );
  // The merchant id 52 of this customer is what the paths of a business's requests contain.
  TestBed.inject(CustomerManager).updateCustomer(customer());
}

// Each row holds the end of the test's title, the fields that matter and the expected tooltip. The
// second row differs from the first only in the missing signed_in_to_target, which turns a login
// time into a note that he never came to this website.
it.each<[string, Partial<ListedUser>, string | undefined]>([
  [
    'here',
    { last_sign_in_at: '2024-01-05T15:07', signed_in_to_target: true },
    'Active | Last Logged In: Friday, Jan 5, 2024 3:07 PM',
  ],
  ['elsewhere', { last_sign_in_at: '2024-01-05T15:07' }, 'Active | User is active but never logged in to your website'],
  [
    'in the shop’s own books',
    { entity_metadata: { user_last_sign_in_at: '2024-01-05T15:07', user_sign_in_count: 1 } },
    'Active | Last Logged In: Friday, Jan 5, 2024 3:07 PM',
  ],
  [
    'not yet',
    { confirmed_at: '2024-01-05T15:07' },
    "Pending: User has signed up and confirmed their email, but hasn't logged in yet",
  ],
  [
    'not even confirmed',
    { confirmation_sent_at: '2024-01-05T15:07' },
    'Pending: Confirmation email sent at: Friday, Jan 5, 2024 3:07 PM',
  ],
  ['never invited', {}, undefined],
])('tells how far a user has come who signed in %s', (_where, user, tooltip) => {
  // A user without a status and one whose status has no tooltip both give undefined here.
  expect(TestBed.inject(UserAccountStatusService).getStatus({ id: 1, ...user })?.tooltip).toBe(tooltip);
});

it('lists the people of the business to its users, and those of the distributor to his representatives', async () => {
  open('/profile?section=users&query=bar');
  const list = show(ProfilePageUsersComponent, { customer: customer() });
  await expect
    .element(page.getByRole('link', { name: 'Rita', exact: true }))
    .toHaveAttribute('href', expect.stringMatching(/section=user&item_id=7$/));
  // Several fields of the listed user are empty, and a locator that matches more than one element
  // would fail without first().
  await expect.element(page.getByText('Missing').first()).toBeVisible();
  const asked = Object.fromEntries(requests[0]!.query);
  expect(requests[0]!.path).toBe('merchants/52/my_wholesale_users.json');
  expect(asked).toMatchObject({
    target_entity: '9_distributor',
    'ransack_criteria[user_email_cont]': 'bar',
    'ransack_criteria[blocked_eq]': 'false',
    'ransack_criteria[deleted_eq]': 'false',
  });
  // The first list has to go, or its link and button would still be found below.
  list.remove();

  open('/profile?section=users', 'distributor_user');
  show(ProfilePageUsersComponent, { customer: customer() });
  // Waiting for the address first makes sure that the list has loaded; the checks for absence
  // would pass on an empty page too.
  await expect.element(page.getByText('rita@bar.test')).toBeVisible();
  await expect.element(page.getByRole('link', { name: 'Rita' })).not.toBeInTheDocument();
  await expect.element(page.getByRole('button', { name: 'Add User' })).not.toBeInTheDocument();
  // The requests of the first list are still in the record, so the latest one is the one to look
  // at.
  expect(requests.at(-1)!.path).toBe('distributors/9/users.json');
  expect(JSON.stringify(requests.at(-1)!.query)).not.toMatch(/order|blocked|deleted/);
});

it('keeps what was typed when the server refuses a new user, and finds him when only the answer got lost', async () => {
  const leave = vi.spyOn(pageExit, 'leave').mockReturnValue(true);
  open('/profile?section=users');
  show(ProfilePageUsersComponent, { customer: customer() });
  await page.getByRole('button', { name: 'Add User' }).click();
  await expect.element(update).toBeDisabled();
  await field('Name').fill('Ann');
  await field('Email').fill('ann');
  await page.getByRole('combobox').selectOptions('Buyer');
  // Name and role are filled in by now, so the incomplete address alone keeps the button disabled.
  await field('Name').click();
  await expect.element(page.getByText('Please enter a valid email address')).toBeVisible();
  await expect.element(update).toBeDisabled();
  await field('Email').fill('ann@bar.test');
  refused = { 'users.json': 'Only an administrator may add users.' };
  // Two quick taps must lead to one request, which the count of POSTs below confirms.
  await tapTwice(update);
  await expect.element(page.getByRole('alert')).toHaveTextContent('Only an administrator may add users.');
  await expect.element(field('Name')).toHaveValue('Ann');
  expect(sent('POST')).toHaveLength(1);
  expect(sent('POST')[0]!.body).toMatchObject({
    entity_params: { name: 'Ann', email: 'ann@bar.test', phone_number: '', user_permissions_role_id: 2 },
  });

  // The request now fails without an answer, while the list already has Ann: the server created
  // her, but nobody was told.
  refused = { 'users.json': 'lost' };
  listed = [...listed, { id: 8, user_name: 'Ann', user_email: 'ann@bar.test' }];
  await update.click();
  await vi.waitFor(() => expect(leave).toHaveBeenCalled());
  // The server's usual answer to a POST would be Rita with id 7, so the 8 can only come from the
  // search.
  expect(String(leave.mock.calls[0]![0])).toContain('section=user&item_id=8');
});

it('says which part of a change was refused, saves the rest, and keeps what is typed when the customer changes', async () => {
  open('/profile?section=user&item_id=7');
  show(UserItemComponent);
  await field('Name').fill('Rita Lowe');
  await page.getByRole('combobox').selectOptions('Admin');
  await page.getByRole('switch', { name: 'Email' }).click();
  // A customer update arrives in the middle of typing and must not reset the form.
  TestBed.inject(CustomerManager).updateCustomer(customer('Theodore'));
  await expect.element(field('Name')).toHaveValue('Rita Lowe');
  // Name, role and notifications travel in separate requests. Only the role's is refused, so the
  // other two have to get through.
  refused = { 'update_role.json': 'Ask the owner.' };
  await update.click();
  await expect.element(page.getByRole('alert')).toHaveTextContent('The role could not be saved: Ask the owner.');
  await expect.element(page.getByRole('combobox')).toHaveDisplayValue('Admin');
  expect(saved.name).toBe('Rita Lowe');
  expect(sent('PATCH')[0]!.body).toMatchObject({ notification_settings: { promotional_channels: ['sms'] } });

  refused = {};
  await update.click();
  await expect.element(page.getByText('Changes updated')).toBeVisible();
  // The refused role was still chosen in the form, so the second click sends it without choosing
  // again.
  expect(sent('PUT').at(-1)!.body).toMatchObject({ role_ids: [0] });
  await expect.element(update).toBeDisabled();
});

it('leaves a role that a business can’t give as it is', async () => {
  // Auditor is not among the roles offered here, yet the user already has it.
  saved = { ...RITA, user_permissions_role: ROLES[1] };
  open('/profile?section=user&item_id=7');
  show(UserItemComponent);
  await field('Name').fill('Rita Lowe');
  await expect.element(page.getByRole('option', { name: 'Auditor' })).not.toBeInTheDocument();
  // The key goes to the name field that was just filled, which submits the form without the
  // button.
  await userEvent.keyboard('{Enter}');
  await expect.element(page.getByText('Changes updated')).toBeVisible();
  // A single PUT means that no separate role change was sent; the old role id 1 goes along with
  // the name.
  expect(sent('PUT')).toHaveLength(1);
  expect(sent('PUT')[0]!.body).toMatchObject({ entity_params: { user_permissions_role_id: 1 } });
});

it('goes back to the list once a user is deleted, and says why he is not', async () => {
  const leave = vi.spyOn(pageExit, 'leave').mockReturnValue(true);
  open('/profile?section=user&item_id=7');
  show(UserItemComponent);
  const remove = async () => {
    await page.getByRole('button', { name: 'Delete' }).click();
    await page.getByRole('button', { name: 'Confirm' }).click();
  };
  // The refusal below goes by the path alone and would also hit the loading of user 7, so the form
  // has to be there first.
  await expect.element(update).toBeVisible();
  refused = { '7.json': 'Your business needs an administrator.' };
  await remove();
  await expect.element(page.getByRole('alert')).toHaveTextContent('Your business needs an administrator.');
  expect(leave).not.toHaveBeenCalled();
  refused = {};
  await remove();
  // Until leave is called, the optional access yields undefined, which doesn't match, so waitFor
  // tries again.
  await vi.waitFor(() => expect(String(leave.mock.calls[0]?.[0])).toMatch(/section=users$/));
});
