/*
 * Loads a store's selections batch by batch and shows them as one growing container. The feed
 * signal holds what has been shown so far along with the cursor for the next batch, while the
 * loader holds the state of the current request. Each load builds a new feed from the old one and
 * puts it in place only on success, so a failed request leaves both list and cursor untouched. An
 * empty batch ends the feed, and the button gives way to a message.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { ContainerRecord } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { MarketplaceService } from '../../kit/merchant/marketplace.service';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { whenKnown } from '../../kit/state/when-known';
import { ContainerComponent } from '../tree/container.component';

interface Feed {
  readonly container?: ContainerRecord;
  /** Asks for the next batch. */
  readonly cursor: string;
  /** There is no next one. */
  readonly isOver?: boolean;
}

/** The selections of a store, a batch at a time for as long as the shopper wants more. */
@Component({
  selector: 'qz-containers-feed',
  imports: [ContainerComponent, LoadFailureComponent, SpinnerComponent],
  template: `
    @if (feed().container; as container) {
      <qz-container id="dynamic-shop-container" data-hook="feed-container" [container]="container" />
    }
    @if (errorMessage(); as message) {
      <p data-hook="error-container" role="status">{{ message }}</p>
    } @else if (batch.state() === 'failed') {
      <qz-load-failure [reason]="batch.error()" (again)="load()" />
    } @else if (['idle', 'loading'].includes(batch.state())) {
      <qz-spinner data-hook="container-results-spinner" role="status" aria-label="Loading dynamic containers" />
    } @else {
      <button type="button" id="dynamic-shop-load-more-button" class="qz-button qz-button-outline" (click)="load()">
        Load More
      </button>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--qz-space-5);
      justify-items: center;
      max-width: 1095px;
      margin-inline: auto;
    }
    qz-container {
      justify-self: stretch;
    }
    qz-spinner {
      font-size: 40px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContainersFeedComponent {
  private readonly network = inject(VornNetService);
  private readonly config = inject(ConfigManagerService);
  private readonly marketplace = inject(MarketplaceService);

  protected readonly batch = latestLoad<Feed>();
  protected readonly feed = signal<Feed>({ cursor: '' });
  /**
   * Falsy until the feed is over. The wording then depends on whether an earlier batch brought
   * anything: a first batch that is empty gives "No available groups".
   */
  protected readonly errorMessage = computed(() => {
    const { container, isOver } = this.feed();
    return isOver && (container ? 'No more results' : 'No available groups');
  });

  constructor() {
    whenKnown(
      () => this.config.merchantId,
      () => {
        // Must come before the load, which reads the cursor from this signal; the empty cursor
        // asks for the first batch.
        this.feed.set({ cursor: '' });
        void this.load();
      },
    );
  }

  /** After a failure the same batch is asked for again: nothing is lost, and nothing comes twice. */
  protected async load(): Promise<void> {
    if (await this.batch.run(() => this.next(this.feed()))) {
      // The result is taken over only when the run reports true and ended as ready, so the value
      // is there.
      if (this.batch.state() === 'ready') this.feed.set(this.batch.value()!);
    }
  }

  private async next(before: Feed): Promise<Feed> {
    const stores = this.marketplace.marketplaceMerchantIds;
    const answer = await this.network.getProductGroupContainerFeed(this.config.merchantId!, before.cursor, stores);
    const added = answer.container.containers!;
    // Keeps the container and cursor of before and only marks the end, so the shown selections
    // stay.
    if (added.length === 0) return { ...before, isOver: true };
    // A new array, never a push into the old one: the signal's present value must stay as it is if
    // this load comes to nothing. Two shown selections and one added give three, in that order.
    const containers = [...(before.container?.containers ?? []), ...added];
    return { container: { ...answer.container, containers }, cursor: answer.cursor ?? '' };
  }
}
