import { randomUUID } from 'node:crypto';
import type { Request, Response } from 'express';
import { MAIN_SITE, type Site } from './sites/configuration';

const COOKIE = 'qz_sample_session';
/**
 * The same for frames on merchants' sites of other domains. There browsers keep a cookie only if it says that it is meant
 * for that, and most keep it for each such site apart.
 */
const COOKIE_IN_FRAMES = 'qz_sample_session_framed';
const MOST_SESSIONS = 2000;

/** The signed-in users. A browser may hold a consumer and a business user at the same time, as on the real platform. */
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
  signedIn: SignedIn;
  /** The business for which a sales representative last worked in this browser, which alone remembers it. */
  actingAs?: string;
  /** The last number that something new got. */
  lastNumber: number;
}

/** What the browser has kept of its visit; nothing when it has no cookie. */
export const cookieValue = (request: Request): string | undefined => {
  const pairs = request.headers.cookie?.split(';').map((pair) => pair.trim().split('=')) ?? [];
  const kept = new Map(pairs.map(([name = '', value]) => [name, value]));
  return kept.get(COOKIE) ?? kept.get(COOKIE_IN_FRAMES);
};

/** The name that a page gives itself in each of its requests. */
const pageName = ({ query, body }: Request): string => {
  const named =
    query['sdk_guid'] ?? (typeof body === 'string' ? new URLSearchParams(body) : undefined)?.get('sdk_guid');
  return typeof named === 'string' ? named : '';
};

export class Sessions {
  readonly #sessions = new Map<string, Session>();
  /** The visits that began without a cookie, by the name of their page. */
  readonly #pages = new Map<string, string>();

  /**
   * The session of the request's cookie, or a new one whose cookie goes out with the answer. A page asks for several
   * things before it has a cookie, and never gets one where it comes from a phone's own files: all of it is one visit.
   */
  of(request: Request, response: Response): Session {
    const page = pageName(request);
    const known = this.#sessions.get(cookieValue(request) ?? this.#pages.get(page) ?? '');
    if (known) {
      // Moving it to the end keeps the busy ones when old sessions are dropped.
      this.#sessions.delete(known.id);
      this.#sessions.set(known.id, known);
      return known;
    }
    const session: Session = { id: randomUUID(), site: MAIN_SITE, signedIn: {}, lastNumber: 50_000 };
    this.#sessions.set(session.id, session);
    if (page) this.#pages.set(page, session.id);
    for (const id of this.#sessions.keys()) {
      if (this.#sessions.size <= MOST_SESSIONS) break;
      this.#sessions.delete(id);
    }
    for (const name of this.#pages.keys()) {
      if (this.#pages.size <= MOST_SESSIONS) break;
      this.#pages.delete(name);
    }
    const common = { httpOnly: true, path: '/' };
    response.cookie(COOKIE, session.id, { ...common, sameSite: 'lax' });
    response.cookie(COOKIE_IN_FRAMES, session.id, { ...common, sameSite: 'none', secure: true, partitioned: true });
    return session;
  }
}
