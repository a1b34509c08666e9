import type { RequestHandler } from 'express';
import { passesCardCheck } from '../outside/processors/card-check';
import { refused, Refusal, ResultCode } from '../rest/envelope';

/** Card numbers begin so; moments in milliseconds and phone numbers don't. */
const LONG_NUMBER = /(?<![\w-])[3-6](?:[ -]?\d){12,18}(?!\w)/g;
/** Every request carries some, and one in thousands reads like a card number. */
const GUID = /\b[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}\b/gi;
const ENCODED = /[\w+/]{24,}={0,2}/g;

const holdsCardNumber = (text: string): boolean => {
  if ((text.replace(GUID, 'guid').match(LONG_NUMBER) ?? []).some((found) => passesCardCheck(found.replace(/\D/g, ''))))
    return true;
  const records = (text.match(ENCODED) ?? []).map((found) => Buffer.from(found, 'base64').toString('latin1'));
  return records.some((record) => record.startsWith('{') && holdsCardNumber(record));
};

const decoded = (text: string): string => {
  try {
    return decodeURIComponent(text.replaceAll('+', ' '));
  } catch {
    return text;
  }
};

/** Whole files are no text to search. */
const isFile = (value: unknown): boolean => typeof value === 'string' && /^([^=]{1,99}=)?data:/.test(value);

/** A real platform must never see the number of a card. This one turns down whatever holds one, so that it shows. */
export const refuseCardNumbers: RequestHandler = (request, response, next) => {
  const body = typeof request.body === 'string' ? request.body.split('&').map(decoded) : request.body;
  const checked = JSON.stringify(body ?? '', (key, value: unknown) =>
    key === 'bankAccountNumber' || isFile(value) ? undefined : value,
  );
  if (!holdsCardNumber(`${checked} ${decoded(request.url)}`)) return next();
  console.error(`${request.method} ${request.path} held a card number.`);
  response.json(refused(new Refusal('A card number must never be sent here.', ResultCode.invalidParameter)));
};
