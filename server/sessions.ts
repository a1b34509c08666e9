import { randomUUID } from 'node:crypto';
import type { Request, Response } from 'express';
import { MAIN_SITE, type Site } from './sites/configuration';

const COOKIE = 'qz_sample_session';
const MOST_SESSIONS = 2000;

/** Who is signed in. A browser may hold a consumer and a business user at the same time, as on the real platform. */
export interface SignedIn {
  consumer?: string;
  storeUser?: string;
  distributorUser?: string;
}

/** One browser's visit. What it can change hangs on it: see `perVisit`. */
export interface Session {
  /** Which of the sample sites this visit looks at. */
  site: Site;
  readonly id: string;
  readonly signedIn: SignedIn;
  /** The business for which a sales representative last worked in this browser, which alone remembers it. */
  actingAs?: string;
  /** The last number that something new got. */
  lastNumber: number;
}

const cookieValue = (request: Request): string | undefined =>
  request.headers.cookie
    ?.split(';')
    .map((pair) => pair.trim().split('='))
    .find(([name]) => name === COOKIE)?.[1];

export class Sessions {
  readonly #sessions = new Map<string, Session>();

  /** The session of the request's cookie, or a new one whose cookie goes out with the answer. */
  of(request: Request, response: Response): Session {
    const known = this.#sessions.get(cookieValue(request) ?? '');
    if (known) {
      // Moving it to the end keeps the busy ones when old sessions are dropped.
      this.#sessions.delete(known.id);
      this.#sessions.set(known.id, known);
      return known;
    }
    const session: Session = { id: randomUUID(), site: MAIN_SITE, signedIn: {}, lastNumber: 50_000 };
    this.#sessions.set(session.id, session);
    for (const id of this.#sessions.keys()) {
      if (this.#sessions.size <= MOST_SESSIONS) break;
      this.#sessions.delete(id);
    }
    response.cookie(COOKIE, session.id, { httpOnly: true, sameSite: 'lax', path: '/' });
    return session;
  }
}
