/*
 * Keeps working copies of a customer's choices and sends them to the server as a whole. They are
 * loaded whenever another customer id appears, copied from the answer into the signals for
 * channels and topics, changed there, and sent by save. Changing a single channel or topic sends
 * nothing by itself, whereas unsubscribeAll also saves. While a request is under way, further
 * calls of save only leave a mark, and the running one then sends the newest state again.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { faBell } from '@fortawesome/free-solid-svg-icons/faBell';
import { faCircleCheck } from '@fortawesome/free-solid-svg-icons/faCircleCheck';
import { faCommentSms } from '@fortawesome/free-solid-svg-icons/faCommentSms';
import { faEnvelope } from '@fortawesome/free-solid-svg-icons/faEnvelope';
import { faMobileScreenButton } from '@fortawesome/free-solid-svg-icons/faMobileScreenButton';
import { faCircle } from '@fortawesome/free-regular-svg-icons/faCircle';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import { CustomerManager } from '../../../core/customer/customer-manager';
import { IconComponent } from '../../../core/display/icon.component';
import type { NotificationPreferences } from '../../../core/rest/answers';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { ToastService } from '../../../core/toasts/toast.service';
import { LoginHintComponent } from '../../../kit/display/login-hint.component';
import { SpinnerComponent } from '../../../kit/display/spinner.component';
import { latestLoad } from '../../../kit/state/latest-load';
import { LoadFailureComponent } from '../../../kit/state/load-failure.component';
import { errorText } from '../../../shared/error-text';
import { Logger } from '../../../shared/logger';

const CHANNELS = [
  { tag: 'email', name: 'Email', icon: faEnvelope },
  { tag: 'push_notification', name: 'Push Notifications', icon: faMobileScreenButton },
  { tag: 'sms', name: 'SMS', icon: faCommentSms },
];

/** By which ways and about what the store may write to a customer. */
@Component({
  selector: 'qz-notification-preferences',
  imports: [IconComponent, LoadFailureComponent, LoginHintComponent, SpinnerComponent],
  templateUrl: './notification-preferences.component.html',
  styleUrls: ['../../../kit/forms/switch.css', './notification-preferences.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NotificationPreferencesComponent {
  private readonly config = inject(ConfigManagerService);
  private readonly customers = inject(CustomerManager);
  private readonly vornNet = inject(VornNetService);
  private readonly toasts = inject(ToastService);

  protected readonly isReady = computed(() => this.customers.getCustomer().isReady);
  /**
   * Computed apart from the customer, so that the effect below runs again only when the id changes
   * and not with each new customer object.
   */
  private readonly customerId = computed(() => this.customers.getCustomer().id);
  protected readonly isLoggedIn = computed(() => this.customerId() !== undefined);
  protected readonly load = latestLoad<NotificationPreferences>();

  /**
   * Filled by loadPreferences and edited from then on, while the loaded answer itself stays as it
   * came.
   */
  protected readonly channels = signal<readonly string[]>([]);
  protected readonly topics = signal<NonNullable<NotificationPreferences['topics']>>([]);
  /**
   * Not taken from the loaded answer: it begins as true and goes out with each save.
   */
  protected readonly isForWholeChain = signal(true);
  protected readonly isBranch = computed(() => this.config.currentMerchant?.aggregation_type === 'branch');
  protected readonly isSaving = signal(false);
  /** Pressed while an earlier choice was on its way. The last one counts. */
  private isSaveAskedFor = false;

  protected readonly options = CHANNELS;
  protected readonly icons = { bell: faBell, chosen: faCircleCheck, free: faCircle };

  constructor() {
    // Each customer has his own.
    effect(() => {
      // Only the id may start a load. Signals read while loading would otherwise become triggers
      // of this effect, too.
      if (this.customerId() !== undefined) untracked(() => void this.loadPreferences());
      else untracked(() => this.load.clear());
    });
  }

  protected toggleChannel(tag: string): void {
    // A new array each time, since a signal compares by identity and would not notice a push. From
    // email alone, toggling sms gives email and sms; toggling it again gives email.
    this.channels.update((tags) => (tags.includes(tag) ? tags.filter((other) => other !== tag) : [...tags, tag]));
  }

  protected setTopic(tag: string, subscribed: boolean): void {
    // The topic with this tag is replaced by a changed copy and the others are kept. An unknown
    // tag changes no topic.
    this.topics.update((topics) => topics.map((topic) => (topic.tag === tag ? { ...topic, subscribed } : topic)));
  }

  protected setAllTopics(subscribed: boolean): void {
    this.topics.update((topics) => topics.map((topic) => ({ ...topic, subscribed })));
  }

  protected unsubscribeAll(): void {
    this.channels.set([]);
    this.setAllTopics(false);
    void this.save();
  }

  /** One request at a time: an earlier choice that arrives late would undo the later one. */
  protected async save(): Promise<void> {
    // Set before the check below, so that a call which returns there is still served by the loop
    // of the running one. Three presses during one request lead to a single further request, with
    // the values that stand then.
    this.isSaveAskedFor = true;
    if (this.isSaving()) return;
    this.isSaving.set(true);
    // If somebody else is signed in by the time a request ends, the loop stops, and a waiting
    // choice is not sent in the new customer's name.
    const customer = this.customerId();
    let failure: unknown;
    while (this.isSaveAskedFor && customer === this.customerId()) {
      this.isSaveAskedFor = false;
      // Each round overwrites the result of the one before, so a failure followed by a success is
      // reported as a success. As send returns its failure in place of throwing it, the line that
      // resets isSaving is reached.
      failure = await this.send();
    }
    this.isSaving.set(false);
    if (failure === undefined) this.toasts.success('Updated notification preferences');
    else {
      Logger.error('Notification preferences could not be saved', failure);
      this.toasts.error(errorText(failure));
    }
  }

  protected async loadPreferences(): Promise<void> {
    const isLatest = await this.load.run(async () =>
      this.vornNet.CustomerUser.getNotificationPreferences(this.config.merchantId),
    );
    // An answer overtaken by a later load, or a failed one, leaves the working copies as they are.
    if (!isLatest || this.load.state() === 'failed') return;
    const { promotional_channels: channels, topics } = this.load.value() ?? {};
    this.channels.set(channels ?? []);
    this.topics.set(topics ?? []);
    this.toasts.success('Fetched notification preferences');
  }

  /** Gives why it failed. */
  private async send(): Promise<unknown> {
    try {
      // Channels go out in the order of CHANNELS, whatever the order of pressing: sms and then
      // email is sent as email, sms. A loaded tag that CHANNELS does not have is dropped here.
      await this.vornNet.CustomerUser.updateNotificationPreferences(this.config.merchantId, {
        promotional_channels: CHANNELS.map(({ tag }) => tag).filter((tag) => this.channels().includes(tag)),
        topics: this.topics(),
        update_whole_chain: this.isForWholeChain(),
      });
      return undefined;
    } catch (failure) {
      // For save, undefined means success, so a rejection that carries no reason needs a value of
      // its own.
      return failure ?? 'unknown';
    }
  }
}
