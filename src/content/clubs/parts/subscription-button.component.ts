import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { faCheck } from '@fortawesome/free-solid-svg-icons/faCheck';
import { IconComponent } from '../../../core/display/icon.component';

/** Leads into a club, or says that one is in it. */
@Component({
  // Merchants style it by this name.
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'subscription-button',
  imports: [IconComponent],
  template: `
    @if (isSubscriber()) {
      <span class="qz-member" data-hook="club-subscribed-button" role="button" aria-disabled="true" tabindex="0"
        ><qz-icon [icon]="check" /> Subscribed</span
      >
    } @else {
      <button
        type="button"
        class="qz-button-solid qz-primary-alt-background"
        data-hook="club-subscribe-button"
        (click)="subscribe($event)"
      >
        <span
          >Subscribe Now<span class="qz-visually-hidden"> to {{ clubName() }}</span></span
        >
      </button>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    button,
    .qz-member {
      display: flex;
      gap: var(--qz-space-2);
      align-items: center;
      justify-content: center;
      box-sizing: border-box;
      width: 100%;
      min-height: 44px;
      margin: 0;
      border-radius: var(--qz-radius-pill);
    }
    .qz-member {
      background: var(--qz-surface-soft);
      color: var(--qz-ink-soft);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SubscriptionButtonComponent {
  readonly isSubscriber = input<boolean>();
  /** Several clubs can be offered side by side. */
  readonly clubName = input.required<string | undefined>();
  readonly subscribeToClub = output<void>();

  protected readonly check = faCheck;

  /** Whatever the button stands on must not take the click for its own. */
  protected subscribe(event: Event): void {
    event.stopPropagation();
    this.subscribeToClub.emit();
  }
}
