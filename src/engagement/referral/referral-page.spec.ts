/*
 * Checks where the page's button leads: to the clipboard, to the phone's share function or to the
 * login. `openStore` sets up the store and answers requests with a pattern, and it runs before
 * `show` because the page starts from that configuration. The customer is passed as an input, so
 * no test has to log anybody in.
 */
import { Clipboard } from '@angular/cdk/clipboard';
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { STORE, openPage, recordRequests, show } from '../../core/testing';
import { ToastService } from '../../core/toasts/toast.service';
import { pageExit } from '../../shared/leave-page';
import { ReferralPageComponent } from './referral-page.component';

const customer = { referralProgram: { coupon_name: 'NORA-5', invite_message: 'Take 5% off' } };

/** Answers with the pattern, and opens a store that has a programme. */
function openStore(pattern = '<svg fill="{{ alt_color }}" stroke="{{ main_color }}"/>'): void {
  const referral_program = { title: 'Bring <b>friends</b>', message: '<script>x</script>They save.' };
  // The store has only `alt_color` and the configuration only `main_color`. If the two tables were
  // merged, both placeholders of the pattern would be filled.
  const app_info = { colors: { alt_color: '#123456' } };
  openPage({ currentMerchant: { id: STORE, referral_program, app_info }, colors: { main_color: '#000' } });
  window.ostrelWidget = { hostName: window.location.origin };
  recordRequests(() => new Response(pattern));
}

it('copies the invitation, and says so only when it was copied', async () => {
  openStore();
  // The first copy fails and the later ones succeed, so two clicks on the same button show both
  // toasts.
  const copy = vi.spyOn(TestBed.inject(Clipboard), 'copy').mockReturnValueOnce(false).mockReturnValue(true);
  const toasts = TestBed.inject(ToastService);
  const [success, error] = [vi.spyOn(toasts, 'success'), vi.spyOn(toasts, 'error')];
  const { element } = show(ReferralPageComponent, { customer });
  await expect.element(page.getByText('use this code at checkout')).toBeVisible();
  const code = page.getByRole('button', { name: 'NORA-5' });
  await code.click();
  expect([success.mock.calls.length, error.mock.calls.length]).toEqual([0, 1]);
  await code.click();
  expect(copy).toHaveBeenLastCalledWith('Take 5% off');
  expect(success).toHaveBeenCalledWith('Copied referral message');
  // One table of colours counts: what it lacks stays as it was written.
  await expect
    .poll(() => atob(decodeURIComponent(/base64,([^"]+)/.exec(element.style.backgroundImage)?.[1] ?? '')))
    .toBe('<svg fill="#123456" stroke="{{ main_color }}"/>');
});

it("hands the invitation to the phone's own sheet", async () => {
  // The check mark lies outside the characters that `btoa` accepts, so making the picture fails.
  // Sharing has to work all the same.
  openStore('Not one byte each: ✓');
  const share = vi.fn();
  // Has to be set before `show`, as the component reads the bridge only while it is built.
  window.ostrelNativeBridge = { share };
  show(ReferralPageComponent, { customer });
  await page.getByRole('button', { name: 'NORA-5' }).click();
  expect(share).toHaveBeenCalledExactlyOnceWith('Take 5% off');
  // The window outlives the test, and later tests would find the bridge there.
  delete window.ostrelNativeBridge;
});

it('leads those without a code to the login', async () => {
  openStore();
  const leave = vi.spyOn(pageExit, 'leave').mockReturnValue(true);
  // With no `referralProgram` at all the page offers the login. The `null` further down means
  // something else: logged in, but with no code to be had.
  const { give } = show(ReferralPageComponent, { customer: {} });
  const logIn = page.getByRole('button', { name: 'Log in to get your code' });
  await logIn.click();
  expect(leave.mock.lastCall?.[0]).toBe('/login');
  const goToLoginCallback = vi.fn();
  give({ goToLoginCallback });
  await logIn.click();
  // The callback replaces the login page: it was called once, and the count of departures is still
  // the one from the first click.
  expect([goToLoginCallback.mock.calls.length, leave.mock.calls.length]).toEqual([1, 1]);
  // A customer of a store that has none.
  give({ customer: { referralProgram: null } });
  await expect.element(page.getByText('This store has no code for your friends.')).toBeVisible();
  await expect.element(logIn).not.toBeInTheDocument();
});
