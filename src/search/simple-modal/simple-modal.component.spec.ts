/*
 * Opens the search dialog through the service that the application uses and works it by keyboard
 * and clicks. The preview is answered at once with fixed products, whatever the text, and leaving
 * the page is only recorded. What is checked is the dialog's own part: size, focus, default shop
 * page, closing and the opener's wording.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi, type MockInstance } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { ModalInitiatorService } from '../../core/start/modal-initiator.service';
import { Outcome } from '../../core/state/outcome';
import { pageExit } from '../../shared/leave-page';

let leavePage: MockInstance<typeof pageExit.leave>;

const field = page.getByLabelText('Search for anything');

beforeEach(() => {
  leavePage = vi.spyOn(pageExit, 'leave').mockReturnValue(true);
  vi.spyOn(TestBed.inject(VornNetService), 'getSearchPreview').mockReturnValue(
    Outcome.of({
      products: [
        { id: 1, name: 'Red Hill' },
        { id: 2, name: 'Red Rock' },
      ],
    }) as never,
  );
});

it('fills the window, takes the focus and searches the shop page', async () => {
  // The promise is kept, not awaited: it settles only when the dialog closes, at the end of this
  // test.
  const closed = TestBed.inject(ModalInitiatorService).openSearchModal({ merchantId: '7,8' });
  const dialog = page.getByRole('dialog', { name: 'Search' });
  await expect.element(field).toHaveFocus();
  const { width, height } = dialog.element().getBoundingClientRect();
  expect([width, height]).toEqual([innerWidth, innerHeight]);

  // No click comes before the keys, so this works only because the dialog has put the focus into
  // the field.
  await userEvent.keyboard('red wine');
  await expect.element(page.getByText('Red Rock')).toBeVisible();
  await page.getByText('Search', { exact: true }).click();
  // No shop page was named, so the default one is used. Two products were found, so there is no
  // single one to open.
  expect(leavePage).toHaveBeenCalledWith('/shop?qz-query=red%20wine');

  await page.getByRole('button', { name: 'Clear' }).click();
  await page.getByRole('button', { name: 'Close' }).click();
  await closed;
  await expect.element(field).not.toBeInTheDocument();
});

it('greets and says that nothing was found in the words of whoever opened it', async () => {
  // Takes the place of the answer set up before each test, and must do so before the text is
  // entered.
  vi.spyOn(TestBed.inject(VornNetService), 'getSearchPreview').mockReturnValue(Outcome.of({ products: [] }) as never);
  void TestBed.inject(ModalInitiatorService).openSearchModal({ greeting: 'What today?', nothingFound: 'Not a drop.' });
  await expect.element(page.getByText('What today?')).toBeVisible();
  await field.fill('xyz');
  await expect.element(page.getByText('Not a drop.')).toBeVisible();
  // The greeting stands only until there is something to say about a text.
  await expect.element(page.getByText('What today?')).not.toBeInTheDocument();
});
