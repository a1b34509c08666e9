import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IconComponent } from '../../core/display/icon.component';
import { ProfilePageService } from '../../kit/navigation/profile-page.service';

/** Sections that show one item of a list, with the way back to it. */
const ITEMS: Readonly<Record<string, { readonly title: string; readonly list: string; readonly listName: string }>> = {
  edit_subscription_item: { title: 'Edit Subscription', list: 'my_subscriptions', listName: 'My Subscriptions' },
};

/** Names the open section of the account page. */
@Component({
  selector: 'qz-profile-page-title',
  imports: [IconComponent],
  template: `
    @if (option(); as shown) {
      <h2 data-hook="profile-title">
        <qz-icon [icon]="shown.icon" />
        @if (item(); as one) {
          <a [href]="listAddress()">{{ one.listName }}</a> /
          <span data-js="profile-page-item-title" tabindex="0">{{ one.title }}</span>
        } @else {
          {{ shown.label ?? shown.key.replaceAll('_', ' ') }}
          @if (profile.itemsCount !== undefined) {
            ({{ profile.itemsCount }})
          }
        }
      </h2>
    }
  `,
  styles: `
    h2 {
      margin: 0 0 var(--qz-space-4);
      font: var(--qz-weight-strong) 22px / var(--qz-line-tight) var(--qz-font);
      letter-spacing: 0.08em;
      text-transform: uppercase;
    }
    qz-icon {
      margin-inline-end: 0.25em;
    }
    @media (max-width: 768px) {
      h2 {
        font-size: 18px;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProfilePageTitleComponent {
  protected readonly profile = inject(ProfilePageService);

  protected readonly option = computed(() => this.profile.getSelectedSubOption() ?? this.profile.getSelectedOption());
  protected readonly item = computed(() => ITEMS[this.option()?.key ?? '']);
  protected readonly listAddress = computed(() => this.profile.getSectionHref(this.item()?.list ?? ''));
}
