import { signal } from '@angular/core';
import type { GlobalConfig } from '../../shared/global-config';
import { liveRecord } from '../state/live-record';

export type * from '../../shared/global-config';

const live = (record: GlobalConfig | undefined) => record && liveRecord(record, ['paymentsConfig']);

const current = signal(live(window.qzGlobalConfig));

/**
 * The widgets and the phone app's shell write single fields of the window's record, or put another one in its place.
 * As an accessor the member takes over whatever they write, and all that shows the configuration follows.
 */
Object.defineProperty(window, 'qzGlobalConfig', {
  configurable: true,
  enumerable: true,
  get: current,
  set: (record: GlobalConfig | undefined) => current.set(live(record)),
});
