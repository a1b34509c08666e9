/*
 * Renders one contact line with an icon, as a link when its action yields an address and as a
 * focusable paragraph otherwise. The parent hands over a single config object; a computed value
 * looks up the action named in it and turns the value into an href, and the template picks its
 * branch by whether that came out defined.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { faEnvelope } from '@fortawesome/free-solid-svg-icons/faEnvelope';
import { faMapMarkerAlt } from '@fortawesome/free-solid-svg-icons/faMapMarkerAlt';
import { faPhoneAlt } from '@fortawesome/free-solid-svg-icons/faPhoneAlt';
import { IconComponent } from '../../core/display/icon.component';
import { placePage } from '../../kit/maps/map-pages';

/**
 * The keys double as the type of `fsIconValue`, so an icon has to be added here before a config
 * can name it.
 */
const ICONS = { faPhoneAlt, faMapMarkerAlt, faEnvelope };

/** Where each action leads; a text without a number can't be called. */
const LINKS = {
  // The phone pipe gives "missing" when there is no number; that text has no digit, so the line
  // becomes plain text instead of a dead link.
  phoneClicked: (value: string) => (/\d/.test(value) ? `tel:${value}` : undefined),
  emailClicked: (value: string) => `mailto:${value}`,
  addressClicked: placePage,
} satisfies Record<string, (value: string) => string | undefined>;

export interface StoreInfoLine {
  /**
   * Null, undefined and an empty string all hide the whole line, as the template tests for a
   * truthy value.
   */
  readonly value?: string | null;
  readonly fsIconValue: keyof typeof ICONS;
  /** What the value is, for those who don't see the icon. */
  readonly ariaLabel: string;
  /** Without one, the line is plain text. */
  readonly onClick?: keyof typeof LINKS;
  readonly dClass?: string;
  readonly pClass?: string;
}

/** One way to reach a store: its address, its telephone number or its e-mail address. */
@Component({
  selector: 'qz-store-info-line',
  imports: [IconComponent],
  template: `
    @let line = config();
    @if (line.value) {
      <div [class]="line.dClass">
        @if (link(); as address) {
          <a
            [class]="line.pClass"
            [href]="address"
            [attr.target]="line.onClick === 'addressClicked' ? '_blank' : null"
            rel="noopener"
            [attr.aria-label]="line.ariaLabel + line.value"
          >
            <qz-icon [icon]="icons[line.fsIconValue]" /> <span>{{ line.value }}</span>
          </a>
        } @else {
          <p tabindex="0" role="group" [class]="line.pClass" [attr.aria-label]="line.ariaLabel + line.value">
            <qz-icon [icon]="icons[line.fsIconValue]" /> <span>{{ line.value }}</span>
          </p>
        }
      </div>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    a,
    p {
      display: flex;
      gap: var(--qz-space-3);
      align-items: center;
      min-height: var(--qz-target);
      margin: 0;
      color: inherit;
      overflow-wrap: anywhere;
    }
    a {
      text-decoration: none;
    }
    a:hover span {
      text-decoration: underline;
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
export class StoreInfoLineComponent {
  readonly config = input.required<StoreInfoLine>();

  protected readonly icons = ICONS;
  /**
   * Follows the config object by reference: changing a field of the old object would leave the
   * link as it was.
   */
  protected readonly link = computed(() => {
    const { onClick, value } = this.config();
    return onClick && value ? LINKS[onClick](value) : undefined;
  });
}
