import type { RequestHandler } from 'express';
import type { Platform } from '../app';
import { refused, Refusal } from './envelope';
import { numberOf, requestData, textOf } from './request-data';

/**
 * Lets a test ask for a late or a failing answer, by a header or a key of the data:
 * - `x-sample-delay`: milliseconds to wait;
 * - `x-sample-fail`: an HTTP status, `drop` for a cut line, `nonsense` for an answer that is no envelope, and any other
 *   text for a refusal with that text.
 */
export const sampleFaults =
  (platform: Platform): RequestHandler =>
  async (request, response, next) => {
    const data = requestData(request);
    const delay = numberOf(request.get('x-sample-delay') ?? data['x-sample-delay'], platform.settings.answerDelay);
    const failure = request.get('x-sample-fail') ?? textOf(data['x-sample-fail']);
    if (delay > 0) await new Promise((resolve) => setTimeout(resolve, delay));
    if (failure === '') next();
    else if (failure === 'drop') request.socket.destroy();
    else if (failure === 'nonsense') response.send('<h1>Back soon</h1>');
    else if (/^[45]\d\d$/.test(failure)) response.status(Number(failure)).send('');
    else response.json(refused(new Refusal(failure)));
  };
