import { Injectable, inject } from '@angular/core';
import type { Observable } from 'rxjs';
import { tellAnswer, tryLineWith } from '../../shared/line';
import { callRemote } from '../../shared/remote-functions';
import { makeQzRequestFlags } from '../../shared/request-flags';
import { ConfigManagerService } from '../configuration/config-manager.service';
import { Outcome } from '../state/outcome';
import { RequestFailure, isEnvelope, statusText } from './request-outcome';
import { RestMethod, RestParameters, StandaloneApiClient } from './standalone-api-client';

/**
 * A path relative to the REST root. Given as a function it is built when the request is sent, so that an id that can't
 * stand in a path becomes the request's failure instead of an exception in the caller.
 */
export type RestPath = string | (() => string);

/** Who has a line gets so small an answer within this time, also a poor one. */
const TRY_MS = 10_000;

interface TransportFailure {
  readonly status?: number;
  readonly responseJSON?: { readonly description?: unknown };
}

/** Models become records, as they would in JSON; keys without a value stay, because the query names them. */
function withoutModels(value: unknown): unknown {
  if (typeof value !== 'object' || value === null || value instanceof Date) return value;
  if (Array.isArray(value)) return value.map(withoutModels);
  const record: unknown = 'toJSON' in value && typeof value.toJSON === 'function' ? value.toJSON() : value;
  return Object.fromEntries(Object.entries(record as object).map(([key, member]) => [key, withoutModels(member)]));
}

/**
 * The way of every request to the platform's server.
 *
 * The same elements run on the hosted storefront, which asks the server itself, in the phone app, where the page's older
 * client does it, and on merchants' sites, where a hidden frame carries the requests. A request is sent at once, whether
 * or not anybody subscribes, and all subscribers get its one outcome: the answer's data, or the reason of the failure.
 */
@Injectable({ providedIn: 'root' })
export class RequestRoad {
  private readonly standalone = inject(StandaloneApiClient);
  readonly config = inject(ConfigManagerService);

  /** Hears with which code the server has refused what the visitor wants. */
  onRefusal?: (code: number) => void;
  /** Hears of each order of a cart as it is sent, with the answer to come. */
  onOrder?: (answer: Promise<unknown>) => void;
  /** Fails when this window shows what belongs to somebody else by now, and waits while that is being asked. */
  beforeChange?: () => Promise<void> | undefined;

  constructor() {
    // Whether the server is up: the smallest question that it knows.
    tryLineWith(async () => this.getJSON('check.json', {}, false, TRY_MS));
  }

  get portfolioMode(): boolean {
    return this.config.portfolioMode;
  }

  /** On whose behalf the session acts, as the server reads it; empty when it acts for itself. */
  get actingAsEntityString(): string {
    const entity = this.config.actingAsEntity;
    return entity ? `${entity.id}_${entity.entity_type}` : '';
  }

  /** The kind of business user; nothing for consumers. */
  get actorScope(): string | undefined {
    return this.portfolioMode ? this.config.currentEntityUserType.raw : undefined;
  }

  /** Where the visitor signs in from. The sign-in page counts as the profile that it leads to. */
  get campaign(): { campaign: string; origin_url: string } {
    const { cleanPathname, url } = this.standalone.urlData;
    return { campaign: cleanPathname === 'login' ? 'profile' : cleanPathname, origin_url: url };
  }

  /** @param patience milliseconds after which the caller expects no answer any more, in place of what is usual */
  getJSON<T = unknown>(
    path: RestPath,
    parameters: RestParameters = {},
    rawErrors = false,
    patience?: number,
  ): Outcome<T> {
    return this._doJSON('GET', path, parameters, rawErrors, false, patience);
  }

  /** @param patience the same: the server may still do what was asked */
  postJSON<T = unknown>(
    path: RestPath,
    parameters: RestParameters = {},
    rawErrors = false,
    patience?: number,
  ): Outcome<T> {
    return this._doJSON('POST', path, parameters, rawErrors, false, patience);
  }

