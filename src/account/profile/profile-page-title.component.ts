/*
 * Derives the heading of the account page from the state in ProfilePageService. The keys of the
 * chosen option and sub-option are looked up in ITEMS: a hit gives a link to the list followed by
 * the item's title, a miss gives the section's name with its count. All of this is computed, so
 * the heading follows each change of section and the arrival of the record. Only the focus is
 * moved by a call, which the page makes after drawing.
 */
import { ChangeDetectionStrategy, Component, ElementRef, computed, inject, viewChild } from '@angular/core';
import { IconComponent } from '../../core/display/icon.component';
import type { SingleUser } from '../../core/rest/answers';
import { ProfilePageService } from '../../kit/navigation/profile-page.service';

interface ItemTitle {
  /** The list that the item belongs to. */
  readonly listName: string;
  /** Nothing until the item is there. */
  readonly title: (item: Readonly<Record<string, unknown>>, id: string | undefined) => string | undefined;
}

/**
 * Takes the first id that is not empty and cuts it to 8 characters: undefined and abcdef123456
 * give abcdef12. With no id at all the result is an empty text.
 */
const startOf = (...ids: unknown[]): string => String(ids.find(Boolean) ?? '').slice(0, 8);

/** Sections that show one item of a list. */
const ITEMS: Readonly<Record<string, ItemTitle>> = {
  order_history_item: {
    listName: 'Order history',
    // Uses the id that the page service knows and not the order, so the number can stand there
    // before the order has come.
    title: (_order, id) => `Order #${startOf(id)}`,
  },
  edit_subscription_item: {
    listName: 'My Subscriptions',
    title: () => 'Edit Subscription',
  },
  payment_item: {
    listName: 'Payments',
    // The external id goes before the store's own. Without an id in the record the title stays
    // empty.
    title: ({ id, external_resource_id }) => (id ? `Payment #${startOf(external_resource_id, id)}` : undefined),
  },
  invoice_item: {
    listName: 'Invoices',
    // Shown at full length, unlike the number of a payment.
    title: ({ id, external_invoice_id }) => (id ? `Invoice #${String(external_invoice_id || id)}` : undefined),
  },
  user: { listName: 'Users', title: ({ name }) => name as string | undefined },
};

/** Names the open section of the account page, and leads from one item back to its list. */
@Component({
  selector: 'qz-profile-page-title',
  imports: [IconComponent],
  template: `
    <h2 #heading data-hook="profile-title" tabindex="-1">
      @if (icon(); as shown) {
        <qz-icon [icon]="shown" />&ngsp;
      }
      @if (item(); as one) {
        <a [href]="listAddress()">{{ one.listName }}</a> /
        <span data-js="profile-page-item-title">{{ title() }}</span>
      } @else {
        {{ title() }}
        @if (profile.itemsCount !== undefined && !profile.singleUserId) {
          ({{ profile.itemsCount }})
        }
      }
    </h2>
  `,
  styles: `
    h2 {
      margin: 0 0 var(--qz-space-4);
      border-radius: var(--qz-radius-1);
      /* Many shops have a header that stays. */
      scroll-margin-top: 140px;
      font-size: 22px;
      font-weight: var(--qz-weight-strong);
      line-height: var(--qz-line-tight);
      letter-spacing: 0.08em;
      overflow-wrap: anywhere;
      text-transform: uppercase;
    }
    qz-icon {
      margin-inline-end: 0.25em;
    }
    a {
      color: inherit;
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
  private readonly heading = viewChild.required<ElementRef<HTMLElement>>('heading');

  private readonly keys = computed(() => [
    this.profile.getSelectedOption()?.key ?? '',
    this.profile.getSelectedSubOption()?.key ?? '',
  ]);
  /**
   * A chosen sub-option is asked alone: if it has no icon, none is shown, and not that of its
   * parent.
   */
  protected readonly icon = computed(
    () => (this.profile.getSelectedSubOption() ?? this.profile.getSelectedOption())?.icon,
  );
  protected readonly item = computed(() => {
    const [key = '', part = ''] = this.keys();
    // The option's own key goes before that of its sub-option.
    return ITEMS[key] ?? ITEMS[part];
  });
  protected readonly listAddress = computed(() => {
    // The open item's list holds the arguments of getSectionHref in their order.
    const list = this.profile.listOfOpenItem;
    return list && this.profile.getSectionHref(...list);
  });
  /**
   * Other sections put their records into activeItem as well, so it is read as a user only while a
   * single user is open.
   */
  private readonly singleUserName = computed(() =>
    this.profile.singleUserId ? (this.profile.activeItem as SingleUser | undefined)?.name : undefined,
  );
  protected readonly title = computed(() => {
    const option = this.profile.getSelectedOption();
    if (!option) return '';
    // A label of the option goes before everything else, even the title of an open item.
    if (option.label) return option.label;
    const item = this.item();
    // Spreading turns a record that has not come yet into an empty object, which the title
    // functions can take apart without failing.
    if (item) return item.title({ ...this.profile.activeItem }, this.profile.itemId) ?? '';
    const name = (this.profile.getSelectedSubOption() ?? option).key.replaceAll('_', ' ');
    const user = this.singleUserName();
    // For the key users, an open user named N and the crumbs A and B, this gives users/N / A / B.
    // A key such as order_history alone becomes order history.
    return [user ? `${name}/${user}` : name, ...this.profile.breadCrubmbs].join(' / ');
  });

  /**
   * Needs a view that has been drawn, as the required query throws before that. The heading's
   * tabindex of -1 lets a script focus it but keeps it out of the tab order. In a window 800
   * pixels high, a heading whose top is at 500 is moved to the middle, and one at 300 stays.
   */
  focus(): void {
    const { nativeElement: heading } = this.heading();
    heading.focus();
    // Below the open menu of a phone, its section would begin under the edge: browsers bring only the title into view.
    if (heading.getBoundingClientRect().top > window.innerHeight / 2) heading.scrollIntoView({ block: 'center' });
  }
}
