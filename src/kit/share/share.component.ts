import { Clipboard } from '@angular/cdk/clipboard';
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { faFacebookF } from '@fortawesome/free-brands-svg-icons/faFacebookF';
import { faXTwitter } from '@fortawesome/free-brands-svg-icons/faXTwitter';
import { faLink } from '@fortawesome/free-solid-svg-icons/faLink';
import { safeAddress } from '../../shared/leave-page';
import { settings } from '../../shared/settings';
import { HOME_PAGE, SHOP_PAGE, eventPage, storeOrigin } from '../../shared/store-pages';
import { IconComponent } from '../../core/display/icon.component';
import { TooltipDirective } from '../display/tooltip.directive';
import { ToastService } from '../../core/toasts/toast.service';

/** Shares a product or an event. */
@Component({
  selector: 'qz-share',
  imports: [IconComponent, TooltipDirective],
  templateUrl: './share.component.html',
  styleUrl: './share.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShareComponent {
  /** An address of the store's site, of which scheme and host count. */
  readonly baseUrl = input<string | null>();
  /** What is shared: a product, an event, or with "destinations-product" the page itself. */
  readonly type = input<'event' | 'product' | 'destinations-product' | (string & {})>('product');
  /** The product to share. */
  readonly id = input<string | number>();
  /** The size or vintage of the product, where it has several. */
  readonly optionId = input<string | number>();
  /** The event to share, by its name in the address of the event's page. */
  readonly slug = input<string>();

  protected readonly sites = { facebook: settings.facebookShareAddress, x: settings.xShareAddress };
  protected readonly icons = { facebook: faFacebookF, x: faXTwitter, link: faLink };
  private readonly clipboard = inject(Clipboard);
  private readonly toast = inject(ToastService);

  get shareLink(): string {
    const type = this.type();
    if (type === 'destinations-product') return window.location.href;
    const { origin } = new URL(safeAddress(this.baseUrl() || undefined) ?? storeOrigin());
    // On a merchant's page, the address names a host already.
    if (type === 'event') return origin + new URL(eventPage(this.slug()), origin).pathname;
    const address = `${origin}${type === 'product' ? SHOP_PAGE : HOME_PAGE}?${type}-id=${encodeURIComponent(this.id() ?? '')}`;
    const option = this.optionId();
    return option == null ? address : `${address}&option-id=${encodeURIComponent(option)}`;
  }

  get facebookLink(): string {
    return `${this.sites.facebook}?u=${this.sharedText}`;
  }

  get twitterLink(): string {
    return `${this.sites.x}?url=${this.sharedText}`;
  }

  protected copy(): void {
    if (this.clipboard.copy(this.shareLink)) this.toast.success('Link copied');
    else this.toast.error('The link could not be copied');
  }

  /** The link as a value in another address: only what would end or change it there is encoded. */
  private get sharedText(): string {
    return this.shareLink.replace(/[%&#+]/g, encodeURIComponent);
  }
}
