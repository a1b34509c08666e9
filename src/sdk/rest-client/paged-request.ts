import type { PendingAnswer } from '../../shared/request';
import type { Envelope } from '../../shared/result-codes';
import type { JsonRequest } from './core';

type Parameters = Record<string, unknown>;

/**
 * A request for one page of a list. Skip, limit and order may be set in any order; `on` sends the request, again and
 * again if need be. It works on the parameters that it was given, so their owner sees them.
 */
export class PagedRequest<T = unknown> {
  constructor(
    private readonly client: { getJSON: JsonRequest },
    readonly path: string,
    readonly params: Parameters,
  ) {}

  skip(count: number): this {
    this.params['skip'] = count;
    return this;
  }

  limit(count: number): this {
    this.params['limit'] = count;
    return this;
  }

  /** A field name, a blank, and "ASC" or "DESC". */
  order(order: string): this {
    this.params['order'] = order;
    return this;
  }

  on(): PendingAnswer<Envelope<T>> {
    return this.client.getJSON<T>(this.path, this.params);
  }
}

export type PagedRequestMaker = (path: string) => <T = unknown>(params?: object | null) => PagedRequest<T>;

export const pagedRequests =
  (client: { getJSON: JsonRequest }): PagedRequestMaker =>
  (path) =>
  <T>(params?: object | null) =>
    new PagedRequest<T>(client, path, (params ?? {}) as Parameters);
