import { TestBed } from '@angular/core/testing';
import { afterEach, expect, it, vi } from 'vitest';
import { recordRequests } from '../../core/testing';
import type { NativeBridge, PushMessage } from '../../shared/native-bridge';
import { AppActionsService } from '../navigation/app-actions.service';
import { CordavaService } from './cordava.service';
import { OutsideActions } from './outside-actions';
import { PushManagerService } from './push-manager.service';
import { type AppNotification, PushService } from './push.service';

const setPhone = (bridge?: NativeBridge): void => void (window.ostrelNativeBridge = bridge);
afterEach(() => {
  setPhone();
  delete window.push;
});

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
  TestBed.inject(OutsideActions).release();
  expect(perform).toHaveBeenCalledExactlyOnceWith('openProduct', { id: 2 });

  perform.mockClear();
  for (const callback of ['push.constructor', 'push.__proto__', 'openProduct', 'javascript:alert(1)', undefined]) {
    push.actionToFunction({ callback }, { actions: [{ callback, params: {} }] }, 'appNotification')();
  }
  window.push!['openURL']!({ actions: 'broken' } as unknown as AppNotification);
  expect(perform).not.toHaveBeenCalled();
  // Each tap tells the platform that the store's own message need not be shown.
  await vi.waitFor(() => expect(requests.filter(({ method }) => method === 'DELETE')).toHaveLength(3));
});

it('shows messages of either system alike', async () => {
  recordRequests();
  let deliver!: (message: PushMessage) => void;
  const later = (answer: (granted: boolean) => void) => void setTimeout(() => answer(true));
  const nothing = (): void => undefined;
  setPhone({
    device: { platform: 'Android' },
    push: {
      hasPermission: later,
      askPermission: later,
      getToken: (success) => void setTimeout(() => success('token')),
      getApnsToken: (_success, failure) => failure('none'),
      onTokenRefresh: nothing,
      onApnsToken: nothing,
      onMessage: (success) => void (deliver = success),
      setBadgeNumber: nothing,
      clearAllNotifications: nothing,
      unregister: nothing,
    },
  });
  const manager = TestBed.inject(PushManagerService);
  const received = vi.fn();
  manager.onPushNotificationReceived(received);
  await new Promise<string>((success) => void manager.init(success, nothing));
  expect(manager.getPushToken()).toBe('token');

  const actions = JSON.stringify(opens(3));
  deliver({ title: 'New', message: 'Come', picture: 'a.png', actions });
  deliver({ aps: { alert: { title: 'New', body: 'Come' }, picture: 'a.png' }, actions });
  deliver({ title: 'New', message: 'Come', actions: '[broken' });
  const shown = { title: 'New', body: 'Come', image_url: 'a.png', actions: opens(3) };
  expect(received.mock.calls).toMatchObject([[shown], [shown], [{ title: 'New', actions: undefined }]]);
});

it("gives the status bar the app's colour, as each system wants it", () => {
  const setBackground = vi.fn();
  const setText = vi.fn();
  for (const platform of ['Android', 'iOS']) {
    setPhone({ device: { platform }, statusBar: { setBackground, setText, overlayWebView: () => undefined } });
    TestBed.inject(CordavaService).initNativeBridge(() => undefined);
  }
  expect(setBackground).toHaveBeenCalledExactlyOnceWith('#b37900');
  expect(setText).toHaveBeenCalledExactlyOnceWith('dark');
});
