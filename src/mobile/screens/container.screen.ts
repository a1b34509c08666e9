/*
 * Fetches one container record for the category that the open screen's parameters name, and shows
 * it. The request starts once, when the screen is built, and its outcome reaches the template only
 * through `content`. The template asks for an error first, then for a value, and shows the spinner
 * while there is neither, so a failure hides a value that may still be held.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ContainerComponent } from '../../content';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { ContainerRecord } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { OPEN_SCREEN } from '../../screens';
import { restPath } from '../../shared/rest-path';

/** One category of the store. */
@Component({
  selector: 'qz-container-screen',
  imports: [ContainerComponent, LoadFailureComponent, SpinnerComponent],
  template: `
    @if (content.error(); as reason) {
      <qz-load-failure [reason]="reason" (again)="content.retry()" />
    } @else if (content.value(); as container) {
      <qz-container [container]="container" />
    } @else {
      <qz-spinner role="status" aria-label="Loading" />
    }
  `,
  styles: `
    qz-container {
      padding: var(--qz-space-2);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContainerScreenComponent {
  protected readonly content = latestLoad<ContainerRecord>();

  /**
   * All `inject` calls stand outside the callback, because they work only while the component is
   * being built, whereas the callback may run later. It keeps the values read here, so the screen
   * stays with the category it was opened for. A `queryParams` of null goes out as undefined.
   */
  constructor() {
    const network = inject(VornNetService);
    const { merchantId } = inject(ConfigManagerService);
    const { containerId, queryParams } = inject(OPEN_SCREEN).params;
    void this.content.run(() =>
      network.getJSON<ContainerRecord>(restPath`merchants/${merchantId!}/app_categories.json`, {
        with_open_category_id: true,
        container_id: containerId,
        search_params: queryParams ?? undefined,
      }),
    );
  }
}
