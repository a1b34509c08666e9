import { Injectable, inject } from '@angular/core';
import { NotificationPopup } from '../native/notification-popup';
import { PhoneServices } from '../native/phone-services';

const DELAY_MS = 7000;

/** Asks whoever has just ordered whether he likes the app, wherever in it he is by then. */
@Injectable({ providedIn: 'root' })
export class ReviewQuestion {
  private readonly phone = inject(PhoneServices);
  private readonly popup = inject(NotificationPopup);
  /** One thing at a time: what shows above the screen is read first. */
  private shown: Promise<unknown> = Promise.resolve();

  askSoon(): void {
    if (this.phone.hasRateUs()) setTimeout(() => void this.ask(), DELAY_MS);
  }

  askAfter(shown: Promise<unknown>): void {
    this.shown = shown;
  }

  private async ask(): Promise<void> {
    await this.shown;
    const isWanted = await this.popup.ask({
      title: 'Enjoying our app?',
      body: 'Your app review helps spread the word. Would you like to leave a review?',
    });
    if (isWanted) this.phone.rateUs();
  }
}
