/*
 * Draws one main button and, when goBack is given, a Back button before it. What the buttons do
 * and whether the main one is disabled come in as functions, which the template unwraps from their
 * inputs and then calls.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { IconDefinition } from '@fortawesome/fontawesome-common-types';
import { IconComponent } from '../../core/display/icon.component';
import { StopEventDirective } from '../../kit/display/stop-event.directive';

/** The bar at the end of a form: what it is for, and where there is one, the way back. */
@Component({
  selector: 'qz-form-footer',
  imports: [IconComponent, StopEventDirective],
  template: `
    @if (goBack(); as back) {
      <button qzStopEvent type="button" class="qz-button-outline" (click)="back()">Back</button>
    }
    <button
      qzStopEvent
      type="button"
      class="qz-button-solid qz-main"
      [disabled]="mainDisabled()?.()"
      (click)="mainAction()()"
    >
      @if (mainIcon(); as icon) {
        <qz-icon [icon]="icon" />
      }
      {{ mainText() }}
    </button>
  `,
  styles: `
    :host {
      display: flex;
      gap: var(--qz-space-3);
    }
    button {
      min-height: 48px;
      margin: 0;
    }
    .qz-main {
      flex: 1;
      font-weight: var(--qz-weight-strong);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FormFooterComponent {
  readonly goBack = input<() => unknown>();
  readonly mainText = input('');
  readonly mainIcon = input<IconDefinition>();
  /**
   * A function rather than a boolean: the template calls it while rendering, so signals read
   * inside it keep the button current. Without one the button is enabled.
   */
  readonly mainDisabled = input<() => boolean>();
  /**
   * Hence the double call in the template: the first reads the input, the second runs the action.
   */
  readonly mainAction = input.required<() => unknown>();
}
