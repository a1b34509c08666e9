import { vi } from 'vitest';
import { type Answer, type SentRequest, recordRequests } from '../../core/testing';

/** Notes also what the page asks its own host for, whose paths begin with a slash. */
export function recordAll(answer: (request: SentRequest) => Answer | Promise<Answer>): SentRequest[] {
  const requests = recordRequests(answer);
  const fetched = vi.mocked(window.fetch);
  const record = fetched.getMockImplementation()!;
  fetched.mockImplementation((address, options) => record(new URL(String(address), window.location.href), options));
  return requests;
}
