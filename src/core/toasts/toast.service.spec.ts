/*
 * Drives the toast service in a real browser page and checks what a customer sees and does there.
 * Messages appear only after their component has loaded, so the tests wait for roles and texts
 * instead of reading the service's state. They cover how messages replace one another and close,
 * the room kept for a focused field, swipes, and messages that are not text. Where autoClose is
 * false, time can't be what made a message vanish.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { ToastService } from './toast.service';

it('shows each message once, as typed, and closes it by time, by key and by code', async () => {
  const toast = TestBed.inject(ToastService);
  const region = page.getByRole('status');

  toast.success('<b>Saved</b>', { duration: 1500 });
  // The same words give the same id, so this takes the first one's place, and the default of 4000
  // ms replaces its 1500 ms.
  toast.success('<b>Saved</b>');
  toast.success('Saved again', { duration: 1500 });
  toast.error('No connection', { autoClose: false });
  await expect.element(region).toHaveTextContent('<b>Saved</b> Saved again ❕No connection');
  await expect.element(region).toHaveTextContent(/^❕No connection$/);

  const field = document.createElement('input');
  document.body.prepend(field);
  field.focus();
  // Moves the focus from the field to the close button, which makes the field the place that the
  // focus returns to on closing.
  await userEvent.keyboard('{Tab}');
  await expect.element(page.getByRole('button', { name: 'Close message' })).toHaveFocus();
  await userEvent.keyboard('{Enter}');
  await expect.element(region).not.toHaveTextContent('No connection');
  expect(document.activeElement).toBe(field);

  toast.error('Please sign in');
  const former = toast.error('Still there', { autoClose: false });
  // Takes the place of the former one under the same id, so the handle of the former closes
  // nothing from here on.
  const again = toast.error('Still there', { autoClose: false });
  // Whoever is done with it can't know that somebody else has said the same since.
  former.close();
  // Drops "Please sign in", which would close by itself, and keeps "Still there", whose autoClose
  // is false.
  toast.forgetErrors();
  toast.show('Later');
  await expect.element(region).toHaveTextContent('❕Still there Later');
  again.close();
  await expect.element(page.getByText('Still there')).not.toBeInTheDocument();

  toast.error('Far away', { autoClose: false });
  await expect.element(page.getByText('Far away')).toBeVisible();
  await userEvent.keyboard('{Escape}');
  await expect.element(page.getByText('Far away')).not.toBeInTheDocument();
});

it('covers nothing that gets the focus', async () => {
  const field = document.createElement('input');
  // Puts the field at the lower edge of the window, where messages lie, with a further window
  // height below it to scroll into.
  field.style.cssText = 'display: block; height: 20px; margin: calc(100vh - 20px) 0 100vh';
  document.body.prepend(field);
  TestBed.inject(ToastService).error('No connection', { autoClose: false });
  const message = page.getByText('No connection');
  await expect.element(message).toBeVisible();
  const isInView = () => {
    // Focusing a field that has the focus already would not scroll, so each try starts without it
    // and from the top.
    field.blur();
    window.scrollTo(0, 0);
    field.focus();
    return field.getBoundingClientRect().bottom <= message.element().getBoundingClientRect().top;
  };
  await expect.poll(isInView).toBe(true);
});

it('goes aside when it is swiped, and leaves the others', async () => {
  const toast = TestBed.inject(ToastService);
  toast.show('First', { id: 'first', autoClose: false });
  toast.show('Second', { id: 'second', autoClose: false });
  await expect.element(page.getByText('Second')).toBeVisible();
  const swipe = (name: string, to: number): void => {
    const target = page.getByText(name).element();
    const touch = (clientX: number) => [new Touch({ identifier: 1, target, clientX })];
    target.dispatchEvent(new TouchEvent('touchstart', { bubbles: true, changedTouches: touch(100) }));
    target.dispatchEvent(new TouchEvent('touchend', { bubbles: true, changedTouches: touch(to) }));
  };
  // From 100 to 105 is 5 px, less than the 40 px of a swipe, so this one stays; from 100 to 20 is
  // 80 px to the left.
  swipe('Second', 105);
  swipe('First', 20);
  await expect.element(page.getByText('First')).not.toBeInTheDocument();
  await expect.element(page.getByText('Second')).toBeVisible();
});

it('reports what is not text, and shows it so that a customer can read it', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => undefined);
  const refusal = { description: 'The card was declined' };
  TestBed.inject(ToastService).error(refusal as unknown as string);
  await expect.element(page.getByText('The card was declined')).toBeVisible();
  expect(log).toHaveBeenCalledWith('[ToastService] msg must be a string, received instead:', refusal);
});
