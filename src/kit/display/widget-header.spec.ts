/*
 * Renders the header in a real browser in three states, one after another: with close alone, for a
 * visitor and for a logged-in customer. Each button is clicked, and its mock must have run once.
 */
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { show } from '../../core/testing';
import { WidgetHeaderComponent } from './widget-header.component';

it('has the buttons that it has an operation for', async () => {
  const [close, doLogin, doLogout] = [vi.fn(), vi.fn(), vi.fn()];
  // Close holds just an icon, so its aria-label names it; a button without that label gives its
  // text.
  const names = () =>
    page
      .getByRole('button')
      .elements()
      .map((button) => button.ariaLabel ?? button.textContent);
  const header = show(WidgetHeaderComponent, { merchantName: 'Find a store near you', close });
  await page.getByRole('button', { name: 'Close' }).click();
  expect(close).toHaveBeenCalledOnce();
  expect(names()).toEqual(['Close']);
  // Taken away first, since the queries search the whole page.
  header.remove();

  const given = { showLogin: true, doLogin, doLogout, profileImage: () => 'data:,' };
  const visitor = show(WidgetHeaderComponent, { ...given, loggedIn: () => false });
  await page.getByRole('button', { name: 'Login' }).click();
  expect(doLogin).toHaveBeenCalledOnce();
  // The picture's operation is given here too, but only the logged-in branch draws it.
  expect(page.getByAltText('Profile Image').query()).toBeNull();
  visitor.remove();

  show(WidgetHeaderComponent, { ...given, loggedIn: () => true });
  await page.getByRole('button', { name: 'Logout' }).click();
  expect(doLogout).toHaveBeenCalledOnce();
  await expect.element(page.getByAltText('Profile Image')).toBeInTheDocument();
});
