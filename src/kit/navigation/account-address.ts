import { Injectable, inject, signal } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { PageAddress } from '../../shared/page-address';
import { PROFILE_PAGE, isStoreSite } from '../../shared/store-pages';

/**
 * The address by which the account says what it shows. On the store's site it is the page's, so that links, reloads and
 * the way back work. In a panel, over a page that is about something else, the account keeps one for itself.
 */
@Injectable({ providedIn: 'root' })
export class AccountAddress {
  private readonly configuration = inject(ConfigManagerService);
  private readonly text = signal(window.location.href);
  private isApart = false;
  private place?: Element;
  private opened?: URL;
  /** What somebody opened, with the search that he left there. */
  private readonly left = new WeakMap<URL, string>();

  constructor() {
    window.addEventListener('popstate', () => this.isApart || this.text.set(window.location.href));
  }

  get standsApart(): boolean {
    return this.isApart;
  }

  /** Whether the page is the account's own. */
  get isOfPage(): boolean {
    // Some hosts end every path with a slash.
    return window.location.pathname.replace(/\/$/, '') === PROFILE_PAGE;
  }

  /** Whether the account can be seen here, and nothing has to be left or opened for it. */
  get isOfAccount(): boolean {
    // A closed panel is inert.
    return this.place?.isConnected ? !this.place.closest('[inert]') : this.isOfPage;
  }

  /**
   * From now on the page's address is left alone.
   *
   * @param place where the account stands
   */
  standApart(address: string | URL, place?: Element): void {
    this.isApart = true;
    this.place = place;
    this.opened = typeof address === 'string' ? undefined : address;
    this.text.set((this.opened && this.left.get(this.opened)) ?? String(address));
  }

  /** Remembers how a list was searched, for whoever comes back to it. */
  keepSearch(address: PageAddress): void {
    if (this.opened) this.left.set(this.opened, String(address));
  }

  /** The value of a key. A template that reads it follows what the account shows. */
  get(key: string): string | undefined {
    return new PageAddress(this.text()).get(key);
  }

  /** A copy, to be changed and handed back. */
  read(): PageAddress {
    return new PageAddress(this.isApart ? this.text() : undefined);
  }

  replace(address: PageAddress): void {
    if (!this.isApart) address.replaceState();
    this.text.set(String(address));
  }

  /** One step back leads to the former address. */
  push(address: PageAddress): void {
    if (!this.isApart && String(address) !== window.location.href) window.history.pushState({}, '', address.url);
    this.text.set(String(address));
  }

  /**
   * What a list begins with that keeps its search for itself, since the page's address is about something else: in a
   * panel, on a merchant's page, in the phone app. Nothing where the page's address is the list's own.
   */
  ofListApart(): PageAddress | undefined {
    if (this.isApart) return this.read();
    return isStoreSite() && !this.configuration.isMobileApp ? undefined : new PageAddress(window.location.origin);
  }
}
