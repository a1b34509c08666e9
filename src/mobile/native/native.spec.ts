/*
 * Checks the phone-facing services with a hand-made bridge on the window and a spied
 * performAction, so no device is needed. The tests cover actions that wait for the app or for a
 * choice of store, push messages of different layouts that must come out alike, and the colours of
 * the status bar. The bridge and the push object are globals, so both are cleared after each test
 * to keep one from affecting the next.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { afterEach, expect, it, vi } from 'vitest';
import { openPage, recordRequests } from '../../core/testing';
import { States, screen } from '../../screens';
import type { NativeBridge, PushMessage } from '../../shared/native-bridge';
import { AppActionsService } from '../navigation/app-actions.service';
import { CordavaService } from './cordava.service';
import { OutsideActions } from './outside-actions';
import { PushManagerService } from './push-manager.service';
import { type AppNotification, PushService } from './push.service';

@Component({ selector: 'qz-page', template: '' })
class PageComponent {}

/**
 * Called without an argument, it takes the bridge away again, which is what the clean-up relies
 * on.
 */
const setPhone = (bridge?: NativeBridge): void => void (window.ostrelNativeBridge = bridge);
afterEach(() => {
  setPhone();
  delete window.push;
});

/**
 * The part after 'push.' is the name of the action: opens(2) should reach performAction as
 * 'openProduct' with { id: 2 }.
 */
const opens = (id: number) => [{ title: 'Look', callback: 'push.openProduct', params: { id } }];

it('opens what was tapped last once the store is there, and nothing that is no action of the app', async () => {
  const requests = recordRequests();
  const perform = vi.spyOn(TestBed.inject(AppActionsService), 'performAction').mockResolvedValue(undefined);
  const push = TestBed.inject(PushService);
  push.publish();
  window.push!['openProduct']!({ actions: opens(1) });
  // The phone hands the message over in a record of its own.
  window.push!['openProduct']!({ additionalData: { actions: opens(2) } });
  expect(perform).not.toHaveBeenCalled();
  // Both taps came before the store was there. Releasing performs only the later one, so id 1
  // never arrives.
  TestBed.inject(OutsideActions).release();
  expect(perform).toHaveBeenCalledExactlyOnceWith('openProduct', { id: 2 });

  perform.mockClear();
  // Names that plain objects inherit, a name without the prefix, a script address and a missing
  // name must all come to nothing, and calling the returned function must not throw either.
  for (const callback of ['push.constructor', 'push.__proto__', 'openProduct', 'javascript:alert(1)', undefined]) {
    push.actionToFunction({ callback }, { actions: [{ callback, params: {} }] }, 'appNotification')();
  }
  // Text in place of the list of actions opens nothing, yet it is still the third tap, after the
  // two above, and counts towards the three DELETE requests.
  window.push!['openURL']!({ actions: 'broken' } as unknown as AppNotification);
  expect(perform).not.toHaveBeenCalled();
  // Each tap tells the platform that the store's own message need not be shown.
  await vi.waitFor(() => expect(requests.filter(({ method }) => method === 'DELETE')).toHaveLength(3));
});

