/*
 * Lays out the locator as a header over the map and lets the Escape key close it. Inline mode
 * takes away both the header and the key. The map waits for two things, a child state in the
 * address and the page's parameters, so it does not start with defaults that are about to change.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { WidgetHeaderComponent } from '../../kit/display/widget-header.component';
import { ScreenOutletComponent, States } from '../../screens';
import { StoreLocatorWidgetController } from './store-locator-widget-controller';

/** The locator's title and cross, unless the page around has its own, over the map. */
@Component({
  selector: 'qz-store-locator-screen',
  imports: [ScreenOutletComponent, WidgetHeaderComponent],
  template: `
    <div class="store-locator-view">
      @if (!widget.isInlineMode()) {
        <qz-widget-header merchantName="Find a store near you" [close]="close" />
      }
      @if (hasMap() && widget.finishedInitialization()) {
        <qz-screens role="main" />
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
    qz-screens {
      flex: 1;
      min-height: 0;
    }
  `,
  host: { '(document:keydown.escape)': 'closeBy($event)' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StoreLocatorScreenComponent {
  protected readonly widget = inject(StoreLocatorWidgetController);
  /**
   * An arrow function, because the header gets it as a value and calls it without this component
   * as its this.
   */
  protected readonly close = () => this.widget.close();
  private readonly states = inject(States);
  /**
   * The chain holds more than the outer state once a child such as the map is open.
   */
  protected readonly hasMap = computed(() => this.states.chain().length > 1);

  /** The page around does not hear a key that is pressed in here. */
  protected closeBy(event: Event): void {
    // Escape belongs first to whoever has handled it already, or to an open modal dialog, which
    // should close without taking the locator along.
    const isTaken = event.defaultPrevented || document.querySelector('[aria-modal=true]');
    if (!this.widget.isInlineMode() && !isTaken) void this.close();
  }
}
