import type { Request } from 'express';
import { parse } from 'qs';

/** What a request carries: query, form body or JSON body, merged. Form values are always text. */
export type RequestData = Record<string, unknown>;

/**
 * Reads bracket keys (`ids[]=1`, `address[city]=X`). Whole carts and long lists arrive this way: with the parser's own
 * limits a list of more than 20 turns into a record and nesting stops at five.
 */
export const readBracketKeys = (text: string): RequestData =>
  parse(text, { arrayLimit: 10_000, depth: 20, parameterLimit: 100_000 }) as RequestData;

const isRecord = (value: unknown): value is RequestData =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Everything that the request sent; the body wins over the query. */
export const requestData = (request: Request): RequestData => {
  const body: unknown = typeof request.body === 'string' ? readBracketKeys(request.body) : request.body;
  return { ...(request.query as RequestData), ...(isRecord(body) ? body : {}) };
};

/** The value as text; nothing for an absent, null or composed value. */
export const textOf = (value: unknown): string =>
  typeof value === 'string' ? value : typeof value === 'number' || typeof value === 'boolean' ? String(value) : '';

/** The value as a number; the fallback when it holds none. */
export const numberOf = (value: unknown, fallback = 0): number => {
  const text = textOf(value).trim();
  const number = Number(text);
  return text === '' || !Number.isFinite(number) ? fallback : number;
};

/** The value as a flag: true, "true" and "1" count. */
export const flagOf = (value: unknown): boolean => ['true', '1'].includes(textOf(value));

/** The value as a record; an empty one when it is none. */
export const recordOf = (value: unknown): RequestData => (isRecord(value) ? value : {});

/** The value as a list. Lists also arrive as records with the keys "0", "1" and so on, and a single value as itself. */
export const listOf = (value: unknown): unknown[] => {
  if (Array.isArray(value)) return value;
  if (isRecord(value)) return Object.keys(value).every((key) => /^\d+$/.test(key)) ? Object.values(value) : [value];
  return value === undefined || value === null || value === '' ? [] : [value];
};

/** The value as a list of texts, without empty ones. */
export const textsOf = (value: unknown): string[] =>
  listOf(value)
    .map(textOf)
    .filter((text) => text !== '');

/** The part of a list that `skip` and `limit` ask for. */
export const pageOf = <Item>(items: readonly Item[], data: RequestData, defaultLimit = 20): Item[] => {
  const skip = Math.max(0, Math.floor(numberOf(data['skip'])));
  const limit = Math.min(1000, Math.max(0, Math.floor(numberOf(data['limit'], defaultLimit))));
  return items.slice(skip, skip + limit);
};
