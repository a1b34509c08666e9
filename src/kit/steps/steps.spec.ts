/*
 * Tests the step directive on a rendered page and the rich text as plain data. A small host lays
 * out the steps, reads their titles from the `ShownSteps` it provides, and passes the status on.
 * The first test changes the host's inputs and watches what stays in the page and what is
 * replaced.
 */
import { Component, computed, inject, input, output, signal } from '@angular/core';
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { CustomerModel } from '../../core/models/customer';
import { show } from '../../core/testing';
import { Merchant } from '../merchant/merchant';
import type { CheckoutStatus } from './checkout-status';
import { type CheckoutStepComponent, type CheckoutStepConfig, checkoutStep } from './checkout-step';
import { CheckoutStepsDirective } from './checkout-steps.directive';
import { RichTextComponent } from './rich-text.component';
import { richText, wordsOf } from './rich-text';
import { ShownSteps } from './shown-steps';

/**
 * What is typed into the field lives in the page's element alone, with no signal behind it, so it
 * survives only as long as this component is not built again.
 */
@Component({
  selector: 'qz-test-note',
  template: `<label>Note <input /></label><button (click)="chosen.emit(hint())">{{ hint() }}</button>`,
})
class NoteComponent implements CheckoutStepComponent {
  /**
   * Declaring this input makes the directive hand over the status: it looks for the name in the
   * instance.
   */
  readonly checkoutStatus = input.required<CheckoutStatus>();
  readonly hint = input('');
  readonly chosen = output<string>();
  readonly title = computed(() => richText`Note: <b>${this.checkoutStatus().checkoutData.order_note}</b>`);
}

/**
 * Without `checkoutStatus` the directive sets no such input, and without `title` the host falls
 * back to an empty line.
 */
@Component({ selector: 'qz-test-other', template: 'Another step' })
class OtherComponent implements CheckoutStepComponent {
  readonly hasValue = signal(true);
}

/**
 * Tracking by `value` keeps a step's directive when a new configuration object arrives under the
 * same value; tracking the object itself would rebuild it at every layout.
 */
@Component({
  selector: 'qz-test-steps',
  imports: [CheckoutStepsDirective, RichTextComponent],
  providers: [ShownSteps],
  template: `@for (step of steps(); track step.value) {
    <h4><qz-rich-text [line]="shown.find(step.value)?.title?.() ?? []" /></h4>
    <ng-container [qzCheckoutSteps]="step" [checkoutStatus]="status()" />
  }`,
})
class StepsComponent {
  readonly steps = input<CheckoutStepConfig[]>([]);
  readonly status = input.required<CheckoutStatus>();
  readonly shown = inject(ShownSteps);
}

const status = (order_note: string): CheckoutStatus => ({
  order: [],
  customer: new CustomerModel(),
  merchant: new Merchant({}),
  checkoutData: { order_note },
});

it('keeps a step that is laid out again, with its typed text and focus, and hands it what changed', async () => {
  const chosen = vi.fn();
  const layOut = (hint: string) => [
    checkoutStep({
      value: 'order_note',
      component: NoteComponent,
      params: { hint },
      callbacks: { chosen: (text) => chosen(`${hint}: ${text}`) },
    }),
  ];
  const { give } = show(StepsComponent, { steps: layOut('one'), status: status('<i>first</i>') });
  await expect.element(page.getByRole('heading')).toHaveTextContent('Note: <i>first</i>');
  const field = page.getByLabelText('Note');
  await field.fill('Ring twi');

  // Component class and `value` are the same as before, so nothing is created, and only `hint` and
  // `checkoutStatus` are set anew.
  give({ steps: layOut('two'), status: status('second') });
  await expect.element(page.getByRole('heading')).toHaveTextContent('Note: second');
  await expect.element(field).toHaveValue('Ring twi');
  await expect.element(field).toHaveFocus();
  await page.getByRole('button', { name: 'two' }).click();
  // The first "two" comes from the new callback, the second from the new input. Had the listener
  // held on to the callback of the first layout, this would read "one: two".
  expect(chosen.mock.calls).toEqual([['two: two']]);

  // The same `value` keeps the directive, so it is the change of class that makes it clear its
  // view and build the other component.
  give({ steps: [checkoutStep({ value: 'order_note', component: OtherComponent })] });
  await expect.element(page.getByText('Another step')).toBeVisible();
  await expect.element(field).not.toBeInTheDocument();
});

it('writes lines with bold words and pictures, and nothing else that a value may hold', () => {
  const typed = '<b onclick="x()">Ann</b>';
  const inner = richText`at <b>${typed}</b>`;
  // The null becomes an empty text and leaves no run. The typed text stays bold because its own
  // run says so, although the outer line is past its `</b>` by then.
  const line = richText`${{ picture: '/visa.png' }}To <b>${null}the</b> ${inner}, ${3}`;
  expect(line).toEqual([
    { picture: '/visa.png' },
    { text: 'To ' },
    { text: 'the', bold: true },
    { text: ' ' },
    { text: 'at ' },
    { text: typed, bold: true },
    { text: ', ' },
    { text: '3' },
  ]);
  expect(wordsOf(line)).toBe(`To the at ${typed}, 3`);
});
