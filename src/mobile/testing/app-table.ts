/*
 * Fills the injected `States` with the phone's real rows for tests, each with its screen replaced.
 */
import { TestBed } from '@angular/core/testing';
import { States, screen } from '../../screens';
import { phoneScreens } from '../navigation/phone-screens';
import { AppConfigService } from '../shell/app-config.service';

/** The app's own table, whose screens show nothing. */
export function openTable(): States {
  const states = TestBed.inject(States);
  // This promise never settles, so going to a state loads no component.
  const nothing = screen(() => new Promise<never>(() => undefined));
  const rows = phoneScreens(TestBed.inject(AppConfigService).appInformation());
  states.register(...rows.map((row) => ({ ...row, screen: nothing })));
  return states;
}
