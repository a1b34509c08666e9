import type { IconDefinition } from '@fortawesome/fontawesome-common-types';
import { faCheck } from '@fortawesome/free-solid-svg-icons/faCheck';
import { faCircleHalfStroke } from '@fortawesome/free-solid-svg-icons/faCircleHalfStroke';
import { faClock } from '@fortawesome/free-solid-svg-icons/faClock';
import { faFileCirclePlus } from '@fortawesome/free-solid-svg-icons/faFileCirclePlus';
import { faHourglassHalf } from '@fortawesome/free-solid-svg-icons/faHourglassHalf';
import { faPiggyBank } from '@fortawesome/free-solid-svg-icons/faPiggyBank';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';

/** Something that happened to an invoice, a payment or a balance. */
export interface StatusTimelineEntry {
  readonly icon?: IconDefinition;
  readonly date?: string;
  /** A state's key, or the server's words. */
  readonly msg?: string;
  /** The person who did it, and by what means. */
  readonly user?: string;
  readonly additional_info?: unknown;
}

const ICONS = new Map([
  ['created', faFileCirclePlus],
  ['pending', faHourglassHalf],
  ['charging', faClock],
  ['scheduled', faClock],
  ['partial', faCircleHalfStroke],
  ['credit', faPiggyBank],
  ['closed', faCheck],
  ['succeeded', faCheck],
  ['failed', faXmark],
  ['canceled', faXmark],
]);

export const iconOfState = (state = ''): IconDefinition | undefined => ICONS.get(state.toLowerCase());

/** "Theo Brandt - Web", or what is known of it. */
export const userOfEntry = (name: string | undefined, source: string | undefined): string =>
  [name, source].filter(Boolean).join(' - ');
