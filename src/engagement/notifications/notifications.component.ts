/*
 * Loads a store's messages page by page and splits them into current and old ones for the
 * template. Once the store is known, the constructor resets the list and fetches the first page;
 * each further call of getMessages adds another. The position, the list and the mark for more
 * results belong together and are reset together. When the last page has arrived, the focus moves
 * to a message in it.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal, viewChildren } from '@angular/core';
import { faWifi } from '@fortawesome/free-solid-svg-icons/faWifi';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import { IconComponent } from '../../core/display/icon.component';
import type { MerchantMessage } from '../../core/rest/answers';
import { isRefusal } from '../../core/rest/request-outcome';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { LoginHintComponent } from '../../kit/display/login-hint.component';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { afterDrawing } from '../../kit/state/after-drawing';
import { CustomerTurns } from '../../kit/state/customer-turns';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { whenKnown } from '../../kit/state/when-known';
import { NotificationComponent } from './notification.component';

/**
 * Also the test for the end: a page with fewer messages is the last.
 */
const PAGE_SIZE = 30;

/** Newest first; the server's times can be compared as they are written. */
const byDate = ({ start_date: one = '' }: MerchantMessage, { start_date: other = '' }: MerchantMessage) =>
  one < other ? 1 : one > other ? -1 : 0;

/** What the store has told its customer: first what still counts, then older messages. */
@Component({
  selector: 'qz-notifications',
  imports: [IconComponent, LoadFailureComponent, LoginHintComponent, NotificationComponent, SpinnerComponent],
  templateUrl: './notifications.component.html',
  styleUrl: './notifications.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NotificationsComponent {
  private readonly config = inject(ConfigManagerService);
  private readonly customers = inject(CustomerManager);
  private readonly vornNet = inject(VornNetService);
  private readonly drawn = viewChildren(NotificationComponent);

  protected readonly icon = faWifi;
  protected readonly messages = latestLoad<readonly MerchantMessage[]>();
  /**
   * Tells a refusal by the server from other failures, which a login would not help.
   */
  private readonly isRefused = signal(false);
  /** The store writes to its customers, and nobody knows who this is. */
  protected readonly mustLogIn = computed(() => {
    // Until it is settled who the customer is, no login is asked for.
    const { isReady, isLoggedIn } = this.customers.getCustomer();
    return this.isRefused() && isReady && !isLoggedIn;
  });
  protected readonly hasMoreResults = signal(true);
  protected readonly current = computed(() => this.getNotificationsFor('current'));
  protected readonly old = computed(() => this.getNotificationsFor('old'));
  /**
   * Only getMessages needs it and nothing is drawn from it, so it is no signal.
   */
  private skip = 0;
  /** Where the last page begins, once nothing more can be asked for. */
  private readonly lastArrived = signal<MerchantMessage | undefined>(undefined);

  constructor() {
    const turns = inject(CustomerTurns);
    // Nothing starts without an entity. The list is emptied before the fetch, because getMessages
    // puts new messages behind whatever it still finds there.
    whenKnown(
      () => this.config.actualEntity && { turn: turns.count() },
      () => {
        this.messages.clear();
        this.skip = 0;
        this.hasMoreResults.set(true);
        void this.getMessages();
      },
    );
    // The button that had the focus is gone now.
    afterDrawing(this.lastArrived, (message) =>
      this.drawn()
        .find((shown) => message && shown.notification() === message)
        ?.focus(),
    );
  }

  async getMessages(): Promise<void> {
    // A second call during a load would ask for the same page again and add it twice.
    if (this.messages.state() === 'loading') return;
    const before = this.messages.value() ?? [];
    await this.messages.run(async () => {
      const { merchants } = this.vornNet;
      const page = merchants.getMerchantMessages(this.config.actualEntity!.id, this.skip, PAGE_SIZE);
      const { messages } = await page.catch((failure: unknown) => {
        // Noted and thrown on, so that the load itself still counts as failed.
        this.isRefused.set(isRefusal(failure));
        throw failure;
      });
      // Moves on only after success, so another try asks for the page that failed.
      this.skip += PAGE_SIZE;
      // With 42 messages the second page brings 12 and ends it. With exactly 60 it takes a third,
      // empty page to find out.
      if (messages.length < PAGE_SIZE) this.hasMoreResults.set(false);
      return [...before, ...messages];
    });
    // The first new message stands where the old list ended: after 30 old ones, at index 30. If
    // the last page was empty, the last old message takes its place.
    const place = this.messages.value()?.[before.length] ?? before.at(-1);
    // Not after a first page, when nobody has asked for more and the focus should stay where it
    // is.
    if (before.length && !this.hasMoreResults()) this.lastArrived.set(place);
  }

  private getNotificationsFor(kind: 'current' | 'old'): readonly MerchantMessage[] {
    // The filter makes a new array, so sorting leaves the loaded order alone, on which the index
    // in getMessages relies. A message without the active mark counts as old.
    return (this.messages.value() ?? []).filter(({ active }) => Boolean(active) === (kind === 'current')).sort(byDate);
  }
}
