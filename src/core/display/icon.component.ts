import { ChangeDetectionStrategy, Component, ViewEncapsulation, computed, input } from '@angular/core';
import type { IconDefinition } from '@fortawesome/fontawesome-common-types';

/**
 * Draws one icon of the icon kit (`import { faHeart } from '@fortawesome/free-solid-svg-icons/faHeart'`).
 *
 * It is a picture beside a text or inside a control with a spoken name, so screen readers pass over it. A page shows
 * thousands of them, hence plain styles by the element's name in place of a mark on each of its parts.
 */
@Component({
  selector: 'qz-icon',
  template: `<svg [attr.viewBox]="box()" aria-hidden="true">
    <path [attr.d]="path()" />
  </svg>`,
  styles: `
    qz-icon {
      display: inline-flex;
      height: 1em;
      vertical-align: -0.125em;
    }
    qz-icon > svg {
      height: 100%;
      overflow: visible;
      fill: currentcolor;
    }
  `,
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class IconComponent {
  readonly icon = input.required<IconDefinition>();

  protected readonly box = computed(() => `0 0 ${this.icon().icon[0]} ${this.icon().icon[1]}`);
  protected readonly path = computed(() => [this.icon().icon[4]].flat().join(' '));
}
