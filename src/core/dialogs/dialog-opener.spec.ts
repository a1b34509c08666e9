/*
 * Checks in a real browser how dialogs take and return focus, stack over the page, close and get
 * their colours. The cases open either a small component, which comes through a promise, or a
 * template that stays bound to its host. Where an answer matters, the promise of `open` is kept,
 * the dialog is closed by a key, a click or a call, and only then is the promise awaited, since it
 * settles on closing.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { Platform } from '@angular/cdk/platform';
import { ChangeDetectionStrategy, Component, type TemplateRef, inject, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it, onTestFinished } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { SHOWN_HERE } from '../../shared/leave-page';
import { show } from '../testing';
import { ToastService } from '../toasts/toast.service';
import { DialogOpener } from './dialog-opener';
import '../../styles/elements.css';

@Component({
  selector: 'qz-question',
  template: `<h2 id="question">{{ text }}</h2>
    <button type="button" (click)="dialog.close('yes')">Yes</button>`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class QuestionComponent {
  protected readonly text = inject<string>(DIALOG_DATA);
  /**
   * What `close` is given here, 'yes', is what the promise of `open` resolves to.
   */
  protected readonly dialog = inject<DialogRef<string>>(DialogRef);
}

it('holds the focus, answers with what it was closed with, and gives the focus back', async () => {
  const button = document.body.appendChild(document.createElement('button'));
  button.textContent = 'Ask';
  button.focus();
  const opener = TestBed.inject(DialogOpener);
  const ask = () =>
    opener.open<string>(() => Promise.resolve(QuestionComponent), { data: 'Are you 21?', ariaLabelledBy: 'question' });

  // Awaiting here would hang: nothing has pressed the button yet.
  const answer = ask();
  await expect.element(page.getByRole('dialog', { name: 'Are you 21?' })).toBeVisible();
  await expect.element(page.getByRole('button', { name: 'Yes' })).toHaveFocus();
  // The key goes to whatever has the focus, so this closes the dialog only because the focus has
  // moved to its button.
  await userEvent.keyboard('{Enter}');
  expect(await answer).toBe('yes');
  expect(document.activeElement).toBe(button);

  const dismissed = ask();
  await expect.element(page.getByRole('dialog')).toBeVisible();
  await userEvent.keyboard('{Escape}');
  expect(await dismissed).toBeUndefined();

  const left = ask();
  await expect.element(page.getByRole('dialog')).toBeVisible();
  // The opener has listened for this event on the window since it was constructed, and closes all
  // its dialogs without a value.
  window.dispatchEvent(new Event(SHOWN_HERE));
  expect(await left).toBeUndefined();
});

it('rises above a dialog of the page, and gives the focus back without moving the page', async () => {
  const own = document.body.appendChild(document.createElement('dialog'));
  // The tall paragraph in a box of 200px gives it something to scroll, so that a jump on
  // refocusing would change the 20 set below.
  own.innerHTML = '<button>Pick</button><p style="height: 3000px"></p>';
  own.style.height = '200px';
  // A modal dialog makes the rest of the page inert and focuses its first button, which is why
  // that button is expected to have the focus again at the end.
  own.showModal();
  own.scrollTop = 20;
  const opener = TestBed.inject(DialogOpener);
  const answer = opener.open(() => Promise.resolve(QuestionComponent), { data: 'Are you 21?' });
  await page.getByRole('button', { name: 'Yes' }).click();
  expect(await answer).toBe('yes');
  expect(document.activeElement).toBe(own.firstElementChild);
  expect(own.scrollTop).toBe(20);
  // Nothing of ours is left above it.
  await page.getByRole('button', { name: 'Pick' }).click();
});

@Component({
  selector: 'qz-opener',
  template: `<ng-template #form>
    <h2>Your note</h2>
    <button type="button">Done</button>
    <input [value]="note" (input)="note = $any($event.target).value" />
  </ng-template>`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class OpenerComponent {
  /**
   * This signal is itself the function that `open` calls for its content, so the host has to be
   * rendered first.
   */
  readonly form = viewChild.required<TemplateRef<unknown>>('form');
  note = 'Ring twice';
}

it("shows a part of its opener, and closes with the phone's back button", async () => {
  const opener = TestBed.inject(DialogOpener);
  const { component: host } = show(OpenerComponent);
  expect(opener.closeTop()).toBe(false);
  // A tap beside it would lose what was typed; its own cross and the phone close it.
  const answer = opener.open(host.form, { disableClose: true, closesOnBack: true });
  await expect.element(page.getByRole('dialog', { name: 'Your note' })).toBeVisible();
  await userEvent.fill(page.getByRole('textbox'), 'Ring once');
  // With `disableClose` true, `closesOnBack` alone lets this call close the dialog.
  expect(opener.closeTop()).toBe(true);
  expect(await answer).toBeUndefined();
  expect(host.note).toBe('Ring once');
  expect(opener.closeTop()).toBe(false);
});

it('begins at its first control also on an iPhone, where a field would open the keyboard', async () => {
  // Overrides have to come before the first injection, as the test bed refuses them afterwards.
  TestBed.overrideProvider(Platform, { useValue: { isBrowser: true, WEBKIT: true, IOS: true } });
  const { component: host } = show(OpenerComponent);
  void TestBed.inject(DialogOpener).open(host.form);
  await expect.element(page.getByRole('button', { name: 'Done' })).toHaveFocus();
});

it('shows its words, and those of messages, on a page that says how everything looks', async () => {
  const theme = document.head.appendChild(document.createElement('style'));
  // The rule matches every element directly and so beats an inherited colour: the words need a
  // colour set on their own element. #eee is rgb(238, 238, 238), as hex ee is 238.
  theme.textContent = '* { color: #eee }';
  onTestFinished(() => theme.remove());
  void TestBed.inject(DialogOpener).open(() => Promise.resolve(QuestionComponent), { data: 'Are you 21?' });
  TestBed.inject(ToastService).show('Sold out', { autoClose: false });
  for (const words of ['Are you 21?', 'Sold out']) {
    await expect.element(page.getByText(words)).not.toHaveStyle({ color: 'rgb(238, 238, 238)' });
  }
});
