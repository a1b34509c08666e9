import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { IconDefinition } from '@fortawesome/fontawesome-common-types';

/**
 * Draws one icon of the icon kit (`import { faHeart } from '@fortawesome/free-solid-svg-icons/faHeart'`).
 *
 * It is a picture beside a text or inside a control with a spoken name, so screen readers pass over it.
 */
@Component({
  selector: 'qz-icon',
  template: `<svg [attr.viewBox]="box()" fill="currentColor" aria-hidden="true" focusable="false">
    @for (path of paths(); track path) {
      <path [attr.d]="path" />
    }
  </svg>`,
  styles: `
    :host {
      display: inline-flex;
      height: 1em;
      vertical-align: -0.125em;
    }
    svg {
      height: 100%;
      overflow: visible;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class IconComponent {
  readonly icon = input.required<IconDefinition>();

  protected readonly box = computed(() => `0 0 ${this.icon().icon[0]} ${this.icon().icon[1]}`);
  protected readonly paths = computed(() => [this.icon().icon[4]].flat());
}
