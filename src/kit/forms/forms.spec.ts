/*
 * Runs three parts of a form in a browser page: the signature dialog through the popup service,
 * the amount field through its inputs and outputs, and the focus directive in a small host
 * component. What is expected of an element is tried again until it holds, so no test waits by the
 * clock.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { describe, expect, it } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { type Bindings, show } from '../../core/testing';
import { PopupManagerService } from '../dialogs/popup-manager.service';
import { FocusMeDirective } from './focus-me.directive';
import { FormattedMoneyInputComponent } from './formatted-money-input.component';
import { SignaturePopupComponent } from './signature-popup.component';

describe('signature', () => {
  // A popup that ends without a value rejects; the reason becomes a plain object here, so that a
  // test can await and compare it.
  const ask = (signature?: string) =>
    TestBed.inject(PopupManagerService)
      .openPopup<string>(SignaturePopupComponent, { signature })
      .catch((reason: unknown) => ({ reason }));
  const press = (name: string) =>
    page.getByRole('dialog', { name: 'Add Signature' }).getByRole('button', { name }).click();

  it('gives what was drawn, and nothing for an empty pad', async () => {
    const drawn = ask();
    await page.getByRole('img', { name: 'Signature' }).click();
    await press('Confirm');
    expect(await drawn).toMatch(/^data:image\/png;base64,/);

    const cleared = ask((await drawn) as string);
    await press('Clear');
    await press('Confirm');
    expect(await cleared).toEqual({ reason: '' });
  });

  it('can be written by key', async () => {
    const typed = ask();
    await expect.element(page.getByRole('heading', { name: 'Add Signature' })).toHaveFocus();
    // The name is written on the canvas past the pad, which still counts as empty; `confirm` goes
    // by the typed name as well.
    await userEvent.keyboard('{Tab}Ada{Tab}{Enter}');
    expect(await typed).toMatch(/^data:image\/png;base64,/);
  });
});

describe('money field', () => {
  const field = page.getByRole('textbox', { name: 'Amount' });
  let heard: string[] = [];

  async function open(inputs: Bindings<FormattedMoneyInputComponent>) {
    // Has to come before the field is shown, whose `ngOnInit` already reports once.
    heard = [];
    const shown = show(FormattedMoneyInputComponent, {
      ...inputs,
      valueChanged: (text: string) => heard.push(`valid ${text}`),
      invalidAmount: (text: string) => heard.push(`invalid ${text}`),
    });
    await shown.settled();
  }

  it('formats, checks the bounds and falls back on the original amount', async () => {
    // Only the bounds decide what is valid: 1234.50 is more than the 50 left, but below 50,000, so
    // the hint stays.
    await open({ value: '1234.5', originalValue: 0, minValue: 0, maxValue: 50_000, amountLeft: 50 });
    await expect.element(field).toHaveValue('$1,234.50');
    await expect.element(page.getByText('$50.00 left')).toBeVisible();

    await field.fill('60000');
    await expect.element(page.getByText('Exceeds available amount')).toBeVisible();
    await userEvent.keyboard('{Tab}');
    await expect.element(field).toHaveValue('$60,000.00');

    await field.fill('abc');
    await userEvent.keyboard('{Tab}');
    await expect.element(field).toHaveValue('$0.00');
    expect(heard).toEqual(['valid $1,234.50', 'invalid 60000', 'invalid $60,000.00', 'invalid abc', 'valid $0.00']);
  });

  it('turns amounts negative in a field for credits, however often they are typed', async () => {
    await open({ minValue: -100 });
    // The second time `text` ends at -25 as before, so the binding writes nothing; the field
    // changes only because `report` sets its value itself.
    for (const _ of [1, 2]) {
      await field.fill('25');
      await expect.element(field).toHaveValue('-25');
    }
    expect(heard).toEqual(['invalid ', 'valid -25', 'valid -25']);
  });
});

it('takes the focus each time that its flag is raised, and lowers it when the focus goes', async () => {
  @Component({
    imports: [FocusMeDirective],
    template: `<input aria-label="City" [(focusMe)]="flag" /><button (click)="flag.set(true)">Mend it</button>
      <input aria-label="Title" />
      <output>{{ flag() }}</output>`,
  })
  class FormComponent {
    /**
     * Truthy, but not `true`, so the directive leaves the focus alone at first.
     */
    readonly flag = signal<unknown>('yes');
  }
  show(FormComponent);
  // The second round needs the blur to have lowered the flag: setting `true` over `true` would not
  // run the effect again.
  for (let time = 0; time < 2; time++) {
    await page.getByRole('button', { name: 'Mend it' }).click();
    await expect.element(page.getByRole('textbox', { name: 'City' })).toHaveFocus();
    await userEvent.keyboard('{Tab}');
    await expect.element(page.getByRole('status')).toHaveTextContent('false');
  }

  // Somebody who types in another field by then goes on there.
  await page.getByRole('button', { name: 'Mend it' }).click();
  await expect.element(page.getByRole('status')).toHaveTextContent('true');
  const title = page.getByRole('textbox', { name: 'Title' });
  // When this comes within the directive's wait of 100 ms, City never gets the focus and no blur
  // can lower the flag; the directive does it itself.
  (title.element() as HTMLElement).focus();
  await expect.element(page.getByRole('status')).toHaveTextContent('false');
  await expect.element(title).toHaveFocus();
});
