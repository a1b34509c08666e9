import type { Envelope, PendingAnswer, RequestDescription } from '../core';
import { createRestClient, type VornNetClient } from '../vorn-net';

export interface SentRequest {
  /** Method and address, the platform's own without its root. */
  readonly call: string;
  readonly data: Record<string, unknown>;
  readonly description: RequestDescription;
}

export interface RecordingClient {
  readonly client: VornNetClient;
  readonly requests: SentRequest[];
}

export const accepted = (data?: unknown): Envelope => ({ result: 0, data, description: '' });
export const refused = (description: string, result = 4): Envelope => ({ result, data: null, description });

/** The keys by which a request says who asks. */
export const IDENTITY_KEYS = ['api_key', 'sdk_guid', 'qz_request_guid', 'client_origin'];

export function withoutIdentity(data: object): Record<string, unknown> {
  return Object.fromEntries(Object.entries(data).filter(([key]) => !IDENTITY_KEYS.includes(key)));
}

/** A client whose transport keeps every request and answers as the test says. */
export function recordingClient(
  answer: (request: SentRequest) => unknown = () => accepted(),
  published?: object,
): RecordingClient {
  const client = createRestClient(published);
  const requests: SentRequest[] = [];
  const root = `${client.getAPIPath(client.getAPIHost())}/`;
  client._performAjaxCall = <T>(description: RequestDescription) => {
    const call = `${description.type} ${description.url.replace(root, '')}`;
    const request = { call, data: { ...description.data }, description };
    requests.push(request);
    return Promise.resolve().then(() => answer(request)) as PendingAnswer<T>;
  };
  return { client, requests };
}
