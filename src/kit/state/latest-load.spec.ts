/*
 * Drives `latestLoad` through overlapping, failing and interrupted loads, and checks both its
 * signals and what the promise of `run` gives. The loads are plain promises where only their order
 * matters; the case about a lost line goes through the REST service with recorded requests,
 * because there the kind of failure decides whether a load waits or ends.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { recordRequests, refusal, success } from '../../core/testing';
import { latestLoad } from './latest-load';

/**
 * `latestLoad` injects a `DestroyRef`, so it can only be made in an injection context.
 */
const newLoad = <T>() => TestBed.runInInjectionContext(() => latestLoad<T>());

it('shows only the answer to the latest question, whichever arrives last', async () => {
  const load = newLoad<string[]>();
  const answers: ((value: string[]) => void)[] = [];
  const ask = () => load.run(() => new Promise<string[]>((resolve) => answers.push(resolve)));

  const first = ask();
  const second = ask();
  answers[1]!(['red']);
  answers[0]!(['re']);

  expect(await Promise.all([first, second])).toEqual([false, true]);
  expect(load.value()).toEqual(['red']);
  expect(load.state()).toBe('ready');
});

it('tells a failure from an empty answer, and can be tried again', async () => {
  const load = newLoad<string[]>();
  let online = false;
  const ask = () => (online ? Promise.resolve([]) : Promise.reject(new Error('No connection')));

  await load.run(ask);
  expect([load.state(), load.error()]).toEqual(['failed', 'No connection']);

  // `retry` calls the same function again, which reads `online` anew.
  online = true;
  await load.retry();
  expect([load.state(), load.error()]).toEqual(['empty', '']);
});

it('asks again for what the browser cut off when the page was left, once Back brings it up', async () => {
  const load = newLoad<string>();
  const answers = [Promise.reject(new Error('Load failed')), Promise.resolve('red')];
  const done = load.run(() => answers.shift()!);
  // Sent before anything is awaited: `overBack` has to hear it before it handles the rejection,
  // since it stops listening right after.
  window.dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true }));
  await done;
  expect([load.state(), load.value()]).toEqual(['ready', 'red']);
});

it('loads again by itself what nobody answered, once somebody does, and only that', async () => {
  let answer: () => ReturnType<typeof success> = () => {
    throw new TypeError('The line is cut.');
  };
  // The wrapper looks up `answer` at each request, so a later assignment changes what the server
  // says.
  const requests = recordRequests(() => answer());
  const vornNet = TestBed.inject(VornNetService);
  const load = newLoad<string>();
  const done = load.run(() => vornNet.getJSON<string>('wine.json'));
  // `done` is still pending here: the state already says failed while the load waits for the line,
  // so awaiting it now would hang.
  await vi.waitFor(() => expect(load.error()).toContain("can't reach the store"));
  const overtaken = newLoad<string>();
  const first = overtaken.run(() => vornNet.getJSON<string>('former.json'));
  await vi.waitFor(() => expect(overtaken.state()).toBe('failed'));

  answer = () => success('red');
  // The newer run ends the wait of the former one, which must not be sent again when the line is
  // back.
  await overtaken.run(() => Promise.resolve('white'));
  window.dispatchEvent(new Event('online'));
  expect(await Promise.all([done, first])).toEqual([true, false]);
  expect([load.state(), load.value(), overtaken.value()]).toEqual(['ready', 'red', 'white']);
  expect(requests.filter(({ path }) => path === 'former.json')).toHaveLength(1);

  // A refusal is an answer too, so this run ends as failed without waiting for the line.
  answer = () => refusal('No wine today');
  await load.run(() => vornNet.getJSON<string>('wine.json'));
  expect([load.state(), load.error()]).toEqual(['failed', 'No wine today']);
});
