import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ContainerComponent } from '../../content';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { ContainerRecord } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { SearchBoxComponent } from '../../search';
import { restPath } from '../../shared/rest-path';

/** The first screen of the app: the search, and what the store has put below it. */
@Component({
  selector: 'qz-home-screen',
  imports: [ContainerComponent, LoadFailureComponent, SearchBoxComponent],
  template: `
    <qz-search-box [merchantId]="merchantId" />
    @if (content.error(); as reason) {
      <qz-load-failure [reason]="reason" (again)="content.retry()" />
    }
    @if (content.value(); as container) {
      <qz-container [container]="container" />
    }
  `,
  styles: `
    qz-search-box {
      display: block;
      margin: 8px 8px 0;
    }
    qz-container {
      padding: 8px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HomeScreenComponent {
  private readonly network = inject(VornNetService);
  protected readonly merchantId = inject(ConfigManagerService).merchantId;
  protected readonly content = latestLoad<ContainerRecord>();

  constructor() {
    void this.content.run(() =>
      this.network.getJSON<ContainerRecord>(restPath`merchants/${this.merchantId!}/app_categories.json`, {
        with_open_category_id: true,
      }),
    );
  }
}
