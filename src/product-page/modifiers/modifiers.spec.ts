/*
 * Tests the choice of extras through a small host that stores each reported selection and hands it
 * back as input. This closes the loop that the selector relies on: what it shows as chosen comes
 * from the list it is given. One test follows clicks and dropdowns, the other typing in an extra's
 * text field.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { expect, it } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { openPage, sampleProduct, show } from '../../core/testing';
import type { ProductModifier } from '../../core/models/product';
import { ProductModifiersSelectorComponent } from './product-modifiers-selector.component';

const line = { key: 'line', title: 'Your text', placeholder: 'For Anna', value: '' };
/**
 * Those without a selector_id are buttons, and those with one share a dropdown for each id. The
 * fees cover an amount, zero, none and a number given as text.
 */
const modifiers: ProductModifier[] = [
  { id: 1, title: 'Engraving', fee: 15, modifier_inputs: [line] },
  { id: 2, title: 'Card', fee: 0 },
  { id: 3, title: 'No receipt' },
  { id: 4, title: 'Box', fee: 18 },
  { id: 5, title: 'Black', fee: 0, selector_id: 9, selector_title: 'Ribbon' },
  { id: 6, title: 'Gold', fee: 3, selector_id: 9, selector_title: 'Ribbon' },
  { id: 7, title: 'Marbled', fee: '4', selector_id: 10, selector_title: 'Paper' },
];

@Component({
  selector: 'qz-sample-host',
  imports: [ProductModifiersSelectorComponent],
  template: `<qz-product-modifiers-selector
    [product]="product"
    [selectedModifiers]="chosen()"
    (modifierSelectedCallback)="chosen.set($event)"
  />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class HostComponent {
  protected readonly product = sampleProduct('Rye', { product_modifiers: modifiers });
  readonly chosen = signal<readonly ProductModifier[]>([]);
}

function open() {
  openPage();
  const { chosen } = show(HostComponent).component;
  // A function is returned instead of a list, so each call reads the choice as it is then.
  return () => chosen().map(({ title }) => title);
}
const buttons = page.getByRole('button', { name: /^(Engraving|Card|No receipt|Box)/ });
const texts = () => buttons.elements().map(({ textContent }) => textContent!.trim());

it('lets one take several extras, and one of each group', async () => {
  const chosen = open();
  // Three buttons stand here at first, and Box joins them after Show All. A fee of zero is written
  // out on a button but reads FREE in a dropdown.
  await expect.poll(texts).toEqual(['Engraving $15.00', 'Card $0.00', 'No receipt']);
  await page.getByRole('button', { name: 'Show All' }).click();
  // Box goes on, Card goes on, then Box goes off and on again. It therefore ends up behind Card in
  // the expected order.
  await buttons.nth(3).click();
  await buttons.nth(1).click();
  await buttons.nth(3).click();
  await buttons.nth(3).click();

  const [paper, ribbon] = [page.getByRole('combobox').nth(0), page.getByRole('combobox').nth(1)];
  await expect.element(paper).toHaveTextContent('Select optionMarbled $4.00');
  await userEvent.selectOptions(ribbon, 'Black FREE');
  await userEvent.selectOptions(paper, 'Marbled $4.00');
  // Gold takes the place of Black, as both have the selector 9, and lands behind Marbled because
  // it was chosen later.
  await userEvent.selectOptions(ribbon, 'Gold $3.00');
  expect(chosen()).toEqual(['Card', 'Box', 'Marbled', 'Gold']);
  await expect.element(ribbon).toHaveValue('Gold $3.00');
});

it('takes over each typed letter, and the field keeps the focus', async () => {
  open();
  await buttons.nth(0).click();
  const field = page.getByRole('textbox', { name: 'Your text' });
  await field.click();
  await userEvent.keyboard('Anna');
  await expect.element(field).toHaveValue('Anna');
  // Two steps left of the end put the caret between An and na. If the field were rebuilt or
  // refilled at each letter, the caret could jump and the hyphen would land elsewhere.
  await userEvent.keyboard('{ArrowLeft}{ArrowLeft}-');
  await expect.element(field).toHaveValue('An-na');
  // The typed text belongs to the chosen copy; the product's own record must stay as it was.
  expect(line.value).toBe('');
});
