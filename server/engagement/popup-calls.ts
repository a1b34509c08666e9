import type * as Answers from '../../src/core/rest/answers';
import type { ApiRoutes } from '../rest/api';
import { entityExists } from '../stores/stores';
import { popupsOf } from './popups';

export const popupCalls = (api: ApiRoutes): void => {
  api.get<readonly Answers.PopupRecord[]>(':entity/popups/views', ({ entity, session }) =>
    entityExists(entity.id, entity.type) ? popupsOf(session.site) : [],
  );
};
