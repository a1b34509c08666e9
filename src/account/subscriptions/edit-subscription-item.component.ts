/*
 * Loads a subscription with its plan, offers its settings as a row of choices plus a phone field,
 * and sends the result back in one update. Picks are kept apart from the loaded record:
 * subscriptionChoices lays them over what is in force, and both the form and the save read the
 * merged result through selectInputConfigs. A save first checks the phone entry, then whether the
 * store serves the address, then sends. A new item id drops picks and phone entry and loads again.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  input,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { CustomerModel } from '../../core/models/customer';
import type { ClubRecord, SubscriptionRecord } from '../../core/rest/answers';
import { Refusal } from '../../core/rest/request-outcome';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { type ToastHandle, ToastService } from '../../core/toasts/toast.service';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { ProfilePageService } from '../../kit/navigation/profile-page.service';
import {
  type PhoneEntry,
  PhoneNumberGeneralInputComponent,
} from '../../kit/phone/phone-number-general-input.component';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { AddressReach, type Way } from '../../locations';
import { errorText } from '../../shared/error-text';
import { loadPatiently } from '../../shared/load-patiently';
import { CustomerService } from '../customer/customer.service';
import type { Picked, SelectInputConfig } from './select-field';
import { StreamlimeSelectGeneralInputComponent } from './streamlime-select-general-input.component';
import { subscriptionChoices } from './subscription-choices';

interface Loaded {
  readonly subscription: SubscriptionRecord;
  readonly plan: ClubRecord;
}

/** Changes a subscription: how and where its goods go, who pays for how long, and the plan. */
@Component({
  selector: 'qz-edit-subscription-item',
  imports: [
    LoadFailureComponent,
    PhoneNumberGeneralInputComponent,
    SpinnerComponent,
    StreamlimeSelectGeneralInputComponent,
  ],
  templateUrl: './edit-subscription-item.component.html',
  styleUrl: './edit-subscription-item.component.css',
  providers: [AddressReach],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EditSubscriptionItemComponent {
  readonly customer = input(new CustomerModel());

  protected readonly customers = inject(CustomerService);
  private readonly vornNet = inject(VornNetService);
  private readonly config = inject(ConfigManagerService);
  private readonly toasts = inject(ToastService);
  private readonly profile = inject(ProfilePageService);
  private readonly reach = inject(AddressReach);

  protected readonly load = latestLoad<Loaded>();
  /**
   * Holds just the keys that were changed since the load. ensureReach reads it directly, because
   * the merged choices can't tell a picked address from the present one.
   */
  private readonly picked = signal<Picked>({});
  /**
   * Undefined until the phone field reports an entry. The stored number then counts, and is not
   * validated before a save.
   */
  private readonly phone = signal<PhoneEntry | undefined>(undefined);
  private readonly phoneField = viewChild(PhoneNumberGeneralInputComponent);
  protected readonly isSaving = signal(false);
  private refusal?: ToastHandle;

  protected readonly customerPhoneNumber = computed(() => this.load.value()?.subscription.subscriber?.phone_number);
  protected readonly selectInputConfigs = computed(() => {
    const { subscription, plan } = this.load.value() ?? {};
    if (!subscription || !plan) return [];
    return subscriptionChoices(subscription, plan, this.customer(), this.config, this.picked());
  });

  constructor() {
    // Only the item id is read outside untracked. Signals that are read while the load starts thus
    // can't rerun this effect, which would throw away what was picked.
    effect(() => {
      const id = this.profile.itemId;
      untracked(() => {
        this.picked.set({});
        this.phone.set(undefined);
        void this.load.run(() => this.fetch(id));
      });
    });
  }

  /**
   * The address field goes away for pick_up, judged by the merged value, so picking another order
   * type brings it back at once, before anything is saved.
   */
  protected shouldHideSelectField({ key }: SelectInputConfig): boolean {
    return key === 'full_address' && this.valueOf('offer_type') === 'pick_up';
  }

  /** Nothing can come to somebody who has no address yet. */
  protected lacksAddress(config: SelectInputConfig): boolean {
    return config.key === 'full_address' && !config.options.length && !this.shouldHideSelectField(config);
  }

  protected pick({ key }: SelectInputConfig, value: string | number): void {
    this.picked.update((picked) => ({ ...picked, [key]: value }));
  }

  protected onPhoneNumberChange(entry: PhoneEntry): void {
    this.phone.set(entry);
  }

  protected async onSaveChanges(): Promise<void> {
    if (this.isSaving()) return;
    // A complaint about the previous attempt would otherwise stand beside the outcome of this one.
    this.refusal?.close();
    const phone = this.phone();
    if (phone && !phone.valid) {
      this.phoneField()?.markAsTouched();
      this.refusal = this.toasts.error('Please enter a valid phone number');
      return;
    }
    // Set before the first await, so a second click finds it and returns. The phone check above
    // returns earlier and so leaves the form free.
    this.isSaving.set(true);
    try {
      // Goes before the update, since its Refusal has to end in the catch below with nothing sent.
      await this.ensureReach();
      const changes = { phone_number: await this.phoneNumber(), ...this.changes() };
      await this.vornNet.updateSubscription(this.load.value()!.subscription.id, changes);
      this.toasts.success('Updated subscription successfully!');
    } catch (failure) {
      this.refusal = this.toasts.error(errorText(failure));
    }
    this.isSaving.set(false);
  }

  /** Nothing may be promised to an address to which the club does not go. The present one is known to be served. */
  private async ensureReach(): Promise<void> {
    // These are the raw picks, while way and address below are the merged values.
    const { offer_type: type, full_address: text } = this.picked();
    const way = this.valueOf('offer_type');
    const address = this.customer().addresses.find((one) => one.full_address === this.valueOf('full_address'));
    const { offerer: store } = this.load.value()!.subscription;
    // There is nothing to ask when neither way nor address was touched, when goods are picked up,
    // or when no saved address has the chosen text. A subscription that stays at an unsaved
    // address therefore saves without a lookup.
    if ((type === undefined && text === undefined) || way === 'pick_up' || !address || !store) return;
    // Has to be awaited before reach.of is read, which then gives the ways for this store and
    // address. With only shipping among them, a delivery is refused and a shipping goes through.
    await this.reach.find(store, address, this.customer(), true);
    if (this.reach.of(store, address)?.includes(way as Way)) return;
    const deed = way === 'shipping' ? 'ship' : 'deliver';
    throw new Refusal(`We don’t ${deed} to this address. Please choose another one, or another order type.`);
  }

  /**
   * Sends the merged values, changed or not. For pick_up the address key is absent altogether,
   * rather than undefined.
   */
  private changes(): Record<string, unknown> {
    // Undefined when the plan choice was dropped for want of options, or when no plan is chosen.
    // The key is then left out, so the update says nothing about addons. A plan 2 goes out as [2].
    const plan = this.valueOf('addon_ids');
    return {
      offer_type: this.valueOf('offer_type'),
      ...(this.valueOf('offer_type') !== 'pick_up' && { full_address: this.valueOf('full_address') }),
      payment_method: this.valueOf('payment_method'),
      limited_cycles: this.valueOf('limited_cycles'),
      ...(plan !== undefined && { addon_ids: [plan] }),
    };
  }

  /** In the form that servers take. One that was stored in another way, and that nobody can read, stays as it is. */
  private async phoneNumber(): Promise<string | null | undefined> {
    const stored = this.customerPhoneNumber();
    // An entry from the field wins and needs no parsing here. Without entry and stored number the
    // result is undefined or null, as the record had it.
    if (this.phone() || !stored) return this.phone()?.details ?? stored;
    // The phone code is loaded only for a stored number that nobody touched: "(914) 555-0111" then
    // leaves as "+19145550111".
    const { readPhone } = await loadPatiently(() => import('../../kit/phone/phone-number'));
    const { isValid, international } = readPhone(stored);
    return isValid ? international : stored;
  }

  /**
   * Returns the pick if there is one, else what is in force, and undefined for a key that has no
   * choice at present.
   */
  private valueOf(key: SelectInputConfig['key']) {
    return this.selectInputConfigs().find((config) => config.key === key)?.pickedOptionValue;
  }

  private async fetch(id: string | undefined): Promise<Loaded> {
    if (!id) throw new Error('Failed to load due to missing subscription id');
    const subscription = await this.vornNet.getSubscription(id);
    const { plan_id, offerer } = subscription;
    // A subscription without a plan, or a plan that comes back empty, gets a bare record. The form
    // needs some plan object to show any choices, and this one simply brings no addons and no
    // periods.
    const plan = plan_id == null ? undefined : await this.vornNet.getWineClub(offerer?.id, plan_id);
    return { subscription, plan: plan ?? { id: '' } };
  }
}
