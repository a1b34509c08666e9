import { perVisit } from '../per-visit';
import { textOf } from '../rest/request-data';
import type { ApiRoutes } from '../rest/api';
import type { SignedIn } from '../sessions';
import { chooseApp } from './sample-apps';

/** The users who were signed in when the phone last kept its cookies. */
const kept = perVisit(() => ({ signedIn: {} as SignedIn }));

/**
 * What happens on the sample phone besides the app. A phone that closes an app drops the cookies of its session unless
 * it was told to keep them; scripts can't see those cookies, so the platform plays that part.
 */
export const phoneCalls = (api: ApiRoutes): void => {
  api.post<unknown>('sample_phone/cookies', ({ session }) => {
    kept(session).signedIn = { ...session.signedIn };
    return {};
  });
  api.post<unknown>('sample_phone/closed', ({ session }) => {
    const { signedIn } = kept(session);
    for (const role of Object.keys(session.signedIn) as (keyof SignedIn)[]) {
      if (session.signedIn[role] !== signedIn[role]) delete session.signedIn[role];
    }
    return {};
  });
  api.post<unknown>('sample_phone/app', ({ session, data }) => {
    chooseApp(session, textOf(data['app']));
    return {};
  });
};
