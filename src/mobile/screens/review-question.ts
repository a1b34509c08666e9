import { Injectable, inject } from '@angular/core';
import { MessageService } from '../../kit/messages/message.service';
import { PhoneServices } from '../native/phone-services';

const DELAY_MS = 7000;

/** Asks whoever has just ordered whether he likes the app, wherever in it he is by then. */
@Injectable({ providedIn: 'root' })
export class ReviewQuestion {
  private readonly messages = inject(MessageService);
  private readonly phone = inject(PhoneServices);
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
    const isWanted = await this.messages.pushNotificationPermission(
      'Your app review helps spread the word. Would you like to leave a review?',
      'Enjoying our app?',
    );
    if (isWanted) this.phone.rateUs();
  }
}
