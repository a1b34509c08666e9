import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { IconDefinition } from '@fortawesome/fontawesome-common-types';
import { IconComponent } from '../../core/display/icon.component';
import { SafeHtmlDirective } from '../html/safe-html.directive';

/** Stands in the place of a screen that has nothing to show. */
@Component({
  selector: 'qz-placeholder-page',
  imports: [IconComponent, SafeHtmlDirective],
  template: `
    <qz-icon [icon]="icon()" />
    <h2 [safeHtml]="title()"></h2>
    <p [safeHtml]="subTitle()"></p>
    @if (onButtonClick(); as act) {
      <button type="button" class="qz-button-solid" (click)="act()">{{ buttonText() }}</button>
    }
  `,
  styles: `
    :host {
      display: grid;
      justify-items: center;
      gap: var(--qz-space-3);
      padding: var(--qz-space-7) var(--qz-space-4);
      text-align: center;
    }
    qz-icon {
      color: var(--qz-alt-words, var(--qz-main-alt));
      font-size: calc(3.5 * var(--qz-rem));
    }
    h2,
    p {
      margin: 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PlaceholderPageComponent {
  readonly icon = input.required<IconDefinition>();
  /** May hold markup of the store, as the line below it may. */
  readonly title = input('');
  readonly subTitle = input('');
  readonly buttonText = input('');
  /** Without it there is no button. */
  readonly onButtonClick = input<() => unknown>();
}
