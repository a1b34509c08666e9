/*
 * Draws a gift icon beside a bold line and a smaller one, both passed in by the parent. On screens
 * under 600 pixels the icon stands above the words.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { faGift } from '@fortawesome/free-solid-svg-icons/faGift';
import { IconComponent } from '../../core/display/icon.component';

/** Says in two lines what is to be done here. */
@Component({
  selector: 'qz-interaction-reminder',
  imports: [IconComponent],
  template: `
    @if (primaryText()) {
      <qz-icon [icon]="icon" />
      <p>
        <b>{{ primaryText() }}</b>
        <small>{{ secondaryText() }}</small>
      </p>
    }
  `,
  styles: `
    :host {
      display: flex;
      gap: var(--qz-space-4);
      align-items: center;
      margin-bottom: var(--qz-space-5);
    }
    qz-icon {
      flex: none;
      color: var(--qz-alt-words, var(--qz-main-alt));
      font-size: 3em;
    }
    p {
      display: grid;
      gap: var(--qz-space-1);
      margin: 0;
    }
    small {
      color: var(--qz-ink-soft);
      font-size: var(--qz-text-1);
    }
    @media (max-width: 599px) {
      :host {
        flex-direction: column;
        text-align: center;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InteractionReminderComponent {
  /**
   * While this is empty nothing is drawn, neither the icon nor the second line.
   */
  readonly primaryText = input('');
  /**
   * Has no condition of its own: left empty, it leaves an empty element under the first line.
   */
  readonly secondaryText = input('');

  protected readonly icon = faGift;
}
