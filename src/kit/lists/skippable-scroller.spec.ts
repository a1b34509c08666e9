/*
 * Drives the scroller with a paged call that notes the skip and limit of its requests, to check
 * paging, repeats after a loss, and the end of a list.
 */
import { expect, it, vi } from 'vitest';
import { SkippableScroller } from './skippable-scroller';

const listCall = (answer: (from: number, count: number) => unknown) => {
  const asked: number[][] = [];
  const window = [0, 0];
  const call = {
    skip: (count: number) => ((window[0] = count), call),
    limit: (count: number) => ((window[1] = count), call),
    // Copies the pair, since later calls overwrite it. Being async, it turns a throwing answer
    // into a rejected promise.
    on: async () => (asked.push([...window]), answer(window[0]!, window[1]!)) as never,
  };
  return { asked, call };
};
const numbers = Array.from({ length: 45 }, (_, place) => place);

it('gathers each item once, page by page, also after a lost request', async () => {
  let isLost = false;
  const { asked, call } = listCall((from, count) => {
    if (isLost) throw new Error('No line');
    return { result: 0, data: numbers.slice(from, from + count) };
  });
  const scroller = new SkippableScroller<number>(call);
  await Promise.all([scroller.fetchResults(), scroller.fetchResults()]);
  isLost = true;
  await scroller.fetchResults();
  isLost = false;
  // The page at 20 was lost, so it is asked for again. Then 40 brings 5 items, fewer than 20,
  // which ends the list, and the third round asks nothing. Of the 24 requested, 20 are kept, so no
  // item comes twice.
  for (let page = 0; page < 3; page++) await scroller.fetchResults();
  expect(asked).toEqual([0, 20, 20, 40].map((from) => [from, 24]));
  expect(scroller.getResults()).toEqual(numbers);
  expect(scroller.hasMoreResults()).toBe(false);
});

// Any result but 0 is a refusal, and its null data is never parsed.
it('ends with a refusal, and tells so after the end of the request', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const scroller = new SkippableScroller(listCall(() => ({ result: 4, data: null })).call);
  const told: string[] = [];
  scroller.onErrorFetching(() => told.push('error'));
  scroller.onDoneFetching(() => told.push(`done, busy: ${scroller.isCallInProgress()}`));
  await scroller.fetchResults();
  expect(told).toEqual(['done, busy: false', 'error']);
  expect(scroller.hasNoResults()).toBe(true);
});
