import { entityText } from '../../../shared/rest-path';
import type { Envelope } from '../../../shared/result-codes';
import { storedActingAsEntity, storedActorScope } from '../../../shared/stored-entity';
import { remoteFunctions } from '../../messaging';
import { plainRequestData } from '../../rest-client/request-parameters';
import { addScriptP } from '../../utilities/page-elements';
import type { ApiSource, SourceRequest } from '../source-cache';

declare global {
  interface Window {
    /** Answers that the site's server wrote into the page, by the key of their request. */
    ostrelWidgetAPIResourceStorage?: Readonly<Record<string, unknown>>;
  }
}

const getActingAsEntity = () => storedActingAsEntity('resource_storage');

/** The caller's own word wins over what is stored. */
function withActingAsEntity(data?: object): object {
  const own = plainRequestData(data ?? {}) as object;
  const entity = getActingAsEntity();
  const actor_scope = storedActorScope();
  if (!entity || !actor_scope) return own;
  return { actor_scope, acting_as_entity: entityText({ id: entity.id, type: entity.entity_type }), ...own };
}

const retrieve = <T>(request: SourceRequest) => remoteFunctions().call<T>('retrieveSourceContent', request);

/** How often each request was refused. The inner frame keeps refusals, but whoever asks again wants another answer. */
const refusals = new Map<string, number>();

/** Null when the request failed. */
async function fetchAPI<T = unknown>(url: string, data?: object): Promise<Envelope<T> | null> {
  const requestData = withActingAsEntity(data);
  const cache_key = data ? `${url}|${JSON.stringify(requestData)}` : url;
  const carried = window.ostrelWidgetAPIResourceStorage?.[cache_key];
  if (carried) return { result: 0, data: carried as T };
  const refused = refusals.get(cache_key) ?? 0;
  const attempt = refused ? `${cache_key}|${refused}` : cache_key;
  const answer = await retrieve<Envelope<T> | null>({ api: { url, data: requestData, cache_key: attempt } });
  if (answer?.result) refusals.set(cache_key, refused + 1);
  return answer;
}

/** Gives the windows of a page what the inner frame has fetched for all of them. */
export const resourceStorage = {
  fetchAPI,
  postAPI: <T = unknown>(url: string, data?: object): Promise<Envelope<T> | null> =>
    remoteFunctions().call('postAPIResource', { url, data: withActingAsEntity(data) } satisfies Omit<
      ApiSource,
      'cache_key'
    >),
  async fetchWebConfig(webId: string | number): Promise<unknown> {
    const answer = await fetchAPI(`web_data/${webId}.json`);
    return answer?.result === 0 ? answer.data : undefined;
  },
  /**
   * Adds the scripts of a frame's page, each after the one before it has run. They come as script elements from the
   * frame's own host: text that another window hands over must never run here. The inner frame has had the browser
   * keep them. A script that fails is reported and ends the chain.
   */
  async injectScripts(scripts: readonly string[]): Promise<void> {
    for (const script of scripts) await addScriptP(script);
  },
  fetchResources: (resources: readonly string[]) =>
    Promise.all(resources.map((script) => retrieve<string | null>({ script }))),
  getActingAsEntity,
};

export type ResourceStorage = typeof resourceStorage;
