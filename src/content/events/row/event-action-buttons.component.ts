/*
 * Offers a mail link and a phone link for an event, each only when the event has the address or
 * number for it. The links show nothing but an icon, so their aria-labels are what a screen reader
 * has to go by.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { faEnvelope } from '@fortawesome/free-solid-svg-icons/faEnvelope';
import { faPhone } from '@fortawesome/free-solid-svg-icons/faPhone';
import { IconComponent } from '../../../core/display/icon.component';
import { StopPropagationDirective } from '../../../kit/display/stop-propagation.directive';
import type { Event } from '../../../kit/sold/event';

/** Ways to ask the store about an event. */
@Component({
  selector: 'qz-event-action-buttons',
  imports: [IconComponent, StopPropagationDirective],
  template: `
    @if (event().email; as email) {
      <a qzStopPropagation class="qz-primary-alt-color" aria-label="Mail the store" [href]="'mailto:' + email">
        <qz-icon [icon]="icons.mail" />
      </a>
    }
    @if (event().phone_number; as number) {
      <a qzStopPropagation class="qz-primary-alt-color" aria-label="Call the store" [href]="'tel:' + number">
        <qz-icon [icon]="icons.phone" />
      </a>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: row-reverse;
      gap: var(--qz-space-2);
    }
    a {
      display: grid;
      place-items: center;
      width: var(--qz-target);
      height: var(--qz-target);
      border-radius: 50%;
      background: var(--qz-surface);
      box-shadow: var(--qz-shadow-1);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventActionButtonsComponent {
  readonly event = input.required<Event>();

  /**
   * A template reaches only members of its class, not imports, hence this field.
   */
  protected readonly icons = { mail: faEnvelope, phone: faPhone };
}
