import { ChangeDetectionStrategy, Component, DestroyRef, ElementRef, inject } from '@angular/core';
import { ContainerComponent } from '../../content';
import type { ContainerRecord } from '../../core/rest/answers/content-answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { OPEN_SCREEN } from '../../screens';
import { callRemote } from '../../shared/remote-functions';

/** One container of a store, with the height of its content for the page around it. */
@Component({
  selector: 'qz-container-screen',
  imports: [ContainerComponent, LoadFailureComponent],
  template: `
    @if (container.value(); as shown) {
      <qz-container [container]="shown" />
    } @else if (container.error(); as reason) {
      <qz-load-failure [reason]="reason" (again)="container.retry()" />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContainerScreenComponent {
  private readonly network = inject(VornNetService);
  private readonly params = inject(OPEN_SCREEN).params;

  protected readonly container = latestLoad<ContainerRecord>();

  constructor() {
    const { merchant_id, container_id, query_params } = this.params as Record<string, string>;
    void this.container.run(() => this.network.getWebContainer(merchant_id!, container_id, query_params));
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    const observer = new ResizeObserver(() => {
      if (nativeElement.offsetHeight) void callRemote('Containers_innerHeightChanged', nativeElement.offsetHeight);
    });
    observer.observe(nativeElement);
    inject(DestroyRef).onDestroy(() => observer.disconnect());
  }
}