it('takes the store that a message names for picked, until the customer picks another one', async () => {
  openPage({ isMobileApp: true });
  const states = TestBed.inject(States);
  const picker = screen(() => Promise.resolve(PageComponent));
  for (const name of ['multistore', 'multistore.main', 'core'])
    states.register({ name, url: `/${name}`, screen: picker });
  const perform = vi.spyOn(TestBed.inject(AppActionsService), 'performAction').mockResolvedValue(undefined);
  const outside = TestBed.inject(OutsideActions);
  // The product names its store and the event does not; the whole test turns on this difference.
  const [event, product] = [{ event_id: 7 }, { id: 5, merchant_id: 2 }];
  // Here the store is named inside a nested action, and as text: '2' has to serve as well as the
  // number 2.
  const nested = { actions: [{ type: 'changeMerchant', params: { merchant_id: '2' } }] };
  const open = (action: string, params: object) => outside.openFromOutside({ action, params });

  open('openProduct', product);
  expect(perform, 'before there is a screen').not.toHaveBeenCalled();
  states.go('multistore.main');
  // There is a screen now, though still the picker. The waiting product may open because its
  // message already names store 2.
  outside.openWaiting();
  open('performNestedActions', nested);
  // Without a store in its message, the event has to wait for the customer's choice. It is
  // performed only after followChoice and release below.
  open('openEvent', event);
  expect(perform.mock.calls).toEqual([
    ['openProduct', product],
    ['performNestedActions', nested],
  ]);
  outside.followChoice(3);
  outside.release();
  expect(perform).toHaveBeenLastCalledWith('openEvent', event);

  perform.mockClear();
  states.go('core');
  // The product belongs to store 2 and is held back during the choice. Picking store 3 drops it,
  // so there are 0 calls; picking store 2 lets it through, so there is 1.
  for (const store of [3, 2]) {
    outside.hold();
    open('openProduct', product);
    outside.followChoice(store);
    outside.release();
    expect(perform).toHaveBeenCalledTimes(store === 2 ? 1 : 0);
  }
});

it('shows messages of either system alike', async () => {
  recordRequests();
  let deliver!: (message: PushMessage) => void;
  // Answers from a timer, so init has to cope with permissions that are granted only after the
  // call has returned.
  const later = (answer: (granted: boolean) => void) => void setTimeout(() => answer(true));
  const nothing = (): void => undefined;
  setPhone({
    device: { platform: 'Android' },
    push: {
      hasPermission: later,
      askPermission: later,
      getToken: (success) => void setTimeout(() => success('token')),
      // No APNs token is to be had here; init must still succeed with the ordinary one.
      getApnsToken: (_success, failure) => failure('none'),
      onTokenRefresh: nothing,
      onApnsToken: nothing,
      // Keeps the handler that the manager registers, so the test can play the phone and deliver
      // messages itself.
      onMessage: (success) => void (deliver = success),
      setBadgeNumber: nothing,
      clearAllNotifications: nothing,
      unregister: nothing,
    },
  });
  const manager = TestBed.inject(PushManagerService);
  const received = vi.fn();
  manager.onPushNotificationReceived(received);
  // Has to come before the first delivery: deliver is unset until the manager has called
  // onMessage.
  await new Promise<string>((success) => void manager.init(success, nothing));
  expect(manager.getPushToken()).toBe('token');

  const actions = JSON.stringify(opens(3));
  // One message in three layouts: flat fields, title and body under aps.alert, and plain text
  // under aps.alert with the title beside it. All three must be received as the same notification,
  // with the actions parsed from their JSON text.
  deliver({ title: 'New', message: 'Come', picture: 'a.png', actions });
  deliver({ aps: { alert: { title: 'New', body: 'Come' }, picture: 'a.png' }, actions });
  deliver({ aps: { alert: 'Come', picture: 'a.png' }, title: 'New', actions });
  // Broken JSON costs the message its actions only; it is still received with its title.
  deliver({ title: 'New', message: 'Come', actions: '[broken' });
  const shown = { title: 'New', body: 'Come', image_url: 'a.png', actions: opens(3) };
  expect(received.mock.calls).toMatchObject([[shown], [shown], [shown], [{ title: 'New', actions: undefined }]]);
});

it("gives the status bar the app's colour, as each system wants it", () => {
  const setBackground = vi.fn();
  const setText = vi.fn();
  for (const platform of ['Android', 'iOS']) {
    setPhone({ device: { platform }, statusBar: { setBackground, setText, overlayWebView: () => undefined } });
    // The status bar is set before initNativeBridge starts its timer, so the results can be
    // checked without waiting for the callback.
    TestBed.inject(CordavaService).initNativeBridge(() => undefined);
  }
  // Android gets a darkened background and iOS only a text colour that suits the brightness. One
  // call each over both rounds shows that neither platform gets the other's treatment.
  expect(setBackground).toHaveBeenCalledExactlyOnceWith('#b37900');
  expect(setText).toHaveBeenCalledExactlyOnceWith('dark');
});
