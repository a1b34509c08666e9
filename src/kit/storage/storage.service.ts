import { Injectable } from '@angular/core';
import { Logger } from '../../shared/logger';
import { registerRemote } from '../../shared/remote-functions';
import { localStore } from '../../shared/storage';
import type { Sender } from '../../shared/window';

interface StorageAction {
  readonly action_name: string;
  readonly action_params: { readonly key: string; readonly value?: unknown };
}

/** How the frames of a merchant's page reach what that page keeps. It may decline and then gives nothing. */
interface PageStorage {
  store(key: string, value: unknown): PromiseLike<unknown> | undefined;
  fetch(key: string): PromiseLike<unknown> | undefined;
  remove(key: string): PromiseLike<unknown> | undefined;
}

const ownStorage: PageStorage = {
  store: async (key, value) => localStore.set(key, String(value)),
  fetch: async (key) => localStore.get(key),
  remove: async (key) => localStore.remove(key),
};

/**
 * Small texts that the screens of the phone app and of frames remember, such as the e-mail address of the last login.
 *
 * A frame on a merchant's page leaves them with that page, so that all its frames know them. The app keeps them itself.
 */
@Injectable({ providedIn: 'root' })
export class StorageService {
  private isApp = false;

  /** The native app and the app's page in a browser keep the same way. */
  initMobile(): void {
    this.initWebMobile();
  }

  /** From now on this window keeps the texts, also for whoever asks for them in the same window. */
  initWebMobile(): void {
    if (this.isApp) return;
    this.isApp = true;
    const serve = (action: StorageAction, { source }: Sender) =>
      source === window
        ? this.serve(action)
        : Promise.reject({ description: 'Only the app itself may see what it has stored' });
    registerRemote('Storage_dispatchAction', serve, true);
  }

  async store(key: string, value: unknown): Promise<void> {
    await this.storage.store(key, value);
  }

  /** The stored text, or null. */
  async fetch(key: string): Promise<string | null> {
    return ((await this.storage.fetch(key)) ?? null) as string | null;
  }

  async remove(key: string): Promise<void> {
    await this.storage.remove(key);
  }

  /** A page without the widget layer has nobody else to ask. */
  private get storage(): PageStorage {
    const shared = this.isApp ? undefined : window.ostrelWidget?.utils?.['storageProvider'];
    return (shared as PageStorage | undefined) ?? ownStorage;
  }

  private serve({ action_name, action_params }: StorageAction): Promise<unknown> | undefined {
    const { key, value } = action_params;
    if (action_name === 'store') return this.store(key, value);
    if (action_name === 'fetch') return this.fetch(key);
    if (action_name === 'remove') return this.remove(key);
    Logger.error('Received an unknown storage action: ', action_name);
    return undefined;
  }
}
