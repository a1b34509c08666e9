/*
 * Runs the assistant in a browser, from the question for an address to answers, reloads and
 * signing out. `open` prepares the page, the maps and the network and gives back a reader of the
 * questions asked so far. `remember` writes what an earlier visit would have kept, so it has to
 * run before the component is shown, which restores at its start. A reload is played by removing
 * the component and showing it again: its services go with it, and what lasts comes from
 * `localStorage`.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import '../../styles/elements.css';
import { CustomerManager } from '../../core/customer/customer-manager';
import { DialogOpener } from '../../core/dialogs/dialog-opener';
import { CustomerModel } from '../../core/models/customer';
import type { ContainerRecord } from '../../core/rest/answers';
import { type Answer, type SentRequest, openPage, refusal, sampleProduct, show, success } from '../../core/testing';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import { sampleMaps } from '../../kit/maps/testing/sample-maps';
import { recordAll } from '../testing/record-all';
import { ZembyBotComponent } from './zemby-bot.component';

const HOME = '27 Quay Row, Ellery, NY 10987';
const ASK = '/zemby-api/generation';
/**
 * In this order: address, stores, conversation. `map` alone would give a list of unknown length,
 * and the cast lets `KEYS[0]` count as a string.
 */
const KEYS = ['selectedAddress', 'availableMerchants', 'context'].map((name) => `qz_ZembyBot_${name}_v2`) as [
  string,
  string,
  string,
];

const words = (text: string): ContainerRecord => ({
  type: 'vertical_list',
  nodes: [{ type: 'text', params: { text } }],
});
/**
 * The status is 500 on purpose: an answer that can be read counts whatever its status.
 */
const answered = (text: string, previous_context?: unknown) =>
  new Response(JSON.stringify({ data: { result: { container: words(text), previous_context } } }), { status: 500 });
/**
 * Stores with an id above 7 deliver, so of 7, 8 and 9 two are left. The phone number is there to
 * see that it isn't kept.
 */
const delivering = (...ids: number[]) =>
  success({
    merchants: ids.map((id) => ({
      merchant: { id, name: `Store ${id}`, phone_number: '1' },
      offer_types: { delivery: id > 7 },
    })),
  });

/** @param answer what the assistant's own server says */
function open(answer: (question: SentRequest) => Answer | Promise<Answer> = () => answered('Try a Syrah')) {
  openPage();
  sampleMaps(HOME);
  const requests = recordAll((request) => {
    if (request.path === ASK) return answer(request);
    return request.path.endsWith('preferred_merchants.json') ? delivering(7, 8, 9) : success();
  });
  // The list is filtered at each call, so the reader also sees questions sent after `open` has
  // returned.
  return () => requests.filter(({ path }) => path === ASK).map(({ body }) => body);
}

/** What an earlier page has left. */
function remember(...messages: readonly (readonly [hoursAgo: number, text: string])[]): void {
  // With an address and a list of stores kept, the assistant skips the step with the address, even
  // if no messages are given.
  localStorage.setItem(KEYS[0], JSON.stringify({ full_address: HOME, state: 'NY' }));
  localStorage.setItem(KEYS[1], JSON.stringify([{ merchant: { id: 8 } }]));
  // Hours become milliseconds: 30 hours ago is 108,000,000 ms back, beyond the day for which
  // messages are kept.
  const kept = messages.map(([hours, value]) => ({
    type: 'user',
    value,
    timestamp: new Date(Date.now() - hours * 3_600_000).toISOString(),
  }));
  localStorage.setItem(KEYS[2], JSON.stringify({ messages: kept, previousContext: ['before'] }));
}

/**
 * Exact, so that a short name such as "Change" doesn't also find a longer one that contains it.
 */
const button = (name: string) => page.getByRole('button', { name, exact: true });
const question = page.getByPlaceholder('Ask for a recommendation...');
const send = async (text: string) => {
  await question.fill(text);
  await button('Send message').click();
};
/**
 * Throws if no conversation has been stored yet, as `null` has no messages.
 */
const keptMessages = () => (JSON.parse(localStorage.getItem(KEYS[2])!) as { messages: unknown[] }).messages;

it('asks for the address, then answers from the stores that deliver there, and goes on after a reload', async () => {
  const questions = open(() => answered('Try a Syrah', ['steak']));
  const first = show(ZembyBotComponent);
  await page.getByPlaceholder('Enter your full address...').fill('27 Quay');
  await page.getByRole('option').click();
  await expect.element(page.getByText(`Results based on ${HOME} (2 Stores).`)).toBeVisible();
  // This one is not taken: the text stays in the field, and below there are two questions, not
  // three. The field is emptied only when the chat accepts a message.
  await send('red');
  await expect.element(question).toHaveValue('red');
  await send('<b>red</b> for steak');
  await expect.element(page.getByText('Try a Syrah')).toBeVisible();
  await expect.element(page.getByText('<b>red</b> for steak')).toBeVisible();
  // From here on the new component knows just what the browser has kept.
  first.remove();

  show(ZembyBotComponent);
  await expect.element(page.getByText('Try a Syrah')).toBeVisible();
  await send('cheaper');
  await vi.waitFor(() => expect(questions()).toHaveLength(2));
  // Store 7 is missing as it doesn't deliver. The second question carries `['steak']`, which came
  // with the first answer and has survived the reload.
  const always = { merchant_id: 412, merchant_ids: [8, 9] };
  expect(questions()).toEqual([
    { ...always, query: '<b>red</b> for steak', previous_context: [] },
    { ...always, query: 'cheaper', previous_context: ['steak'] },
  ]);
  expect(localStorage.getItem(KEYS[1])).not.toContain('phone_number');
});

