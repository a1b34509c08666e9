import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { DialogOpener } from './dialog-opener';

@Component({
  selector: 'qz-question',
  template: `<h2 id="question">{{ text }}</h2>
    <button type="button" (click)="dialog.close('yes')">Yes</button>`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class QuestionComponent {
  protected readonly text = inject<string>(DIALOG_DATA);
  protected readonly dialog = inject<DialogRef<string>>(DialogRef);
}

it('holds the focus, answers with what it was closed with, and gives the focus back', async () => {
  const button = document.body.appendChild(document.createElement('button'));
  button.textContent = 'Ask';
  button.focus();
  const opener = TestBed.inject(DialogOpener);
  const ask = () =>
    opener.open<string>(() => Promise.resolve(QuestionComponent), { data: 'Are you 21?', ariaLabelledBy: 'question' });

  const answer = ask();
  await expect.element(page.getByRole('dialog', { name: 'Are you 21?' })).toBeVisible();
  await expect.element(page.getByRole('button', { name: 'Yes' })).toHaveFocus();
  await userEvent.keyboard('{Enter}');
  expect(await answer).toBe('yes');
  expect(document.activeElement).toBe(button);

  const dismissed = ask();
  await expect.element(page.getByRole('dialog')).toBeVisible();
  await userEvent.keyboard('{Escape}');
  expect(await dismissed).toBeUndefined();
});
