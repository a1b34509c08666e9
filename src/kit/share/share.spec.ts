import { TestBed } from '@angular/core/testing';
import { afterEach, describe, expect, it } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { PopupManagerService } from '../dialogs/popup-manager.service';
import { FormattedMoneyInputComponent } from './formatted-money-input.component';
import { ShareComponent } from './share.component';
import { SignaturePopupComponent } from './signature-popup.component';

function show<T>(component: new () => T, inputs: object) {
  const fixture = TestBed.createComponent(component);
  Object.entries(inputs).forEach(([name, value]) => fixture.componentRef.setInput(name, value));
  document.body.append(fixture.nativeElement);
  return fixture;
}

describe('share', () => {
  it.each([
    [{ type: 'event', slug: 'wine-night' }, 'https://store.example/events/wine-night'],
    [{ type: 'product', id: 42 }, 'https://store.example/shop?product-id=42'],
    [{ type: 't', id: 7 }, 'https://store.example/?t-id=7'],
  ])('links %j by %s', (inputs, link) => {
    const share = show(ShareComponent, { baseUrl: 'https://store.example/events?x=1', ...inputs }).componentInstance;
    expect(share.shareLink).toBe(link);
    expect(share.facebookLink).toMatch(`/sharer/sharer.php?u=${link}`);
    expect(share.twitterLink).toMatch(`/share?url=${link}`);
  });

  it('shares the whole address of a page, and copies it', async () => {
    const before = window.location.href;
    window.history.replaceState({}, '', '?a=1&b=50%25#part');
    const share = show(ShareComponent, { type: 'destinations-product' }).componentInstance;
    const { searchParams } = new URL(share.facebookLink);
    expect([...searchParams]).toEqual([['u', window.location.href]]);
    window.history.replaceState({}, '', before);
    await page.getByRole('button', { name: 'Copy link' }).last().click();
    await expect.element(page.getByText('Link copied')).toBeVisible();
  });
});

describe('signature', () => {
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
    await userEvent.keyboard('{Tab}Ada{Tab}{Enter}');
    expect(await typed).toMatch(/^data:image\/png;base64,/);
  });
});

describe('money field', () => {
  const field = page.getByRole('textbox', { name: 'Amount' });
  let heard: string[] = [];

  async function open(inputs: object) {
    heard = [];
    const fixture = show(FormattedMoneyInputComponent, inputs);
    fixture.componentInstance.valueChanged.subscribe((text) => heard.push(`valid ${text}`));
    fixture.componentInstance.invalidAmount.subscribe((text) => heard.push(`invalid ${text}`));
    await fixture.whenStable();
    return fixture;
  }

  afterEach(() =>
    document.querySelectorAll('qz-formatted-money-general-input, [data-hook]').forEach((e) => e.remove()),
  );

  it('formats, checks the bounds and falls back on the original amount', async () => {
    const fixture = await open({ value: '1234.5', originalValue: 0, minValue: 0, maxValue: 50_000, amountLeft: 50 });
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
    fixture.destroy();
  });

  it('turns amounts negative in a field for credits, however often they are typed', async () => {
    const fixture = await open({ minValue: -100 });
    for (const _ of [1, 2]) {
      await field.fill('25');
      await expect.element(field).toHaveValue('-25');
    }
    expect(heard).toEqual(['invalid ', 'valid -25', 'valid -25']);
    fixture.destroy();
  });
});
