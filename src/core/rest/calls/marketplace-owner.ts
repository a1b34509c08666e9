import type { RequestRoad } from '../request-road';

/** Names the distributor whose marketplace this is, so that the server shows its customers only. */
export function marketplaceOwnerParams(road: RequestRoad) {
  const entity = road.config.actualEntity;
  return entity?.type === 'distributor'
    ? { marketplace_owner: { node_id: entity.id, node_type: 'distributor' } }
    : undefined;
}
