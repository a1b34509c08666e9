import { expect, it } from 'vitest';
import { latestLoad } from './latest-load';

it('shows only the answer to the latest question, whichever arrives last', async () => {
  const load = latestLoad<string[]>();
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
  const load = latestLoad<string[]>();
  let online = false;
  const ask = () => (online ? Promise.resolve([]) : Promise.reject(new Error('No connection')));

  await load.run(ask);
  expect([load.state(), load.error()]).toEqual(['failed', 'No connection']);

  online = true;
  await load.retry();
  expect([load.state(), load.error()]).toEqual(['empty', '']);
});

it('asks again for what the browser cut off when the page was left, once Back brings it up', async () => {
  const load = latestLoad<string>();
  const answers = [Promise.reject(new Error('Load failed')), Promise.resolve('red')];
  const done = load.run(() => answers.shift()!);
  window.dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true }));
  await done;
  expect([load.state(), load.value()]).toEqual(['ready', 'red']);
});
