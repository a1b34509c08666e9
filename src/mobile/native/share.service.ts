import { Injectable } from '@angular/core';
import { nativeBridge } from '../../shared/native-bridge';

/** Passes a message on through the phone's own sheet. Phones without one are not asked to. */
@Injectable({ providedIn: 'root' })
export class ShareService {
  private message = '';

  isPluginAvaliable(): boolean {
    return nativeBridge()?.share !== undefined;
  }

  setCustomerMessage(text: string): void {
    this.message = text;
  }

  getCustomerMessage(): string {
    return this.message;
  }

  social(): void {
    nativeBridge()?.share?.(this.message);
  }
}
