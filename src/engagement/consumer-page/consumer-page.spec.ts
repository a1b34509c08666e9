/*
 * Runs the page component in a browser against recorded requests, each test handing out the
 * answers itself. The cases cover which request the inputs lead to, how stored markup behaves once
 * shown, how a failed load is tried again, and which of two overlapping loads wins. A small helper
 * builds a good answer, with the markup string that the component insists on.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { HomePageService } from '../../core/customer/home-page.service';
import { type Answer, STORE, openPage, recordRequests, refusal, show, success } from '../../core/testing';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import { ConsumerPageComponent } from './consumer-page.component';

const written = (html_content: string, page_title = 'About us') =>
  success({ page_title, html_container: { html_content } });

// Each row holds the inputs, the one expected request and, for a POST, part of its body. In the
// last row the home page wins though page 7 is named, and 'yes' in the second counts as true.
it.each([
  [{ pageId: 7 }, `GET merchants/${STORE}/pages/7.json`, undefined],
  [{ merchantId: 9, pageId: 7, isBlogPost: 'yes' }, 'GET merchants/9/blog_posts/7.json', undefined],
  [{ pageId: 'use_slug', pageSlug: 'us' }, `POST merchants/${STORE}/pages_by_slug.json`, { page_slug: 'us' }],
  [
    { pageId: 'use_slug', pageSlug: 'us', isBlogPost: true },
    `POST merchants/${STORE}/blog_posts_by_slug.json`,
    { page_slug: 'us' },
  ],
  [{ pageId: 7, pullHomePage: true }, `POST merchants/${STORE}/pages/active_page`, { platform: 'mobile' }],
])('asks for what %o names', async (inputs, request, body) => {
  openPage();
  const requests = recordRequests(() => written('<p>Since 1984</p>'));
  show(ConsumerPageComponent, inputs);
  await expect.element(page.getByText('Since 1984')).toBeVisible();
  expect(requests.map(({ method, path }) => `${method} ${path}`)).toEqual([request]);
  if (body) expect(requests[0]!.body).toMatchObject(body);
});

it('brings the buttons of a page to life, and no script', async () => {
  openPage();
  const action = btoa(JSON.stringify({ action: 'openEvent', params: { event_slug: 'x' } }));
  // The inline handler would change the title if it survived; the action sits beside it as Base64
  // of JSON, and must still reach performAction.
  recordRequests(() => written(`<button onclick="document.title='Taken'" qz-action-data="${action}">Taste</button>`));
  const perform = vi.spyOn(TestBed.inject(ElementActionsService), 'performAction').mockReturnValue(undefined);
  show(ConsumerPageComponent, { pageId: 7 });
  await page.getByRole('button', { name: 'Taste' }).click();
  expect(perform).toHaveBeenCalledExactlyOnceWith('openEvent', { event_slug: 'x' });
  expect(document.title).not.toBe('Taken');
});

it('says that a page could not be loaded, and shows it at another try', async () => {
  openPage();
  // Both ways to fail come before the good answer: a refused request, then a success without
  // html_container, which the component turns into an error itself.
  const answers = [refusal('Gone'), success({ page_title: 'Without content' }), written('Here again')];
  recordRequests(() => answers.shift()!);
  show(ConsumerPageComponent, { pageId: 7 });
  const failure = page.getByText('Unable to load page at this time ):');
  await expect.element(failure).toBeVisible();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect.element(failure).toBeVisible();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect.element(page.getByText('Here again')).toBeVisible();
});

it('shows the home page of another store when asked, and only the latest answer', async () => {
  const appServices = { setAppTitle: vi.fn(), appSpinner: { start: vi.fn(), stop: vi.fn() } };
  window.ostrelWidget = { appServices } as unknown as typeof window.ostrelWidget;
  openPage({ isMobileApp: true });
  let answerFirst!: (answer: Answer) => void;
  // Store 9 is answered at once, while the first store's request hangs until answerFirst is
  // called, so the older load ends last.
  recordRequests(({ path }) =>
    path.includes('/9/') ? written('Mill Park', 'Store 9') : new Promise((resolve) => (answerFirst = resolve)),
  );
  show(ConsumerPageComponent, { pullHomePage: true });
  await expect.element(page.getByRole('status', { name: 'Loading' })).toBeVisible();
  TestBed.inject(HomePageService).refreshHomPage(9);
  await expect.element(page.getByText('Mill Park')).toBeVisible();
  answerFirst(written('Harbor Street', 'Store 1'));
  await expect.element(page.getByText('Mill Park')).toBeVisible();
  // The late 'Store 1' answer must leave no trace: one title, and below it one stop of the spinner
  // for two loads.
  expect(appServices.setAppTitle.mock.calls).toEqual([['Store 9']]);
  expect(appServices.appSpinner.stop).toHaveBeenCalledOnce();
});
