/*
 * Holds each request open until the test answers it, so that saves can pile up behind one under
 * way.
 */
import { expect, it } from 'vitest';
import { saveInTurn } from './save-in-turn';

it('sends one request at a time and then only the newest values, also after a failure', async () => {
  const sent: string[] = [];
  const answers: ((taken: boolean) => void)[] = [];
  const answer = async (taken: boolean) => {
    // Exactly one open request is expected; two side by side would fail here.
    await expect.poll(() => answers.length).toBe(1);
    answers.pop()!(taken);
  };
  const saves = saveInTurn((text: string) => {
    sent.push(text);
    return new Promise<void>((resolve, reject) => answers.push((taken) => (taken ? resolve() : reject(new Error()))));
  });

  const first = saves.save('A');
  // Sending starts a microtask later, so without this wait "Ann" would replace "A" before it was
  // sent.
  await expect.poll(() => sent).toEqual(['A']);
  void saves.save('An');
  const last = saves.save('Ann');
  expect(saves.isSaving()).toBe(true);
  await answer(false);
  await answer(true);
  // All share one promise, so even the first save, whose own request failed, reports the outcome
  // of "Ann".
  expect(await Promise.all([first, last, saves.settled()])).toEqual([true, true, true]);
  expect(sent).toEqual(['A', 'Ann']);

  const refused = saves.save('Anna');
  await answer(false);
  expect(await refused).toBe(false);
  expect([saves.isSaving(), saves.hasFailed(), await saves.settled()]).toEqual([false, true, false]);
});