  putJSON<T = unknown>(path: RestPath, parameters: RestParameters = {}, rawErrors = false): Outcome<T> {
    return this._doJSON('PUT', path, parameters, rawErrors);
  }

  patchJSON<T = unknown>(path: RestPath, parameters: RestParameters = {}, rawErrors = false): Outcome<T> {
    return this._doJSON('PATCH', path, parameters, rawErrors);
  }

  /** Mind the order: the flag comes second. */
  deleteJSON<T = unknown>(path: RestPath, rawErrors = false, parameters: RestParameters = {}): Outcome<T> {
    return this._doJSON('DELETE', path, parameters, rawErrors);
  }

  _doJSON<T = unknown>(
    method: RestMethod,
    path: RestPath,
    parameters: RestParameters = {},
    rawErrors = false,
    forceStandalone = false,
    patience?: number,
  ): Outcome<T> {
    // Pages also read by themselves: that is no reason to disturb anybody.
    const isWanted = method !== 'GET' || Boolean(navigator.userActivation?.isActive);
    return this.wrap<T>(this.send(method, path, parameters, forceStandalone, patience), rawErrors, isWanted);
  }

  /** Turns an answer into its data, or into the reason of the refusal; with `rawErrors` into the whole refusal. */
  wrap<T = unknown>(answer: Promise<unknown>, rawErrors = false, isWanted = false): Outcome<T> {
    return new Outcome(
      answer.then(
        (envelope) => {
          tellAnswer();
          // Only successful answers come this way, so a body without a result can't be blamed on another status.
          if (!isEnvelope(envelope)) throw statusText(200);
          if (envelope.result === 0) return envelope.data as T;
          if (isWanted) this.onRefusal?.(envelope.result);
          throw rawErrors ? envelope : envelope.description;
        },
        (failure: TransportFailure | undefined) => {
          if (failure?.status) tellAnswer();
          const description = failure?.responseJSON?.description;
          if (typeof description === 'string' && description) throw description;
          throw failure?.status ? statusText(failure.status) : failure;
        },
      ),
    );
  }

  isAdBlockRunning(): Observable<boolean> {
    return this.standalone.isAdBlockRunning();
  }

  withActingAsEntity(parameters: RestParameters): RestParameters {
    const entity = this.actingAsEntityString;
    return entity ? { actor_scope: this.actorScope, acting_as_entity: entity, ...parameters } : parameters;
  }

  withQzRequestFlags(path: string, parameters: RestParameters): RestParameters {
    const flags = makeQzRequestFlags(path);
    return flags ? { ...parameters, ...flags } : parameters;
  }

  private async send(
    method: RestMethod,
    pathOrBuilder: RestPath,
    parameters: RestParameters,
    forceStandalone: boolean,
    patience?: number,
  ): Promise<unknown> {
    const path = typeof pathOrBuilder === 'string' ? pathOrBuilder : pathOrBuilder();
    const check = method === 'GET' ? undefined : this.beforeChange?.();
    // Requests of a page that is being left have no time to wait.
    if (check) await check;
    const data = withoutModels(this.withQzRequestFlags(path, this.withActingAsEntity(parameters))) as RestParameters;

    const { UseStandaloneRequests: isStandalone, apiHost } = window.ostrelWidgetLoaderConfig ?? {};
    // Merchants' pages know no server: what they ask for leaves from another window.
    if (isStandalone === true || (forceStandalone && apiHost !== undefined)) {
      return this.standalone._doJSON(method, path, data, patience);
    }
    // An element with that id would stand on the window too.
    const older = window.VornNet;
    if (typeof older?._doJSON === 'function')
      return patience ? older._doJSON(method, path, data, undefined, patience) : older._doJSON(method, path, data);
    const answer = await callRemote('SDK_doJSON', { method, url: path, data, patience });
    // A page without the frame that carries requests answers nothing.
    if (answer === undefined) throw new RequestFailure(0);
    return answer;
  }
}
