import { readCookie } from '../../shared/cookies';
import { generateGuid } from '../../shared/guid';
import { entityText } from '../../shared/rest-path';
import { localStore } from '../../shared/storage';

export interface ClientIdentity {
  readonly key: string;
  readonly guid: string;
  readonly clientOrigin: string | undefined;
}

/** On whose behalf a business user works, as the page's configuration says. The caller's own word wins over it. */
export function withActingEntity(data: object | undefined): object {
  const { actingAsEntity: entity, actorScope } = window.qzGlobalConfig ?? {};
  if (!entity || !actorScope) return { ...data };
  const acting = entityText({ id: entity.id, type: entity.entity_type });
  return { actor_scope: actorScope, acting_as_entity: acting, ...data };
}

/** The name of a request that is sent again, by which the server knows it. */
const nameIn = (data: object | undefined) =>
  (data as { readonly qz_request_guid?: string } | undefined)?.qz_request_guid;

/** What every keyed request says about this client. The caller can only name his request. */
export function clientParameters({ key, guid, clientOrigin }: ClientIdentity, data?: object): object {
  return {
    api_key: key,
    sdk_guid: guid,
    qz_request_guid: nameIn(data) ?? generateGuid(),
    client_origin: clientOrigin,
    ...(window.qzGlobalConfig?.portfolioMode ? portfolioParameters(clientOrigin) : {}),
  };
}

function portfolioParameters(clientOrigin: string | undefined): object {
  const origin = clientOrigin && {
    client_origin: `app://portfolio-app.${clientOrigin.slice(clientOrigin.lastIndexOf('.') + 1)}`,
  };
  const entity = localStore.get('qz_currentEntityUserType') === 'distributor_user' && readCookie('qz_actingAsEntity');
  return { ...(origin || {}), ...(entity ? { acting_as_entity: entity, actor_scope: 'distributor_user' } : {}) };
}

/**
 * Request data as plain records, fit for the server and for another window. Unlike a copy through JSON text it keeps
 * keys without a value, because the server must hear of them.
 */
export function plainRequestData(value: unknown): unknown {
  if (typeof value !== 'object' || value === null) return value;
  if (Array.isArray(value)) return value.map(plainRequestData);
  if ('toJSON' in value && typeof value.toJSON === 'function') return plainRequestData(value.toJSON());
  const members = Object.entries(value).filter(([, member]) => typeof member !== 'function');
  return Object.fromEntries(members.map(([key, member]) => [key, plainRequestData(member)]));
}
