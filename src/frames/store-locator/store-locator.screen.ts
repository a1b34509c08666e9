import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { IconComponent } from '../../core/display/icon.component';
import { ScreenOutletComponent, States } from '../../screens';
import { StoreLocatorWidgetController } from './store-locator-widget-controller';

/** The locator's title and cross, unless the page around has its own, over the map. */
@Component({
  selector: 'qz-store-locator-screen',
  imports: [IconComponent, ScreenOutletComponent],
  template: `
    <div class="store-locator-view">
      @if (!widget.isInlineMode()) {
        <header>
          <h1>Find a store near you</h1>
          <button type="button" aria-label="Close" (click)="widget.close()"><qz-icon [icon]="cross" /></button>
        </header>
      }
      @if (hasMap() && widget.finishedInitialization()) {
        <qz-screens />
      }
    </div>
  `,
  styles: `
    .store-locator-view {
      display: flex;
      flex-direction: column;
      height: 100%;
      background: var(--qz-surface);
      color: var(--qz-ink);
      font: var(--qz-weight) var(--qz-text-2) / var(--qz-line) var(--qz-font);
    }
    header {
      display: flex;
      align-items: center;
      padding: var(--qz-space-1) var(--qz-space-1) var(--qz-space-1) var(--qz-space-4);
      border-bottom: 1px solid var(--qz-line-color);
    }
    h1 {
      flex: 1;
      margin: 0;
      font-size: var(--qz-text-3);
      font-weight: var(--qz-weight-strong);
    }
    button {
      width: 44px;
      height: 44px;
      border: 0;
      background: none;
      color: inherit;
      font-size: var(--qz-text-3);
      cursor: pointer;
    }
    qz-screens {
      flex: 1;
      min-height: 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StoreLocatorScreenComponent {
  protected readonly widget = inject(StoreLocatorWidgetController);
  protected readonly cross = faXmark;
  private readonly states = inject(States);
  protected readonly hasMap = computed(() => this.states.chain().length > 1);
}
