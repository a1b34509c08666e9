/*
 * Shows one line with an icon, a bold title and a short description, each left out when it has no
 * value. The icon is looked up by name in a fixed list of drawings, again whenever the name
 * changes.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { IconDefinition } from '@fortawesome/fontawesome-common-types';
import { faArrowRotateRight } from '@fortawesome/free-solid-svg-icons/faArrowRotateRight';
import { faBarcode } from '@fortawesome/free-solid-svg-icons/faBarcode';
import { faCalendar } from '@fortawesome/free-solid-svg-icons/faCalendar';
import { faClock } from '@fortawesome/free-solid-svg-icons/faClock';
import { faDollarSign } from '@fortawesome/free-solid-svg-icons/faDollarSign';
import { faEnvelope } from '@fortawesome/free-solid-svg-icons/faEnvelope';
import { faLocationDot } from '@fortawesome/free-solid-svg-icons/faLocationDot';
import { faPhone } from '@fortawesome/free-solid-svg-icons/faPhone';
import { faTicket } from '@fortawesome/free-solid-svg-icons/faTicket';
import { IconComponent } from '../../../core/display/icon.component';

/**
 * A name that fits none of these shows no icon, so a further one has to be imported and added
 * here. Should two drawings share a name, the first in the list wins.
 */
const ICONS: readonly IconDefinition[] = [
  ...[faLocationDot, faClock, faTicket, faBarcode, faDollarSign, faPhone, faEnvelope],
  ...[faArrowRotateRight, faCalendar],
];

/** An icon is known by each of the names that the kit has given it over the years. */
const isNamed = ({ iconName, icon }: IconDefinition, name: string): boolean =>
  iconName === name || icon[2].includes(name);

/** A line about a club: an icon, a name and a value. */
@Component({
  // Merchants style it by this name.
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'metadata-row',
  imports: [IconComponent],
  template: `
    @if (icon(); as drawing) {
      <qz-icon class="qz-primary-alt-color" data-hook="metadata-row-icon" [icon]="drawing" />
    }
    <span>
      @if (title(); as text) {
        <b data-hook="metadata-row-title" tabindex="0">{{ text }}</b>
      }
      @if (shortDescription(); as text) {
        <span data-hook="metadata-row-short-description" tabindex="0">{{ text }}</span>
      }
    </span>
  `,
  styles: `
    :host {
      display: flex;
      gap: var(--qz-space-2);
      align-items: baseline;
    }
    qz-icon {
      flex: none;
      justify-content: center;
      width: 1.25em;
      color: var(--qz-alt-words, var(--qz-main-alt));
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MetadataRowComponent {
  /**
   * Older names work as well: 'map-marker-alt' is not the iconName of faLocationDot, which is
   * 'location-dot', but stands among its aliases in icon[2].
   */
  readonly iconName = input('');
  /**
   * Null and undefined both leave out the whole element, and its tab stop with it.
   */
  readonly title = input<string | null | undefined>('');
  readonly shortDescription = input<string | undefined>('');

  /**
   * Undefined when nothing fits, and the template then draws no qz-icon at all.
   */
  protected readonly icon = computed(() => ICONS.find((icon) => isNamed(icon, this.iconName())));
}
