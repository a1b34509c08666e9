/*
 * Plays the merchant's page to a framed widget: functions that the widget serves land in a map,
 * and what it asks of the page lands in a mock. The steps build on one another, so their order
 * matters. The first opening is reported, then new parameters switch the reports off, and the
 * second opening has to stay silent.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { afterEach, expect, it, vi } from 'vitest';
import { openPage } from '../../core/testing';
import type { RemoteFunctions } from '../../shared/window';
import { screen } from '../state';
import { States } from '../states';
import { BaseWidgetController } from './base-widget-controller';
import { InitializationParamsService } from './initialization-params.service';

@Component({ selector: 'qz-empty-screen', template: '', changeDetection: ChangeDetectionStrategy.OnPush })
class EmptyComponent {}

// The first `go` writes `#/shelf/1` into the real history, where it would outlast the test.
afterEach(() => window.history.replaceState(null, '', '#'));

it('takes colours and parameters from the page, and reports its screens until it keeps its own history', async () => {
  openPage();
  const served = new Map<string, (data: unknown) => unknown>();
  const register = ((name, handler) => served.set(name, handler as never)) as RemoteFunctions['register'];
  const call = vi.fn<RemoteFunctions['call']>(() => Promise.resolve());
  const update = vi.fn();
  window.ostrelWidget = { utils: { remote_function: { call, register }, color_scheme: { update } } };
  const states = TestBed.inject(States);
  const widget = TestBed.inject(BaseWidgetController);
  states.register({ name: 'shelf', url: '/shelf/:id', screen: screen(() => Promise.resolve(EmptyComponent)) });
  widget.initializeForWidget('Shelf');
  widget.notifyReady();
  // The `false` comes from `isMainWindow()`: in a main window `notifyReady` would send nothing.
  expect(call).toHaveBeenLastCalledWith('Shelf_innerReady', undefined, false);

  states.go('shelf', { id: '1' });
  const report = { stateName: 'shelf', state: { id: '1' } };
  await vi.waitFor(() =>
    expect(call.mock.lastCall?.slice(0, 2)).toMatchObject(['Shelf_widgetLocationChanged', report]),
  );
  expect(call.mock.lastCall?.[1]).toHaveProperty('locationObj.hash', '#/shelf/1');

  const heard = vi.fn();
  TestBed.inject(InitializationParamsService).onSet(() => heard(widget.getWidgetParam('height')));
  const setParams = served.get('Shelf_setInitializationParams')!;
  // A height of 0 has to arrive as 0, not as missing.
  setParams({ height: 0, color_scheme: { qz_header: 'red' } });
  expect(heard).toHaveBeenLastCalledWith(0);
  expect(update).toHaveBeenCalledExactlyOnceWith({ qz_header: 'red' });
  // Replaces the whole set: `height` is gone, and without a `color_scheme` the count of updates
  // stays at 1.
  setParams({ disable_location_hash_sync: true });
  expect([widget.hasWidgetParam('height'), update.mock.calls.length]).toEqual([false, 1]);

  call.mockClear();
  // With its own history the frame pushes an entry for the second screen; the first one only
  // replaced.
  const steps = vi.spyOn(window.history, 'pushState').mockReturnValue();
  states.go('shelf', { id: '2' });
  expect(steps).toHaveBeenCalledOnce();
  // A report would leave from a timer set during `go`, which fires before this later one.
  await new Promise((next) => setTimeout(next));
  expect(call).not.toHaveBeenCalled();

  widget.performWidgetAction('product_page', { id: 7 });
  const action = { action: 'openProduct', params: { id: 7 } };
  await vi.waitFor(() => expect(call).toHaveBeenCalledWith('Shelf_performAction', action, false));
});
