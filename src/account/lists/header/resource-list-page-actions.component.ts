/*
 * Draws the visible actions of a list as round buttons that act on the chosen records. The buttons
 * appear once records are chosen or the row is unfolded by hand, and the toggle for that is drawn
 * just where there is more than one action. All buttons share one runner, so while an action is
 * under way each of them is disabled.
 */
import { ChangeDetectionStrategy, Component, computed, input, linkedSignal } from '@angular/core';
import { faEllipsis } from '@fortawesome/free-solid-svg-icons/faEllipsis';
import { IconComponent } from '../../../core/display/icon.component';
import { TooltipDirective } from '../../../kit/display/tooltip.directive';
import type { ListAction } from '../list-definition';
import type { ListRecord } from '../list-selection';
import { oneActionAtATime } from './one-action';

/** What can be done with the chosen records, a button each. */
@Component({
  selector: 'qz-resource-list-page-actions',
  imports: [IconComponent, TooltipDirective],
  template: `
    @if (isOpen() || chosen().length) {
      @for (action of displayed(); track action.name) {
        <span [qzTooltip]="action.name">
          <button
            #button
            type="button"
            class="qz-round"
            [attr.data-hook]="'resource-action-' + action.name"
            [attr.aria-label]="action.name"
            [disabled]="running.loading() || action.disabled(chosen())"
            (click)="running.run(action, chosen(), button)"
          >
            <qz-icon [icon]="action.icon" />
          </button>
        </span>
      }
    }
    @if (displayed().length > 1) {
      <button
        type="button"
        class="qz-round"
        data-hook="toggle-additioanl-actions"
        aria-label="More actions"
        [attr.aria-expanded]="isOpen() || chosen().length > 0"
        [disabled]="chosen().length > 0"
        (click)="isOpen.set(!isOpen())"
      >
        <qz-icon [icon]="dots" />
      </button>
    }
  `,
  styleUrl: './round-buttons.css',
  styles: `
    :host {
      display: inline-flex;
      gap: var(--qz-space-1);
      align-items: center;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ResourceListPageActionsComponent<R extends ListRecord> {
  readonly actions = input<readonly ListAction<R>[]>([]);
  readonly chosen = input<readonly R[]>([]);

  protected readonly dots = faEllipsis;
  /**
   * Created in a field initializer because it injects, which needs an injection context.
   */
  protected readonly running = oneActionAtATime<R>();
  /**
   * Hidden actions are left out before counting, so they affect neither the toggle nor the initial
   * state. Names must be unique, as the template tracks by them.
   */
  protected readonly displayed = computed(() => this.actions().filter(({ hidden }) => !hidden));
  /**
   * A lone action is unfolded from the start, since it gets no toggle: one visible and one hidden
   * action give true, three visible ones give false. The user's own toggling holds until the
   * displayed actions change, and then this is computed anew.
   */
  protected readonly isOpen = linkedSignal(() => this.displayed().length === 1);
}
