/*
 * Bundles everything about accounts into one Area: its pages, its actions and the functions that
 * register its REST calls. Each of those functions adds its own routes to the API it is given, so
 * a new group of calls has to be listed here to belong to the area.
 */
import type { Area } from '../areas';
import { accountActions, accountPages } from './account-pages';
import { addressCalls } from './address-calls';
import { businessSessionCalls } from './business-session-calls';
import { businessSignUpCalls } from './business-sign-up-calls';
import { consumerSessionCalls } from './consumer-session-calls';
import { customerDetailsCalls } from './customer-details-calls';
import { representativeCalls } from './representative-calls';
import { teamCalls } from './team-calls';

export const accounts: Area = {
  calls: [
    consumerSessionCalls,
    businessSessionCalls,
    businessSignUpCalls,
    customerDetailsCalls,
    addressCalls,
    teamCalls,
    representativeCalls,
  ],
  pages: accountPages,
  actions: accountActions,
};
