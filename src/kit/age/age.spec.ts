/*
 * Checks the age question in a real dialog and the shortened view counts. The dialog tests open it
 * through ask, answer it as a visitor would, wait for the returned promise and then compare the
 * labels that reached analytics. Those labels gather in one shared array, which is emptied before
 * each test.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { ElementActionsService } from '../actions/element-actions.service';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import { DialogOpener } from '../../core/dialogs/dialog-opener';
import { openPage, show } from '../../core/testing';
import { AgeVerificationModalComponent } from './age-verification-modal.component';
import { ViewsReflectorComponent } from './views-reflector.component';

const reported: unknown[] = [];

beforeEach(() => {
  reported.length = 0;
  vi.spyOn(TestBed.inject(AnalyticsManager), 'trackEvent').mockImplementation(
    (event) => void reported.push(event.label),
  );
});

const ask = (data?: object) =>
  TestBed.inject(DialogOpener).open(() => Promise.resolve(AgeVerificationModalComponent), {
    data,
    disableClose: true,
    panelClass: 'age-verificaton-modal',
  });

it('asks in the name of the store and takes only an answer', async () => {
  openPage({ siteName: 'Corner Wines', web_assets: { logo: 'data:image/gif;base64,R0lGODlhAQABAAAAACw=' } });
  const answered = ask();
  const dialog = page.getByRole('dialog', { name: 'Corner Wines age verification dialog' });
  await expect.element(dialog).toHaveTextContent('ARE YOU AT LEAST 21 YEARS OF AGE?');
  await expect.element(dialog.getByRole('img', { name: 'Corner Wines logo' })).toBeInTheDocument();
  await expect.element(dialog.getByRole('link', { name: 'No' })).toHaveAttribute('href', '/under-age-drinking');

  // With disableClose the dialog has to outlast Escape, or Tab and Enter would find nothing to
  // answer. The single 'true' below shows that Escape reported nothing.
  await userEvent.keyboard('{Escape}');
  await userEvent.keyboard('{Tab}{Enter}');
  await answered;
  expect(reported).toEqual(['true']);
});

it('moves the phone app to its page for visitors under age', async () => {
  openPage({ isMobileApp: true });
  const perform = vi.spyOn(TestBed.inject(ElementActionsService), 'performAction').mockReturnValue(undefined as never);
  const onVerification = vi.fn();
  // These data replace the standard question as a whole, so the store's name and logo are absent
  // here.
  const answered = ask({ header: 'Old enough?', onVerification });
  await page.getByRole('button', { name: 'No' }).click();
  await answered;
  expect([reported, onVerification.mock.calls, perform.mock.calls]).toEqual([
    ['false'],
    [[false]],
    [['goToState', { state: 'under21' }]],
  ]);
});

// Counts are rounded to tenths of a thousand: 1049 gives 10.49, then 10, so 1K; 1050 gives 10.5,
// then 11, so 1.1K. There is no step above K, hence 1000K.
it.each([
  [999, '999'],
  [1049, '1K'],
  [1050, '1.1K'],
  [1150, '1.2K'],
  ['2500', '2.5K'],
  [999_999, '1000K'],
])('shortens %s views to %s', async (views, text) => {
  // Anchored at both ends, since a bare 1K would also be found in 1.1K.
  const { element } = show(ViewsReflectorComponent, { views });
  await expect.element(element).toHaveTextContent(new RegExp(`^${text}$`));
});
