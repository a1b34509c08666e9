/*
 * Wraps the callback-style dialogs of the native bridge in promises. Where the bridge or its
 * dialogs are absent, the promise settles at once, an alert as done and a question as no, so an
 * awaiting caller is not left hanging.
 */
import { Injectable } from '@angular/core';
import { nativeBridge } from '../../shared/native-bridge';

/** Alerts and questions as the phone's own dialogs. */
@Injectable({ providedIn: 'root' })
export class CordavaMessageService {
  Show(message: string): Promise<void> {
    return this.Info(message, '');
  }

  Alert(message: string): Promise<void> {
    return this.Show(message);
  }

  Info(message: string, title = ''): Promise<void> {
    return new Promise((resolve) => {
      const { dialogs } = nativeBridge() ?? {};
      if (dialogs) dialogs.alert(message, resolve, title, 'OK');
      else resolve();
    });
  }

  /** Closing the question without a button means no. */
  Confirm(message: string, title = ''): Promise<boolean> {
    return new Promise((resolve) => {
      const { dialogs } = nativeBridge() ?? {};
      // Buttons count from 1, so 2 is 'Yes'; any other number resolves to false.
      if (dialogs) dialogs.confirm(message, (button) => resolve(button === 2), title, ['No', 'Yes']);
      else resolve(false);
    });
  }
}
