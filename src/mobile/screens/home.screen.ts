import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ContainerComponent } from '../../content';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { SearchBoxComponent } from '../../search';
import { InitAppService } from '../shell/init-app.service';

/** The first screen of the app: the search, and what the store has put below it. */
@Component({
  selector: 'qz-home-screen',
  imports: [ContainerComponent, LoadFailureComponent, SearchBoxComponent],
  template: `
    <qz-search-box [merchantId]="config.merchantId" />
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
  protected readonly config = inject(ConfigManagerService);
  protected readonly content = inject(InitAppService).rootContainer;
}
