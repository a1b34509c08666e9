/*
 * Shows the container of a product group, either handed over by the page or fetched by group id.
 * Given content takes precedence over fetched content, and both must pass the same readiness check
 * before they are shown. Until then the placeholder stands, or the failure with a way to retry if
 * the fetch went wrong.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { AppShellService } from '../../core/customer/app-shell.service';
import type { ContainerRecord } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { recordFrom } from '../../kit/state/record-input';
import { whenKnown } from '../../kit/state/when-known';
import { ContainerComponent } from '../tree/container.component';
import { isTreeReady } from '../tree/node-types';

/** The products of one group, with what the store says about them. */
@Component({
  selector: 'qz-product-group-page',
  imports: [ContainerComponent, LoadFailureComponent, SpinnerComponent],
  template: `@if (shown(); as container) {
      <h2 class="qz-visually-hidden">Products</h2>
      <qz-container [container]="container" />
    } @else if (fetched.error(); as reason) {
      <qz-load-failure [reason]="reason" (again)="fetched.retry()" />
    } @else {
      <ng-content>
        <qz-spinner role="status" aria-label="Loading product group page" />
      </ng-content>
    }`,
  styleUrl: './product-group-page.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductGroupPageComponent {
  static readonly needs = ['group-id or container'] as const;

  /** The group to show. */
  readonly groupId = input<string | number>();
  /** Its content, or the content's JSON text, where the page has it already. */
  readonly container = input<ContainerRecord | string | null>();

  private readonly network = inject(VornNetService);
  private readonly shell = inject(AppShellService);

  private readonly given = recordFrom(this.container);
  protected readonly fetched = latestLoad<ContainerRecord>();
  /** What stands there gives way to the whole page. */
  protected readonly shown = computed(() => {
    // A container whose tree isn't ready yields undefined, so the placeholder stays until the
    // whole can be drawn in one go.
    const container = this.given() ?? this.fetched.value();
    return container && isTreeReady(container) ? container : undefined;
  });

  constructor() {
    const config = inject(ConfigManagerService);
    // Reduced to a boolean, so a store that changes from one known value to another doesn't set
    // off the watcher below.
    const isStoreKnown = computed(() => config.actualEntity !== undefined);
    // Waits for both the store and the group id; while either is lacking, the source gives
    // undefined.
    whenKnown(
      () => (isStoreKnown() ? this.groupId() : undefined),
      (groupId) => {
        // Content that is given or already fetched makes a request needless.
        if (!this.given() && !this.fetched.value()) void this.fetched.run(() => this.fetch(groupId));
      },
    );
  }

  private async fetch(groupId: string | number): Promise<ContainerRecord> {
    const container = await this.network.getProductGroupCategory({ groupId });
    // Set only after the answer has come, so a failed request leaves the title alone. A group
    // without a name gives an empty title; content given by the page doesn't pass here.
    this.shell.setAppTitle(container.params?.product_group?.group_name ?? '');
    return container;
  }
}
