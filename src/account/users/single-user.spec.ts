/*
 * Tests the page of a single user in a browser against a pretended server: a refused load, trying
 * again, a refused and an accepted change, and the way back to the list. It does so once as a user
 * of a business and once as a distributor's user. Each test calls open before it shows the page,
 * and may then change server.refused to decide how the next request ends. The recorded paths tell
 * which entity was asked.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { CustomerManager } from '../../core/customer/customer-manager';
import { CustomerModel } from '../../core/models/customer';
import type { SingleUser } from '../../core/rest/answers';
import { openPage, recordRequests, refusal, show, success } from '../../core/testing';
import { ToastService } from '../../core/toasts/toast.service';
import { ProfilePageComponent } from '../profile/profile-page.component';

const title = page.getByRole('heading', { level: 2 });
const name = page.getByLabelText('Name *');
const save = page.getByRole('button', { name: 'Save Changes' });

/** A server that knows Rita and refuses what it is told to. */
function open(userType: string) {
  // The kind of user is stored before the page is opened, so that it is there from the start.
  localStorage.setItem('qz_currentEntityUserType', userType);
  const actualEntity = { id: 9, type: 'distributor' as const };
  openPage({ portfolioMode: true, actualEntity }, '/profile?section=users&single-user=7&other=1');
  const rita: SingleUser = { id: 7, name: 'Rita', email: 'rita@bar.test', confirmed_at: '2024-01-05' };
  // The handler reads this object at each request, so a test can change the answers while the page
  // is open.
  const server = { refused: '', rita };
  const requests = recordRequests(({ method, path, body }) => {
    if (path.endsWith('users.json')) return success({ users: [], user_count: 0 });
    // Whatever else the page asks for gets an empty answer, so that it cannot disturb the test.
    if (!path.endsWith('/users/7.json')) return success([]);
    // This stands below the other paths, so a refusal hits only the requests for user 7.
    if (server.refused) return refusal(server.refused);
    // The change is kept, so the next GET answers with it, as the page expects when it loads the
    // user again after saving.
    if (method === 'PUT') server.rita = { ...server.rita, ...(body!['entity_params'] as Partial<SingleUser>) };
    return success(server.rita);
  });
  // The customer is 5 and the user shown is 7, so nobody edits himself here. Merchant 52 has to
  // turn up in the path of the request.
  const theo = { id: 5, name: 'Theo', email: 'theo@bar.test', merchant: { id: 52 } };
  TestBed.inject(CustomerManager).updateCustomer(new CustomerModel(theo));
  return { server, sent: () => requests.filter(({ path }) => path.endsWith('/7.json')) };
}

it('shows one user of the business, keeps what was typed when the change is refused, and leads back to all', async () => {
  const { server, sent } = open('merchant_app_user');
  server.refused = 'Not your colleague.';
  show(ProfilePageComponent);
  await expect.element(page.getByRole('alert')).toHaveTextContent('Not your colleague.');
  server.refused = '';
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect.element(name).toHaveValue('Rita');
  await expect.element(title).toHaveTextContent('users/Rita');
  // Rita has a confirmation date and no sign-in, which makes her pending.
  await expect.element(page.getByText('Pending: User has signed up')).toBeVisible();

  const error = vi.spyOn(TestBed.inject(ToastService), 'error').mockReturnValue({ close: vi.fn() });
  await name.fill('Rita Lowe');
  server.refused = 'Ask the owner.';
  await save.click();
  // The refusal arrives some time after the click, hence the polling. The comparison also proves
  // that it was reported exactly once.
  await expect.poll(() => error.mock.calls).toEqual([['Ask the owner.']]);
  // A refused change must not throw away what was typed.
  await expect.element(name).toHaveValue('Rita Lowe');
  server.refused = '';
  await save.click();
  await expect.element(title).toHaveTextContent('users/Rita Lowe');
  // The path proves that the merchant was addressed. toMatchObject lets the body hold more than
  // the name.
  expect(sent().find(({ method }) => method === 'PUT')).toMatchObject({
    path: 'merchants/52/users/7.json',
    body: { entity_params: { name: 'Rita Lowe' } },
  });

  await page.getByRole('button', { name: 'Users', exact: true }).click();
  await expect.element(page.getByRole('searchbox')).toBeVisible();
  // Going back has to drop single-user and everything else that belonged to the one user from the
  // address.
  expect(window.location.search).toBe('?section=users');
});

it('asks the distributor for the user when a sales representative looks', async () => {
  const { sent } = open('distributor_user');
  show(ProfilePageComponent);
  await name.fill('Rita Lowe');
  await save.click();
  await expect.element(title).toHaveTextContent('users/Rita Lowe');
  // The same path is asked for more than once, so a set is compared. One request to a merchant
  // would add a second path and fail the test.
  expect(new Set(sent().map(({ path }) => path))).toEqual(new Set(['distributors/9/users/7.json']));
});
