/*
 * Lists the ways to reach an event's host and place, each row drawn only when its value is there
 * and none before the event has come. Everything is read from the signals of the injected event
 * service, so a new event or another chosen store redraws the rows although change detection is
 * OnPush. The phone number passes the same pipe twice, with a flag for the "tel:" address and
 * without it for the eye. Two links carry the own-links directive, which hands their clicks to the
 * events service, while the address is a button because the service itself decides what a click on
 * it does.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { faEnvelope } from '@fortawesome/free-solid-svg-icons/faEnvelope';
import { faLink } from '@fortawesome/free-solid-svg-icons/faLink';
import { faLocationDot } from '@fortawesome/free-solid-svg-icons/faLocationDot';
import { faPhone } from '@fortawesome/free-solid-svg-icons/faPhone';
import { faVideo } from '@fortawesome/free-solid-svg-icons/faVideo';
import { IconComponent } from '../../../core/display/icon.component';
import { PhoneFormatPipe } from '../../../locations';
import { EventService } from '../services/event.service';
import { OwnLinksDirective } from '../services/own-links.directive';

/** Whom to ask about an event, and how to get there. */
@Component({
  selector: 'qz-event-links',
  imports: [IconComponent, OwnLinksDirective, PhoneFormatPipe],
  template: `
    @if (service.event(); as event) {
      @if (event.phone_number; as number) {
        <a target="_blank" rel="noopener" [href]="'tel:' + (number | phoneFormat: true)">
          <qz-icon class="qz-primary-alt-color" [icon]="icons.phone" /> {{ number | phoneFormat }}
        </a>
      }
      @if (event.email; as email) {
        <a [href]="'mailto:' + email"> <qz-icon class="qz-primary-alt-color" [icon]="icons.mail" /> {{ email }} </a>
      }
      @if (withDetails() && event.url) {
        <a qzOwnLinks target="_blank" rel="noopener" [href]="event.pageAddress">
          <qz-icon class="qz-primary-alt-color" [icon]="icons.link" /> More details
        </a>
      }
      @if (service.selectedAddress(); as address) {
        <button type="button" (click)="service.mapClick()">
          <qz-icon class="qz-primary-alt-color" [icon]="icons.place" /> {{ address }}
        </button>
      }
      @if (event.online_event_url; as address) {
        <a qzOwnLinks target="_blank" rel="noopener" [href]="event.onlineAddress">
          <qz-icon class="qz-primary-alt-color" [icon]="icons.online" /> {{ address }}
        </a>
      }
    }
  `,
  styles: `
    :host {
      display: grid;
      justify-items: start;
    }
    qz-icon {
      flex: none;
      justify-content: center;
      width: 1.25em;
    }
    a,
    button {
      display: inline-flex;
      gap: var(--qz-space-2);
      align-items: center;
      min-height: var(--qz-target);
      margin: 0;
      padding: var(--qz-space-2) 0;
      border: 0;
      background: none;
      color: inherit;
      font: inherit;
      text-align: start;
      text-decoration: underline;
      cursor: pointer;
      box-sizing: border-box;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventLinksComponent {
  /** With the link to the event's page elsewhere. */
  readonly withDetails = input(false);

  /**
   * The template reads this directly, hence protected and not private. The address row follows the
   * selected store, so the choice made in the store selector shows here with no input between the
   * two.
   */
  protected readonly service = inject(EventService);
  /**
   * One icon for each row of the template, held on the class because a template can't reach
   * imported constants.
   */
  protected readonly icons = {
    phone: faPhone,
    mail: faEnvelope,
    link: faLink,
    place: faLocationDot,
    online: faVideo,
  };
}
