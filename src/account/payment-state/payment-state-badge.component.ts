/*
 * Shows a state as a coloured badge, followed by a question mark with the error message when there
 * is one. The state picks the background from COLORS, and the background alone decides through
 * PALE whether the letters are black or white. A new colour may therefore need an entry in both.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { faCircleQuestion } from '@fortawesome/free-regular-svg-icons/faCircleQuestion';
import { IconComponent } from '../../core/display/icon.component';
import { BeautifyKeyPipe } from '../../kit/display/beautify-key.pipe';
import { TooltipDirective } from '../../kit/display/tooltip.directive';

const GOOD = '#00bc98';
const BAD = '#e40000';
const ON_ITS_WAY = '#f8962c';

/**
 * States are matched exactly, which is why refund_failed and refund-failed are both listed.
 * Without as const the mapped pairs would be typed as plain arrays, which the Map constructor
 * doesn't accept as entries.
 */
const COLORS = new Map([
  ...['paid', 'used', 'succeeded', 'approved', 'fulfilled'].map((state) => [state, GOOD] as const),
  ...['failed', 'canceled', 'declined', 'chargeback', 'pre_arbitrated'].map((state) => [state, BAD] as const),
  ...['refunded', 'scheduled', 'shipped'].map((state) => [state, ON_ITS_WAY] as const),
  ...['refund_failed', 'refund-failed'].map((state) => [state, '#ff1c1c'] as const),
  ...['pending', 'open'].map((state) => [state, '#444'] as const),
  ['partially_paid', '#00bfe1'],
  ['retrying', '#1637c6'],
  ['charging', '#3c6ffc'],
  ['uncollectible', '#777777'],
]);

/** White letters can't be read on these. */
const PALE = [GOOD, ON_ITS_WAY, '#ff1c1c', '#00bfe1', '#3c6ffc', '#777777'];

/** How it stands with a payment, an invoice or an order. */
@Component({
  selector: 'qz-payment-state-badge',
  imports: [BeautifyKeyPipe, IconComponent, TooltipDirective],
  template: `
    <span class="qz-badge" [style.background]="color()" [style.color]="isPale() ? '#000' : '#fff'">{{
      state() | beautifyKey
    }}</span>
    @if (errorMessage(); as message) {
      <span tabindex="0" role="img" [attr.aria-label]="message" [qzTooltip]="message">
        <qz-icon [icon]="question" />
      </span>
    }
  `,
  styles: `
    :host {
      display: inline-flex;
      gap: var(--qz-space-1);
      align-items: center;
    }
    .qz-badge {
      padding: 2px var(--qz-space-2);
      border-radius: var(--qz-radius-pill);
      font-size: var(--qz-text-0);
      font-weight: var(--qz-weight-strong);
      text-transform: lowercase;
      white-space: nowrap;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentStateBadgeComponent {
  readonly state = input<string>();
  /** Why it went wrong. */
  readonly errorMessage = input<string | null>();

  protected readonly question = faCircleQuestion;
  /**
   * A missing or unlisted state gets #333, which isn't in PALE and so carries white letters.
   */
  protected readonly color = computed(() => COLORS.get(this.state() ?? '') ?? '#333');
  /**
   * Colours are compared as text and must be spelled alike in both lists. For example, paid gives
   * #00bc98, which is listed, so its letters are black; failed gives #e40000, which isn't, so they
   * are white.
   */
  protected readonly isPale = computed(() => PALE.includes(this.color()));
}
