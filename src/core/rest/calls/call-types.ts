import type { EntityReference } from '../../../shared/rest-path';
import type { RestParameters } from '../standalone-api-client';

/** Ids as callers have them at hand. A missing one becomes the request's failure. */
export type MaybeId = string | number | null | undefined;
export type Entity = EntityReference | undefined;

/** A record that is sent as it is, under the server's own names. */
export type Fields = RestParameters;

export type { Done } from '../answers/common';
