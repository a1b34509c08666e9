/*
 * Loads one container of a store and shows it, a spinner or a failure that can be retried. The
 * customer turns start each further load. The page around learns the height in two ways: from an
 * observer on the host element, and after a load has ended and been drawn.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  ViewEncapsulation,
  effect,
  inject,
  untracked,
} from '@angular/core';
import { ContainerComponent } from '../../content';
import type { ContainerRecord } from '../../core/rest/answers/content-answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { afterDrawing } from '../../kit/state/after-drawing';
import { CustomerTurns } from '../../kit/state/customer-turns';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { BaseWidgetController, OPEN_SCREEN } from '../../screens';
import type { ContentFrame, FrameEnd } from '../../shared/frame-calls';

/** One container of a store, with the height of its content for the page around it. */
@Component({
  selector: 'qz-container-screen',
  imports: [ContainerComponent, LoadFailureComponent, SpinnerComponent],
  template: `
    @if (container.value(); as shown) {
      <qz-container [container]="shown" />
    } @else if (container.error(); as reason) {
      <qz-load-failure [reason]="reason" (again)="container.retry()" />
    } @else if (container.state() === 'loading') {
      <qz-spinner role="status" aria-label="Loading" />
    }
  `,
  styleUrl: './container.screen.css',
  // What lies above the content is no part of this template.
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContainerScreenComponent {
  private readonly network = inject(VornNetService);
  private readonly widget: FrameEnd<ContentFrame> = inject(BaseWidgetController);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected readonly container = latestLoad<ContainerRecord>();

  constructor() {
    // The address is read once, so a retry or a new customer turn asks for the same container with
    // the same query.
    const { merchant_id, container_id, query_params } = inject(OPEN_SCREEN).params as Record<string, string>;
    const fetch = () => this.network.getWebContainer(merchant_id!, container_id, query_params);
    const turns = inject(CustomerTurns);
    // The first run of this effect makes the first load. Reading the count is what makes it run
    // again; untracked keeps signals read inside run from becoming dependencies, through which a
    // load could start itself anew.
    effect(() => {
      turns.count();
      untracked(() => void this.container.run(fetch));
    });
    const observer = new ResizeObserver(() => this.reportHeight());
    observer.observe(this.host);
    // The observer would go on watching the element after the screen is gone.
    inject(DestroyRef).onDestroy(() => observer.disconnect());
    afterDrawing(this.container.state, (state) => {
      // Nothing is told until a load has ended. The height goes first, then contentLoaded: true
      // for 'ready' and false for other outcomes, so the page hears of a failed load too.
      if (state === 'loading' || state === 'idle') return;
      // A page may hide the frame until now, and browsers observe nothing in there.
      this.reportHeight();
      void this.widget.makeCall('contentLoaded', state === 'ready');
    });
  }

  private reportHeight(): void {
    // offsetHeight is 0 while the element is not rendered, as in a hidden frame. Such a height is
    // skipped, so the page is never told to take 0.
    if (this.host.offsetHeight) void this.widget.makeCall('innerHeightChanged', this.host.offsetHeight);
  }
}
