/*
 * Connects the API to the event functions: a list, a single event and a visitor's answer whether
 * he comes. The session goes into each lookup, so the answers count the tickets that this visitor
 * has bought.
 */
import type * as Answers from '../../src/core/rest/answers';
import { consumerOf } from '../accounts/who';
import type { ApiCall, ApiRoutes } from '../rest/api';
import { refuse, ResultCode } from '../rest/envelope';
import { pageOf, textOf } from '../rest/request-data';
import { findEvent, findEvents } from './events';

const attend = (call: ApiCall) => {
  // The event is checked before the account, so an unknown one is reported as such even to
  // somebody who is not signed in.
  const event =
    findEvent(call.session, call.params['eventId'] ?? '') ?? refuse('This event is over.', ResultCode.notFound);
  const account = consumerOf(call.session) ?? refuse('Please sign in to join.', ResultCode.authenticationError);
  return { event_id: event.id, customer_id: account.id, attendance_status: textOf(call.data['attendance_status']) };
};

export const eventCalls = (api: ApiRoutes): void => {
  // Filtering and sorting come first and the page is cut from the result, both from the same
  // request data.
  api.get<{ readonly events: readonly Answers.EventRecord[] }>(':entity/events', (call) => ({
    events: pageOf(findEvents(call.session, call.entity.id, call.data), call.data),
  }));
  api.get<{ readonly event: Answers.EventRecord }>(':entity/events/:eventId', (call) => ({
    event: findEvent(call.session, call.params['eventId'] ?? '') ?? refuse('This event is over.', ResultCode.notFound),
  }));
  api.post<Answers.Done>(':entity/events/:eventId/customer_attendance', attend);
};
