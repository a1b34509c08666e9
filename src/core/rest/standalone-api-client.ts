/*
 * Sends one request straight to the server at the loader configuration's `apiHost` and gives back
 * the parsed answer. `_doJSON` adds what identifies the page and the request, then puts everything
 * in the query or in a JSON body, and the private `send` does the exchange. Whatever goes wrong
 * there is thrown as a `RequestFailure` with the HTTP status, or with 0 when the exchange itself
 * failed. An envelope that carries a refusal passes as an ordinary answer, since
 * `RequestRoad.wrap` tells those apart.
 */
import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { encodeBrackets } from '../../shared/bracket-encoding';
import { generateGuid, pageGuid } from '../../shared/guid';
import { exchange, parsed } from '../../shared/request';
import { settings } from '../../shared/settings';
import { Outcome } from '../state/outcome';
import { RequestFailure } from './request-outcome';

export type RestMethod = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';
export type RestParameters = Readonly<Record<string, unknown>>;

/** Talks to the platform's server directly from this page, with the visitor's cookies. */
@Injectable({ providedIn: 'root' })
export class StandaloneApiClient {
  /** Where the visitor is, as sign-ins and statistics report it. */
  get urlData(): { cleanPathname: string; url: string } {
    return { cleanPathname: location.pathname.slice(1), url: location.href };
  }

  async _doJSON(
    method: RestMethod,
    path: string,
    parameters: RestParameters = {},
    patience?: number,
  ): Promise<unknown> {
    const loader = window.ostrelWidgetLoaderConfig;
    if (!loader) throw new Error('The page has no loader configuration, which names the server.');
    // The caller's parameters are spread last, so they also replace `local` and the fresh
    // `qz_request_guid` where they name them.
    const all = {
      api_key: parameters['api_key'] ?? loader.apiKey,
      sdk_guid: parameters['sdk_guid'] ?? loader.currentSdkGUID ?? pageGuid(),
      qz_request_guid: (loader.generateGUID ?? generateGuid)(),
      client_origin: parameters['client_origin'] ?? loader.clientOrigin,
      client_origin_url: parameters['clientOriginUrl'],
      local: true,
      ...parameters,
    };
    const address = `${loader.apiHost}/api/v1/${path}`;
    if (method === 'GET' || method === 'DELETE') {
      const query = this.encodeUrlRequestParams(all);
      // A path may bring its own query: `a.json?x=1` goes on with `&`, `a.json` with `?`.
      return this.send(`${address}${path.includes('?') ? '&' : '?'}${query}`, { method }, patience);
    }
    const headers = { 'Content-Type': 'application/json' };
    return this.send(address, { method, headers, body: JSON.stringify(all) }, patience);
  }

  encodeUrlRequestParams(record: object | null | undefined): string {
    return encodeBrackets(record, { nulls: 'skip' });
  }

  /** Whether the browser refuses to load an advertising network's script. What the script holds stays unread. */
  isAdBlockRunning(): Observable<boolean> {
    return new Observable((subscriber) => new Outcome(this.isAdvertisingBlocked()).subscribe(subscriber));
  }

  private async isAdvertisingBlocked(): Promise<boolean> {
    if (!settings.advertisingScript) return false;
    // With `no-cors` an error status still resolves, so only a fetch that fails altogether counts
    // as blocked.
    return fetch(settings.advertisingScript, { mode: 'no-cors', credentials: 'omit' }).then(
      () => false,
      () => true,
    );
  }

  private async send(address: string, request: RequestInit, patience?: number): Promise<unknown> {
    const options: RequestInit = { ...request, credentials: 'include' };
    const { response, text } = await exchange(address, options, { patience }).catch((cause) => {
      throw new RequestFailure(0, { cause });
    });
    // The body of an error status isn't read, so such a failure carries its status alone.
    const answer = response.ok ? parsed(text) : undefined;
    if (answer === undefined) throw new RequestFailure(response.status);
    return answer;
  }
}
