import { Directive, ElementRef, OnChanges, inject, input } from '@angular/core';
import { safeAddress } from '../../shared/leave-page';
import { Logger } from '../../shared/logger';
import { ElementActionsService } from '../actions/element-actions.service';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { InvoiceCheckoutUrlBuilder } from './invoice-checkout-url-builder';
import { PAGE_LINKS, PageLink, PageLinkKind, PageLinkParams } from './page-links';

const FOCUSABLE = 'a[href], button, input, [tabindex]';

/**
 * Leads to a place of the store that is named, not written as an address: an ordinary link, which opens in new tabs and
 * which crawlers follow. The phone app has screens for the store's pages, some of which it opens by an action.
 */
@Directive({ selector: '[qzPageNavigation]' })
export class PageNavigationDirective implements OnChanges {
  readonly qzPageNavigation = input.required<PageLinkKind>();
  readonly qzPageNavigationParams = input<PageLinkParams | null | undefined>();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly configuration = inject(ConfigManagerService);
  private readonly actions = inject(ElementActionsService);
  private readonly invoices = inject(InvoiceCheckoutUrlBuilder);

  ngOnChanges(): void {
    const kind = this.qzPageNavigation();
    const params = this.qzPageNavigationParams() ?? {};
    if (!Object.hasOwn(PAGE_LINKS, kind)) {
      Logger.error('qzPageNavigation', kind, params);
      return;
    }
    const link: PageLink = PAGE_LINKS[kind];
    if (this.configuration.isMobileApp && link.action) {
      const action = link.action(params);
      if (action) this.setAction(() => this.actions.performAction(action.name, action.params));
      return;
    }
    const address = link.address(params, (checkout) => this.invoices.createCheckoutUrl(checkout));
    if (address !== undefined) this.setAddress(address);
  }

  private setAddress(address: string): void {
    const anchor = this.host.localName === 'a' ? this.host : this.findAnchor();
    // An address may come from a product's record; one that would run script is no link.
    if (safeAddress(address)) anchor.setAttribute('href', address);
    else anchor.removeAttribute('href');
  }

  private findAnchor(): HTMLElement {
    const present = this.host.querySelector('a');
    if (present) return present;
    const anchor = document.createElement('a');
    anchor.append(...this.host.childNodes);
    this.host.append(anchor);
    this.host.tabIndex = -1;
    return anchor;
  }

  private setAction(perform: () => unknown): void {
    this.host.onclick = (event) => {
      event.preventDefault();
      event.stopPropagation();
      perform();
    };
    if (this.host.matches(FOCUSABLE) || this.host.querySelector(FOCUSABLE)) return;
    this.host.tabIndex = 0;
    this.host.setAttribute('role', 'link');
    this.host.onkeydown = (event) => {
      if (event.key === 'Enter') this.host.click();
    };
  }
}
