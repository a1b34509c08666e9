/*
 * Drives a small component through the states in which its focused button is disabled, hidden or
 * removed, and checks where the focus ends up. The state signal stands for the store's answer, and
 * the real click beforehand gives the button the focus that is to be passed on.
 */
import { ChangeDetectionStrategy, Component, Injector, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { show } from '../testing';
import { passFocusOn } from './pass-focus-on';

@Component({
  selector: 'qz-offer',
  template: `
    <p>Some words</p>
    <section>
      @if (state() !== 'taken') {
        <form>
          <button type="button" [disabled]="state() === 'waiting'" [hidden]="state() === 'hidden'">Take it</button>
        </form>
      }
    </section>
    <button type="button">Next</button>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class OfferComponent {
  readonly state = signal<'open' | 'waiting' | 'hidden' | 'taken'>('open');
}

const control = (name: string) => page.getByRole('button', { name });
const take = () => control('Take it').click();
let offer: OfferComponent;

beforeEach(() => {
  passFocusOn(TestBed.inject(Injector));
  offer = show(OfferComponent, {}).component;
});

it.each(['hidden', 'taken'] as const)(
  'goes on around a control that is %s, so that Tab leads on from there',
  async (state) => {
    await take();
    // With "taken" the form goes together with its button, so the section is the nearest place
    // left; with "hidden" the form is still there.
    offer.state.set(state);
    await vi.waitFor(() => expect(document.activeElement?.matches('section, form')).toBe(true));
    await userEvent.tab();
    expect(document.activeElement).toBe(control('Next').element());
    expect(document.querySelector('[tabindex]')).toBeNull();
  },
);

it('comes back to a control that waited for an answer, and not to one that was left', async () => {
  await take();
  offer.state.set('waiting');
  await vi.waitFor(() => expect(document.activeElement).toBe(document.body));
  offer.state.set('open');
  await vi.waitFor(() => expect(document.activeElement).toBe(control('Take it').element()));

  // Coming back has set off focusin again, which clears the memory of having been off. A shown,
  // enabled button that loses the focus now counts as given up, so its later removal moves
  // nothing.
  await page.getByText('Some words').click();
  offer.state.set('taken');
  await expect.element(control('Take it')).not.toBeInTheDocument();
  expect(document.activeElement).toBe(document.body);
});
