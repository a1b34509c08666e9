import { perVisit } from '../per-visit';
import { textOf } from './request-data';
import type { ApiCall } from './api';

/** Browsers repeat within moments, and people within minutes. */
const MOST_KEPT = 50;

const keptAnswers = perVisit(() => new Map<string, Promise<string>>());

/**
 * Does what changes something once, however often its request arrives. Browsers send it again by themselves when the
 * connection closes without a byte. The repeated one is the same to the letter, with the same `qz_request_guid`, and gets
 * the first one's answer, also while that is still being worked on.
 */
export const answerOnce = (call: ApiCall, answer: () => Promise<string>): Promise<string> => {
  const name = textOf(call.data['qz_request_guid']);
  if (!name || call.request.method === 'GET') return answer();
  const kept = keptAnswers(call.session);
  const key = `${name} ${call.request.method} ${call.request.path}`;
  const first = kept.get(key) ?? answer();
  kept.set(key, first);
  // What broke down was not done.
  first.catch(() => kept.delete(key));
  for (const oldest of kept.keys()) {
    if (kept.size <= MOST_KEPT) break;
    kept.delete(oldest);
  }
  return first;
};
