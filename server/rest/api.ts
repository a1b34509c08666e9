import { Router, type Request, type Response } from 'express';
import { jsonWithAddresses, ownAddress } from '../assets';
import { accepted, refuse, Refusal, refused, ResultCode, type Envelope } from './envelope';
import type { Platform } from '../app';
import { requestData, textOf, type RequestData } from './request-data';
import { ReachablePaths } from '../reachable-paths';
import { answerOnce } from './repeated-requests';
import type { Session } from '../sessions';
import { checkActingAs } from '../accounts/who';

export type EntityType = 'merchant' | 'distributor' | 'supplier';

/** A business that a path names: `merchants/12/…` is the merchant 12. */
export interface EntityReference {
  readonly id: string;
  readonly type: EntityType;
}

/** What a call gets to work with. */
export interface ApiCall {
  /** Query and body, merged. Read it with `textOf`, `numberOf`, `listOf` and the like: form values are text. */
  readonly data: RequestData;
  /** Named pieces of the path, decoded. */
  readonly params: Readonly<Record<string, string>>;
  /** The business of a path that begins with `:entity/`. */
  readonly entity: EntityReference;
  readonly session: Session;
  readonly platform: Platform;
  readonly request: Request;
}

/** Gives the `data` of the envelope, or throws a `Refusal`. */
export type Answer<A = unknown> = (call: ApiCall) => A | Promise<A>;

type Method = 'get' | 'post' | 'put' | 'patch' | 'delete';

const ENTITY_TYPES: readonly EntityType[] = ['merchant', 'distributor', 'supplier'];

/** Statistics also come from pages that have no key yet. */
const checkKey = ({ data, request }: ApiCall): void => {
  if (!textOf(data['api_key']) && request.path !== '/widget_stat') {
    refuse('The request has no api_key.', ResultCode.authorizationError);
  }
};

const envelopeOf = async (answer: Answer, call: ApiCall): Promise<Envelope> => {
  try {
    checkKey(call);
    checkActingAs(call);
    return accepted(call.platform.retouch(await answer(call), call.request.path));
  } catch (failure) {
    if (!(failure instanceof Refusal)) throw failure;
    return refused(failure);
  }
};

/**
 * The REST calls under `/api/v1/`. Paths are written without ".json", which callers may leave off or add. A path that
 * begins with `:entity/` answers for merchants, distributors and suppliers. Write fixed words before `:id`: the first
 * path that fits answers, and the platform doesn't start with one that never would.
 *
 * Each call states the type of its answer, which is the one that the client reads. Whatever only the older client reads
 * is `unknown`.
 */
export class ApiRoutes {
  readonly router = Router({ caseSensitive: true });
  readonly #paths = new ReachablePaths();

  constructor(private readonly platform: Platform) {}

  get<A = never>(path: string, answer: Answer<NoInfer<A>>): void {
    this.#add('get', path, answer);
  }
  post<A = never>(path: string, answer: Answer<NoInfer<A>>): void {
    this.#add('post', path, answer);
  }
  put<A = never>(path: string, answer: Answer<NoInfer<A>>): void {
    this.#add('put', path, answer);
  }
  patch<A = never>(path: string, answer: Answer<NoInfer<A>>): void {
    this.#add('patch', path, answer);
  }
  delete<A = never>(path: string, answer: Answer<NoInfer<A>>): void {
    this.#add('delete', path, answer);
  }

  #add(method: Method, path: string, answer: Answer): void {
    if (!path.startsWith(':entity/')) {
      this.#route(method, `/${path}`, (request, response) => this.#answer(answer, request, response));
      return;
    }
    for (const type of ENTITY_TYPES) {
      this.#route(method, path.replace(':entity', `/${type}s/:entityId`), (request, response) =>
        this.#answer(answer, request, response, type),
      );
    }
  }

  #route(method: Method, path: string, handler: (request: Request, response: Response) => Promise<void>): void {
    this.#paths.add(`${method} ${path}`);
    this.router[method](path, handler);
  }

  async #answer(answer: Answer, request: Request, response: Response, type: EntityType = 'merchant'): Promise<void> {
    const params = request.params as Record<string, string>;
    const call: ApiCall = {
      data: requestData(request),
      params,
      entity: { id: params['entityId'] ?? '', type },
      session: this.platform.sessions.of(request, response),
      platform: this.platform,
      request,
    };
    const text = await answerOnce(call, async () => {
      const envelope = await envelopeOf(answer, call);
      return jsonWithAddresses(envelope, ownAddress(request));
    });
    response.type('json').send(text);
  }
}
