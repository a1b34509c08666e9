import type { ActingAsEntity } from './global-config';
import { localStore } from './storage';

/** Where the browser keeps as whom a business user acts; cookies of the same names tell the server. */
export const ACTING_AS = 'qz_actingAsEntity';
export const USER_TYPE = 'qz_currentEntityUserType';
/** The store that the shopper buys from. Only the cookie says that he has picked it himself. */
export const PICKED_STORE = 'qz_currentMerchantId';

/** The entity that a business user acts for. Text that can't be read is reported under the speaker's name. */
export function storedActingAsEntity(speaker: string): ActingAsEntity | undefined {
  const text = localStore.get(ACTING_AS);
  if (!text) return undefined;
  try {
    return (JSON.parse(text) as ActingAsEntity | null) ?? undefined;
  } catch {
    console.error(`[${speaker}] failed to parse actingAsEntity from localStorage`);
    return undefined;
  }
}

export function storedUserType(): string | undefined {
  return localStore.get(USER_TYPE) ?? undefined;
}

/** The name of a kind of business user as requests carry it. */
export const scopeOf = (userType: string) => (userType === 'merchant_app_user' ? 'user' : userType);

export const storedActorScope = () => scopeOf(storedUserType() ?? '');
