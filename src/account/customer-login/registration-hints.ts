import { Injectable, inject } from '@angular/core';
import { StorageService } from '../../kit/storage/storage.service';

/** How somebody came to the registration: by an address or a number without an account, or because he wanted to. */
export type RegistrationReferrer = 'email_login' | 'phone_login' | 'signup';

export interface Hints {
  readonly referrer: string;
  readonly email: string;
  readonly phoneNumber: string;
}

/** Older releases of the app have written these, too. */
const KEYS = {
  referrer: 'registration_refferer',
  email: 'last_logged_in_email',
  phoneNumber: 'user_phone_number',
} as const;

/** What the login leaves for the registration, so that nobody types his address or number twice. */
@Injectable({ providedIn: 'root' })
export class RegistrationHints {
  private readonly storage = inject(StorageService);

  async leave(referrer: RegistrationReferrer, entry: Partial<Pick<Hints, 'email' | 'phoneNumber'>> = {}) {
    const hints = Object.entries({ ...entry, referrer }) as [keyof Hints, string][];
    await Promise.allSettled(hints.map(([name, text]) => text && this.storage.store(KEYS[name], text)));
  }

  async read(): Promise<Hints> {
    const [referrer, email, phoneNumber] = await Promise.all([
      this.stored('referrer'),
      this.stored('email'),
      this.stored('phoneNumber'),
    ]);
    return { referrer: referrer || 'signup', email, phoneNumber };
  }

  /** The hints stay after a registration, and end with the session: the next customer is somebody else. */
  async forget(): Promise<void> {
    await Promise.allSettled(Object.values(KEYS).map((key) => this.storage.remove(key)));
  }

  private async stored(name: keyof Hints): Promise<string> {
    const text = await this.storage.fetch(KEYS[name]).catch(() => null);
    return text === null || text === 'null' ? '' : text;
  }
}
