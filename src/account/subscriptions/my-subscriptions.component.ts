/*
 * Lists the wine clubs among a customer's subscriptions and switches them on or off after a
 * confirmation. Everything shown comes from one load: the first fetch fills it, and the server's
 * answer to a switch is run through it as well, so the list never shows a guessed state. When a
 * switch fails, the list is fetched anew. An effect passes the number of clubs on to the profile
 * page.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  computed,
  effect,
  inject,
  signal,
  untracked,
} from '@angular/core';
import { faPencil } from '@fortawesome/free-solid-svg-icons/faPencil';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { DialogOpener } from '../../core/dialogs/dialog-opener';
import { IconComponent } from '../../core/display/icon.component';
import { sameId } from '../../core/models/same-id';
import type { SubscriptionRecord } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { ToastService } from '../../core/toasts/toast.service';
import { MoneyPipe } from '../../kit/display/money.pipe';
import { PageNavigationDirective } from '../../kit/navigation/page-navigation.directive';
import { ProfilePageService } from '../../kit/navigation/profile-page.service';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { onceDrawn } from '../../kit/state/once-drawn';
import { errorText } from '../../shared/error-text';
import { isFocusFree } from '../../shared/focus-place';
import type { SubscriptionPopUpData } from './my-subscription-pop-up.component';
import { deliveryText, paymentText } from './subscription-texts';

/** The clubs that a customer is in, or was: what each costs, where it goes, and the switch that ends it. */
@Component({
  selector: 'qz-my-subscriptions',
  imports: [IconComponent, LoadFailureComponent, MoneyPipe, PageNavigationDirective],
  templateUrl: './my-subscriptions.component.html',
  styleUrls: ['../../kit/forms/switch.css', './my-subscriptions.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MySubscriptionsComponent {
  private readonly vornNet = inject(VornNetService);
  private readonly config = inject(ConfigManagerService);
  private readonly dialogs = inject(DialogOpener);
  private readonly toasts = inject(ToastService);
  private readonly profile = inject(ProfilePageService);
  private readonly injector = inject(Injector);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected readonly load = latestLoad<readonly SubscriptionRecord[]>();
  private readonly isSwitching = signal(false);
  /**
   * The state before the first load counts as loading too, and so does the whole time of a switch,
   * including the request that runs before the list itself is loaded again.
   */
  protected readonly isLoading = computed(() => this.isSwitching() || ['idle', 'loading'].includes(this.load.state()));
  protected readonly clubs = computed(() => this.load.value() ?? []);

  protected readonly isMobileApp = this.config.isMobileApp;
  protected readonly pencil = faPencil;
  protected readonly deliveryText = deliveryText;
  protected readonly paymentText = paymentText;

  constructor() {
    void this.load.run(() => this.fetch());
    effect(() => {
      // Undefined stands for "not known yet" or "failed". Without this check clubs() would give 0
      // in those states, which looks the same as a customer without clubs.
      const count = ['ready', 'empty'].includes(this.load.state()) ? this.clubs().length : undefined;
      untracked(() => this.profile.setItemsCount(count));
    });
  }

  /** The switch stays where it is until the server has done what was asked. */
  protected async toggleSubscription(event: Event, subscription: SubscriptionRecord): Promise<void> {
    // Has to come before the first await: once the event has been dispatched, its default action
    // can no longer be stopped and the switch would flip by itself.
    event.preventDefault();
    if (this.isLoading()) return;
    const data: SubscriptionPopUpData = { isClubActive: Boolean(subscription.active) };
    const isMeant = await this.dialogs.open<boolean>(
      () => import('./my-subscription-pop-up.component').then((module) => module.MySubscriptionPopUpComponent),
      { data, panelClass: 'address-selector-dialog-container', isPageFree: true },
    );
    // A dialog closed without an answer gives undefined and counts as no. Loading is checked again
    // because another load or switch may have begun while the dialog was open.
    if (!isMeant || this.isLoading()) return;
    this.isSwitching.set(true);
    try {
      const changed = await (subscription.active ? this.disable(subscription) : this.enable(subscription));
      // The answer goes through the load like a fetched list, so state, clubs and the count for
      // the profile follow from it in the usual way.
      await this.load.run(() => Promise.resolve(changed));
    } catch (failure) {
      this.toasts.error(errorText(failure));
      // Whether cards are charged is for the server to say, also when its answer got lost.
      await this.load.run(() => this.fetch());
    }
    this.isSwitching.set(false);
    // Comes last, as isLoading holds until isSwitching is cleared, and the focus needs the list
    // back on the page.
    this.focusSwitchOf(subscription);
  }

  private async fetch(): Promise<readonly SubscriptionRecord[]> {
    // The seller is named by its id with a suffix: 12 becomes "12_merchant". What comes back may
    // hold subscriptions that are no wine clubs, so these are filtered out here.
    const all = await this.vornNet.getAllSubscriptions({ offerer: `${this.config.mainMerchantId}_merchant` });
    return (all ?? []).filter(({ is_wine_club }) => is_wine_club);
  }

  /** The answer may list what other sellers have, too. */
  private async disable({ id }: SubscriptionRecord): Promise<readonly SubscriptionRecord[]> {
    // The answer is a list of subscriptions. Walking over the present clubs instead of the answer
    // keeps their order and takes in no strangers. For clubs [5] and an answer [9, 5] the result
    // is the new 5. A club that the answer lacks drops out.
    const all = await this.vornNet.unsubscribeFromSubscription(id);
    return this.clubs().flatMap((club) => all.find((one) => sameId(one.id, club.id)) ?? []);
  }

  private async enable({ id }: SubscriptionRecord): Promise<readonly SubscriptionRecord[]> {
    // Here the answer is one record, which replaces its old self in place. The others keep their
    // identity and position.
    const changed = await this.vornNet.updateSubscription(id, { active: true });
    return this.clubs().map((club) => (sameId(club.id, changed.id) ? changed : club));
  }

  /** The list was gone for a moment, and with it the focus. */
  private focusSwitchOf({ id }: SubscriptionRecord): void {
    const focus = () => {
      if (!isFocusFree()) return;
      // The id is escaped because it becomes part of a selector, where a quote in it would end the
      // string. If the club is no longer listed, nothing gets the focus.
      this.host.querySelector<HTMLElement>(`[data-subscription="${CSS.escape(String(id))}"]`)?.focus();
    };
    onceDrawn(this.injector, focus);
  }
}
