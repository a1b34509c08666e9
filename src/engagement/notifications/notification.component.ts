import {
  ChangeDetectionStrategy,
  Component,
  type ElementRef,
  computed,
  inject,
  input,
  linkedSignal,
  viewChild,
} from '@angular/core';
import { faBell } from '@fortawesome/free-regular-svg-icons/faBell';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { IconComponent } from '../../core/display/icon.component';
import type { MerchantMessage } from '../../core/rest/answers';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import { leavePage } from '../../shared/leave-page';
import { PageAddress } from '../../shared/page-address';
import { isStoreSite } from '../../shared/store-pages';
import { TimeAgoPipe } from './time-ago.pipe';

/** They name a page of the store, for which a merchant's page may have a panel. */
const TO_PAGES = new Set<string | undefined>(['openURL', 'openEvent']);

/** One message of the store, and what it offers to do while it is current. */
@Component({
  selector: 'qz-notification',
  imports: [IconComponent, TimeAgoPipe],
  templateUrl: './notification.component.html',
  styleUrl: './notification.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NotificationComponent {
  readonly notification = input.required<MerchantMessage>();

  private readonly config = inject(ConfigManagerService);
  private readonly actions = inject(ElementActionsService);
  private readonly title = viewChild.required<ElementRef<HTMLElement>>('title');

  protected readonly icon = faBell;
  protected readonly picture = linkedSignal(() => this.notification().image_url);
  /** The first thing that a current message offers. One without a name for it can't be done. */
  protected readonly action = computed(() => {
    const { active, actions } = this.notification();
    const [first] = actions ?? [];
    const name = first?.callback?.split('.')[1];
    return active && name ? { title: first!.title, name, params: first!.params } : undefined;
  });

  focus(): void {
    this.title().nativeElement.focus();
  }

  protected perform(name: string, params: unknown): void {
    const { isMobileApp, storeUrl } = this.config;
    if (isMobileApp) void this.actions.performWidgetAction(name, params);
    else if (!isStoreSite() && TO_PAGES.has(this.actions.findAction(name)?.name)) {
      this.actions.performStandAloneAction(name, params);
    } else if (storeUrl) {
      leavePage(new PageAddress(storeUrl).set('performAction', JSON.stringify({ action: name, params })).url);
    }
  }
}
