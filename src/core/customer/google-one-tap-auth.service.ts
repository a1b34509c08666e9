import { Injectable, inject } from '@angular/core';
import { ConfigManagerService } from '../configuration/config-manager.service';
import { ToastService } from '../toasts/toast.service';
import type { CustomerManager } from './customer-manager';
import type { OneTapMessage } from './google-one-tap-prompt';

/**
 * The place where Google's one-tap prompt would start. It is not offered: nothing injects its frame or listens to it
 * as long as `init` is empty, so its code waits outside of the first chunk.
 */
@Injectable({ providedIn: 'root' })
export class GoogleOneTapAuthService {
  private readonly config = inject(ConfigManagerService);
  private readonly toasts = inject(ToastService);

  /** Called whenever a load finds nobody signed in. */
  // eslint-disable-next-line @typescript-eslint/no-empty-function
  init(_customers: CustomerManager): void {}

  async injectIframe(): Promise<void> {
    (await import('./google-one-tap-prompt')).injectPrompt(this.config);
  }

  async handleMessage(event: MessageEvent<OneTapMessage | undefined>, customers: CustomerManager): Promise<void> {
    await (await import('./google-one-tap-prompt')).answerPrompt(event, customers, this.config, this.toasts);
  }
}