it.each(['Start new chat', 'Change'])('lets no late answer into the chat that follows "%s"', async (name) => {
  vi.spyOn(console, 'error').mockReturnValue();
  remember();
  // Holds the answers back: each question adds a function that answers it, so the test decides
  // when and in which order they arrive.
  const answers: ((answer: Answer) => void)[] = [];
  open(() => new Promise((answer) => answers.push(answer)));
  const { settled } = show(ZembyBotComponent);
  await send('first question');
  await expect.element(page.getByText('Thinking')).toBeVisible();
  await button(name).click();
  if (name === 'Change') await expect.element(page.getByPlaceholder('Enter your full address...')).toHaveFocus();
  else await send('second question');
  // The first answer comes after its chat was cleared. After "Change" there is no second question,
  // hence the optional call below.
  answers[0]!(answered('Too late'));
  answers[1]?.(answered('In time'));
  if (answers[1]) await expect.element(page.getByText('In time')).toBeVisible();
  await settled();
  await expect.element(page.getByText('Too late')).not.toBeInTheDocument();
  expect(JSON.stringify(keptMessages())).not.toContain('Too late');
});

it.each([
  ['no JSON', () => new Response('<h1>Back soon</h1>')],
  ['no result', () => refusal('No')],
  ['nothing that may be shown', () => answered('')],
])('says that it has no answer when there is %s, and asks again', async (_, broken) => {
  vi.spyOn(console, 'error').mockReturnValue();
  remember();
  // Read anew at each request through the closure below, so the server can recover between the
  // first question and the repeated one.
  let answer = broken;
  const questions = open(() => answer());
  show(ZembyBotComponent);
  await send('gin for a martini');
  await expect.element(page.getByText('Sorry, my brain failed to respond, try again soon :\\')).toBeVisible();
  answer = () => answered('Coastal Gin');
  await button('Ask again').click();
  await expect.element(page.getByText('Coastal Gin')).toBeVisible();
  expect(questions()).toHaveLength(2);
  // Two requests, yet one question and one answer are kept: asking again doesn't add the question
  // a second time.
  expect(keptMessages()).toHaveLength(2);
});

it('keeps the last twenty messages for a day, and tells the page its stores again', async () => {
  // Of these 25 messages the one from 30 hours ago is dropped as too old, and 24 are shown. The
  // limit of twenty applies when the chat is stored, not when it is read.
  remember([30, 'yesterday'], ...Array.from({ length: 24 }, (_, index) => [1, `question ${index}.`] as const));
  open();
  show(ZembyBotComponent);
  await expect.element(page.getByText('question 23.')).toBeVisible();
  await expect.element(page.getByText('yesterday')).not.toBeInTheDocument();
  // Store 8 comes from `remember`; restoring hands its id to the page without a new search.
  expect(decodeURIComponent(document.cookie)).toContain('qz_preferredMerchantsIds=[8]');
  await send('one more');
  await vi.waitFor(() => expect(keptMessages()).toHaveLength(20));
});

it('leaves nothing behind when the shopper signs out, wherever he does', async () => {
  remember([1, 'my question']);
  open();
  const customers = TestBed.inject(CustomerManager);
  // Signed in before the component is shown, so that it starts out with this customer and notices
  // that he leaves.
  customers.updateCustomer(new CustomerModel({ id: 5, email: 'nora@sample.test' }));
  const { remove } = show(ZembyBotComponent);
  await expect.element(page.getByText('my question')).toBeVisible();
  await customers.signOut();
  await expect.element(page.getByPlaceholder('Enter your full address...')).toBeVisible();
  // With the assistant on the page the conversation is emptied but its entry stays. Without it, as
  // below, all three entries are gone.
  expect(keptMessages()).toEqual([]);
  remove();

  // The same again with no assistant on the page that could do the forgetting.
  remember([1, 'my question']);
  customers.updateCustomer(new CustomerModel({ id: 5, email: 'nora@sample.test' }));
  await customers.signOut();
  expect(KEYS.map((key) => localStorage.getItem(key))).toEqual([null, null, null]);
});

it('opens products with their offers at the address, as long as it is there and has one', async () => {
  remember();
  open();
  const actions = TestBed.inject(ElementActionsService);
  // Has to be in place before the component is shown, because the assistant remembers the function
  // it finds when it takes over.
  const former = vi.spyOn(actions, 'openProduct').mockReturnValue(undefined);
  const dialog = vi.spyOn(TestBed.inject(DialogOpener), 'open').mockResolvedValue(undefined);
  const syrah = sampleProduct('Syrah');
  const { remove } = show(ZembyBotComponent);
  await expect.element(question).toBeVisible();
  actions.performStandAloneAction('openProduct', syrah);
  expect(dialog.mock.calls[0]![1]!.data).toMatchObject({
    productId: 'Syrah',
    passedAddressObject: { full_address: HOME },
  });
  expect(former).not.toHaveBeenCalled();
  // Forgets the address, and from then on products open in the former way, though the assistant is
  // still there.
  await button('Change').click();
  actions.performStandAloneAction('openProduct', syrah);
  expect(former).toHaveBeenCalledTimes(1);
  remove();
  // The very same function is back, not a wrapper around it.
  expect(actions.openProduct).toBe(former);
  expect(dialog).toHaveBeenCalledTimes(1);
});
