import { Injectable, inject, signal } from '@angular/core';
import { holdOrders } from '../../checkout';
import { SideMenu, States } from '../../screens';
import { untilAnswered } from '../../shared/line';
import { Logger } from '../../shared/logger';
import { nativeBridge } from '../../shared/native-bridge';
import { reloadPage } from '../../shared/leave-page';
import { rowOf } from '../navigation/app-screen';

/** The phone says that it is online before anything can be loaded. */
const SETTLING_MS = 1000;
const FIRST_CHECK_MS = 300;

/** Takes the app out of use while the phone has no network or the platform fails, and brings it back by a new start. */
@Injectable({ providedIn: 'root' })
export class OfflineService {
  private readonly menu = inject(SideMenu);
  private readonly states = inject(States);
  private readonly hasNetwork = signal(true);
  private readonly isEnabled = signal(true);
  private isFollowing = false;
  private putOrdersBack: () => void = () => undefined;

  /** Follows the phone's network. A browser's page stays as it is. */
  init(): void {
    if (this.isFollowing || !nativeBridge()) return;
    this.isFollowing = true;
    document.addEventListener('offline', () => this.goOffline());
    document.addEventListener('online', () => setTimeout(() => this.connectionStateCheck(), SETTLING_MS));
    setTimeout(() => this.connectionStateCheck(), FIRST_CHECK_MS);
  }

  isOnline(): boolean {
    return this.hasNetwork() && this.isEnabled();
  }

  connectionStateCheck(): void {
    const network = nativeBridge()?.network;
    if (!network) return;
    if (!network.isConnected()) this.goOffline();
    else if (!this.hasNetwork()) this.goOnline();
  }

  /**
   * Without the platform's answers there is nothing to use. The phone may know why none come.
   *
   * @param ask what nobody has answered. Once somebody does, the app begins anew
   */
  systemIsDown(ask?: () => Promise<unknown>): void {
    if (ask) {
      void untilAnswered(ask).then(
        () => this.isOnline() || this.resetApp(),
        // The platform fails, or refuses: the customer tries again when he wants.
        () => undefined,
      );
    }
    this.connectionStateCheck();
    if (!this.hasNetwork()) return;
    Logger.log('Apparently our system is down :O');
    this.disable('systemDown');
  }

  /** Whether an order was placed may be found out right before the page goes, and nobody would read it. */
  resetApp(): void {
    window.addEventListener('pagehide', this.putOrdersBack);
    reloadPage();
  }

  private goOffline(): void {
    if (!this.hasNetwork()) return;
    Logger.log('App is offline');
    this.hasNetwork.set(false);
    this.disable('offline');
  }

  private goOnline(): void {
    Logger.log('App is online');
    this.hasNetwork.set(true);
    this.isEnabled.set(true);
    this.menu.isEnabled.set(true);
    // What was being paid may have been found meanwhile, and a new start would take its confirmation away.
    if (rowOf(this.states, this.states.current().name).role !== 'confirmation') this.resetApp();
  }

  private disable(screen: 'offline' | 'systemDown'): void {
    this.isEnabled.set(false);
    this.putOrdersBack = holdOrders();
    this.menu.toggle(false);
    this.menu.isEnabled.set(false);
    this.states.go(screen, {}, { replace: true });
  }
}
