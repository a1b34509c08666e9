import type * as Answers from '../../src/core/rest/answers';
import type { ApiRoutes } from '../rest/api';
import { DISTRIBUTOR, entityExists } from '../stores/stores';
import { popupsOf } from './popups';

export const popupCalls = (api: ApiRoutes): void => {
  // The sample phone may have the distributor's app while its owner shops elsewhere in the browser.
  api.get<readonly Answers.PopupRecord[]>(':entity/popups/views', ({ entity, session }) =>
    entity.type !== DISTRIBUTOR.type && entityExists(entity.id, entity.type) ? popupsOf(session.site) : [],
  );
};
