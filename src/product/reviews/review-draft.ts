import { type Signal, computed, effect, inject, signal, untracked } from '@angular/core';
import { CustomerManager } from '../../core/customer/customer-manager';
import type { Identifier, Product } from '../../core/models/product';
import { sameId } from '../../core/models/same-id';
import { localStore } from '../../shared/storage';

/** Whatever begins like this is gone once somebody has signed out. */
const KEY = 'qz_written_review';
/** Who comes back later than this begins anew. */
const KEPT_MS = 3_600_000;
const NEW = { rating: 5, text: undefined };

interface Draft {
  readonly productId: Identifier | undefined;
  /** Nobody while he was not signed in. */
  readonly customerId?: Identifier;
  readonly at: number;
  readonly rating: number;
  readonly text?: string;
}

/**
 * The review that somebody writes. Who has to sign in first finds it again, and then it is his: nobody else gets to see
 * it.
 */
export function reviewDraft(product: Signal<Product>) {
  const customers = inject(CustomerManager);
  const kept = signal(localStore.getJson<Draft>(KEY));
  const customerId = computed(() => customers.getCustomer().id);

  const shown = computed(() => {
    const draft = kept();
    if (!draft || !sameId(draft.productId, product().id) || Date.now() - draft.at > KEPT_MS) return undefined;
    return draft.customerId == null || sameId(draft.customerId, customerId()) ? draft : undefined;
  });

  const change = (patch: Partial<Pick<Draft, 'rating' | 'text'>>): void => {
    const { rating, text } = shown() ?? NEW;
    const draft = { productId: product().id, customerId: customerId(), at: Date.now(), rating, text, ...patch };
    kept.set(draft);
    localStore.setJson(KEY, draft);
  };

  effect(() => {
    const isNobodys = shown() && shown()!.customerId == null;
    if (isNobodys && customerId() != null) untracked(() => change({}));
  });

  return {
    rating: computed(() => shown()?.rating ?? NEW.rating),
    text: computed(() => shown()?.text),
    change,
    /** It stays in the form, and is not there for the next visit. */
    forget: () => localStore.remove(KEY),
  };
}
