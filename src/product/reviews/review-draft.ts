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
    const isHis = String(draft?.customerId ?? '') === String(customerId() ?? '');
    if (!draft || !isHis || !sameId(draft.productId, product().id)) return undefined;
    return Date.now() - draft.at < KEPT_MS ? draft : undefined;
  });

  const keep = (draft: Draft | undefined): void => {
    kept.set(draft);
    if (draft) localStore.setJson(KEY, draft);
  };
  const change = (patch: Partial<Pick<Draft, 'rating' | 'text'>>): void => {
    const { rating, text } = shown() ?? NEW;
    keep({ productId: product().id, customerId: customerId(), at: Date.now(), rating, text, ...patch });
  };

  effect(() => {
    const draft = kept();
    const id = customerId();
    if (!draft || draft.customerId != null || id == null) return;
    // A page that Back brings up has slept: others may have signed in and out meanwhile.
    const now = localStore.getJson<Draft>(KEY);
    const isHis = now && (now.customerId == null || sameId(now.customerId, id));
    untracked(() => keep(isHis ? { ...now, customerId: id } : undefined));
  });

  return {
    rating: computed(() => shown()?.rating ?? NEW.rating),
    text: computed(() => shown()?.text),
    change,
    /** It stays in the form, and is not there for the next visit. */
    forget: () => localStore.remove(KEY),
  };
}
