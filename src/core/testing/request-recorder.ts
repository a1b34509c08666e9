import { vi } from 'vitest';

export interface SentRequest {
  readonly method: string;
  /** Relative to the REST root, without the query. */
  readonly path: string;
  readonly query: [key: string, value: string][];
  readonly body: Record<string, unknown> | undefined;
  readonly credentials: RequestCredentials | undefined;
}

export type Answer = Response | { readonly result: number; readonly data?: unknown; readonly description?: string };

export const success = (data: unknown = null): Answer => ({ result: 0, data });
export const refusal = (description: string, result = 5, data?: unknown): Answer => ({ result, description, data });

const SERVER = 'https://api.sample-store.test';

/**
 * For tests: takes the server's place until the test ends, and notes what the page sends. A handler that throws stands
 * for a request without an answer.
 */
export function recordRequests(answer: (request: SentRequest) => Answer | Promise<Answer> = () => success()) {
  const requests: SentRequest[] = [];
  window.ostrelWidgetLoaderConfig = { UseStandaloneRequests: true, apiHost: SERVER, apiKey: 'sample-key' };
  vi.spyOn(window, 'fetch').mockImplementation(async (address, options) => {
    const url = new URL(String(address));
    const request: SentRequest = {
      method: options?.method ?? 'GET',
      path: url.pathname.replace('/api/v1/', ''),
      query: [...url.searchParams],
      body: options?.body ? (JSON.parse(options.body as string) as Record<string, unknown>) : undefined,
      credentials: options?.credentials,
    };
    requests.push(request);
    const outcome = await answer(request);
    return outcome instanceof Response ? outcome : new Response(JSON.stringify(outcome));
  });
  return requests;
}
