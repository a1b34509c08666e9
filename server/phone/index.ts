/*
 * Offers the sample phone's calls to the server as one area.
 */
import type { Area } from '../areas';
import { phoneCalls } from './phone-calls';

export const phone: Area = { calls: [phoneCalls] };
