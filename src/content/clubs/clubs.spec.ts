/*
 * Tests the club components in a real browser, against recorded requests in place of a server.
 * Most tests open a page with a store, set what the requests answer, show a component and then
 * check what is visible, what was asked for, or where the page would have gone. Leaving is
 * replaced by a spy before each test, so a click that navigates is recorded and the test page
 * stays.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { STORE, openPage, recordRequests, refusal, show, success } from '../../core/testing';
import { pageExit } from '../../shared/leave-page';
// Loaded ahead: the calls would wait for them while they are compiled.
import '../../core/rest/calls/later-calls';
import { ClubContainerComponent } from './container/club-container.component';
import { ClubsListComponent } from './list/clubs-list.component';
import { WineClubsComponent } from './page/wine-clubs.component';

/**
 * The given fields come last and win over the defaults, as with a null display_amount.
 */
const club = (id: string, fields: object = {}) => ({
  ...{ id, name: `Club ${id}`, display_amount: '25.5', cycle_friendly_name: 'Monthly' },
  description: '<p>Two&nbsp;<b>reds</b></p>',
  ...fields,
});
/**
 * The chain's id differs from the store's, so the 7 in the requested paths proves that the chain
 * is asked. The script is there to show that it doesn't survive.
 */
const currentMerchant = {
  ...{ id: STORE, chain: { id: 7 } },
  wine_club: { name: 'Our clubs', information: 'Leave <b>any time</b><script>alert(1)</script>' },
};

let leave: ReturnType<typeof vi.spyOn>;
beforeEach(() => {
  leave = vi.spyOn(pageExit, 'leave').mockReturnValue(true);
});

// Club b is subscribed already, so the one Subscribe Now button belongs to club a. Three clicks
// must give exactly three addresses: the button's click must not open the club's page as well.
it('leads to a club from anywhere on its card, and into it only by its button', async () => {
  openPage({ currentMerchant });
  const requests = recordRequests(() => success([club('a'), club('b', { subscribed: true })]));
  show(WineClubsComponent);
  await page.getByText('Two reds').first().click();
  await page.getByText('Subscribed').click({ force: true });
  await page.getByRole('button', { name: 'Subscribe Now' }).click();
  const addresses = leave.mock.calls.map(([address]: readonly unknown[]) => address);
  expect(addresses).toEqual(['/wine-clubs?club-id=a', '/wine-clubs?club-id=b', '/checkout/?wine-club-id=a']);
  expect(requests.map(({ path }) => path)).toEqual(['wine_clubs/7.json']);
  // The amount '25.5' is split at its point, and the group's name reads both parts.
  await expect.element(page.getByRole('group', { name: '$25 .5 cents' }).first()).toBeVisible();

  // The tabs are worked by keyboard: the arrow moves on from the focused tab to the next panel.
  (page.getByRole('tab', { name: 'Plans' }).element() as HTMLElement).focus();
  await userEvent.keyboard('{ArrowRight}');
  await expect.element(page.getByRole('tabpanel', { name: 'Information' })).toHaveTextContent('Leave any time');
  expect(document.querySelector('[role=tabpanel] script')).toBeNull();
});

// With display_amount null the amount of 30 is formatted instead, and an image that can't load
// gives way to the default one.
it('costs what it does where nobody wrote that for people, and shows another picture for a lost one', async () => {
  openPage({ currentMerchant });
  recordRequests(() => success(club('a', { display_amount: null, amount: 30, image: 'data:,lost' })));
  show(ClubContainerComponent, { clubId: 'a' });
  await expect.element(page.getByText('$30.00 /Monthly')).toBeVisible();
  await expect.element(page.getByRole('img', { name: 'Default club image' })).toBeVisible();
});

// An empty global config means no store, and without one neither component may send a request.
// Opening the page afterwards must set off both. The paths are sorted because the two components
// may ask in either order.
it('waits for its store on a page that learns it later', async () => {
  window.qzGlobalConfig = {};
  const requests = recordRequests(() => success([club('a')]));
  const { settled } = show(WineClubsComponent);
  show(ClubContainerComponent, { clubId: 'a' });
  await settled();
  expect(requests).toEqual([]);
  openPage({ currentMerchant });
  await expect.element(page.getByRole('link', { name: 'Club a' })).toBeVisible();
  expect(requests.map(({ path }) => path).sort()).toEqual(['wine_clubs/7.json', 'wine_clubs/7/a.json']);
});

// With callbacks given, the club goes to them and the page isn't left. Joining hands over an
// object with its addons, here an empty list.
it('hands clubs to a host that opens them itself', async () => {
  openPage({ currentMerchant });
  recordRequests(() => success([club('a')]));
  const [clubSelectedCallback, subscribeToClubCallback] = [vi.fn(), vi.fn()];
  show(WineClubsComponent, { clubSelectedCallback, subscribeToClubCallback });
  await page.getByRole('link', { name: 'Club a' }).click();
  await page.getByRole('button', { name: 'Subscribe Now' }).click();
  expect(clubSelectedCallback).toHaveBeenCalledWith(expect.objectContaining({ id: 'a', display_amount: '25.5' }));
  expect(subscribeToClubCallback).toHaveBeenCalledWith(expect.objectContaining({ id: 'a', addons: [] }));
  expect(leave).not.toHaveBeenCalled();
});

// No store is opened and no requests are set up: the list gets by on the clubs handed in. The cast
// lets plain records stand in for Club objects.
it('shows the clubs that a page has read itself, and which of them one is in', async () => {
  show(ClubsListComponent, { clubs: [club('a', { subscribed: true })] as never });
  await expect.element(page.getByText('Subscribed')).toBeVisible();
  expect(page.getByRole('button', { name: 'Subscribe Now' }).elements()).toEqual([]);
});

// After the change to club b is refused, club a's button must be gone too, or one could join a
// club other than the one asked for.
it('shows one club, never another in its place, and why it could not', async () => {
  openPage({ currentMerchant });
  recordRequests(({ path }) => (path.endsWith('a.json') ? success(club('a')) : refusal('This club is closed')));
  const { give } = show(ClubContainerComponent, { clubId: 'a' });
  await expect.element(page.getByRole('heading', { name: 'Club a' })).toBeVisible();
  give({ clubId: 'b' });
  await expect.element(page.getByRole('alert')).toHaveTextContent('This club is closed');
  await expect.element(page.getByRole('button', { name: 'Subscribe Now' })).not.toBeInTheDocument();
});
