import type { RequestHandler } from 'express';
import type { Platform } from '../app';
import { perVisit } from '../per-visit';
import { refused, Refusal } from '../rest/envelope';
import type { Session } from '../sessions';

/** What can happen to a call, with the words by which people choose it. */
export const TROUBLES = {
  late: 'The answer comes late',
  lost: 'It is done, but the answer gets lost',
  closed: 'It is done, but the connection closes without a byte, and browsers ask again by themselves',
  cut: 'The line is cut before anything is done',
  refused: 'The platform refuses it',
  failed: 'The platform is down',
  ended: 'The session has ended by then',
} as const;

export type TroubleKind = keyof typeof TROUBLES;

export interface Trouble {
  /** Method and path with `*` for any text, or the path alone: `post transactions`, `merchants/*`. */
  readonly call: string;
  readonly kind: TroubleKind;
  /** How long the platform waits before all else. */
  readonly seconds: number;
  /** What a refusal says. */
  readonly words: string;
  /** How many calls it still hits. */
  readonly times: number;
}

/** What a visit asked for. Two for the same call hit one after the other. */
export const keptTroubles = perVisit((): Trouble[] => []);

const fits = (pattern: string, call: string): boolean => {
  const pieces = pattern.split('*').map((text) => text.replace(/[.+?^${}()|[\]\\]/g, '\\$&'));
  return new RegExp(`^${pattern.includes(' ') ? '' : '\\S+ '}${pieces.join('.*')}$`, 'i').test(call);
};

/** What happens to this call, written as `get merchants/4101`. It then counts as happened. */
export const takeTrouble = (session: Session, call: string): Trouble | undefined => {
  const troubles = keptTroubles(session);
  const index = troubles.findIndex((trouble) => fits(trouble.call, call));
  const found = troubles[index];
  if (found) troubles.splice(index, 1, ...(found.times > 1 ? [{ ...found, times: found.times - 1 }] : []));
  return found;
};

/** Lets people and journeys see what the client makes of a bad line and of a platform that says no. */
export const makeTrouble =
  (platform: Platform): RequestHandler =>
  async (request, response, next) => {
    const session = platform.sessions.of(request, response);
    const trouble = takeTrouble(session, `${request.method} ${request.path.slice(1)}`);
    const delay = (trouble?.seconds ?? 0) * 1000 || platform.settings.answerDelay;
    if (delay > 0) await new Promise((resolve) => setTimeout(resolve, delay));
    // A line that is cut before any answer makes browsers send the request again by themselves, and nobody notices.
    const cutLine = () => {
      response.flushHeaders();
      request.socket.destroySoon();
      return response;
    };
    if (trouble?.kind === 'cut') cutLine();
    else if (trouble?.kind === 'refused') response.json(refused(new Refusal(trouble.words)));
    else if (trouble?.kind === 'failed') response.status(502).send('<h1>Back soon</h1>');
    else {
      if (trouble?.kind === 'lost') response.send = cutLine;
      if (trouble?.kind === 'closed') response.send = () => (request.socket.destroy(), response);
      if (trouble?.kind === 'ended') session.signedIn = {};
      next();
    }
  };
