/*
 * Drives the recipients step in a browser page before a small server in memory, and checks what
 * the customer sees, which requests went out and what the server holds afterwards. openStep
 * answers the recorded requests from its own list, unless the test's trouble function steps in. It
 * then shows WizardComponent, which provides RecipientSaves and SavesUnderWay around the step, so
 * that saving can outlast the forms. The tests type and click as a customer would, then compare
 * sent(), stored() or wizard.order, since the page alone would not show a second request.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { type Answer, type SentRequest, openPage, recordRequests, refusal, show, success } from '../../../core/testing';
import { CorporateOrder } from '../order/corporate-order';
import { SavesUnderWay } from '../order/saves-under-way';
// Loaded ahead: the calls and the dialogs would wait for them while they are compiled.
import '../../../core/dialogs/dialog-kit';
import '../../../core/rest/calls/later-calls';
import '../../../kit/dialogs/confirmation-popup.component';
import { CorporateOrdersRecipientsComponent } from './corporate-orders-recipients.component';
import { RecipientSaves } from './recipient-saves';
import './upload/upload-recipients-file-dialog.component';

interface Stored {
  readonly id: string;
  readonly name: string;
}

const person = (name: string, id: string): Stored => ({ id, name });

/** The wizard around the step, as far as the step knows it. */
@Component({
  imports: [CorporateOrdersRecipientsComponent],
  providers: [RecipientSaves, SavesUnderWay],
  template: `@if (isOpen()) {
    <qz-corporate-orders-recipients
      merchantId="4101"
      [corporateOrder]="order"
      [recipients]="order.getRecipients()"
      (onUpdateRecipients)="order.setRecipients($event)"
      (onContinueClicked)="isOpen.set(false)"
    />
  }`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class WizardComponent {
  /**
   * The initialiser of order reads it when Angular creates the component, so it has to be set
   * before the component is shown.
   */
  static record: { readonly id: string; readonly state: string; readonly recipients: readonly Stored[] };
  readonly order = new CorporateOrder(WizardComponent.record);
  readonly isOpen = signal(true);
  readonly saves = inject(SavesUnderWay);
}

/**
 * An answer is returned in place of the work, 'lost' lets the work be done and then breaks the
 * line, undefined means no trouble.
 */
type Trouble = Answer | 'lost' | undefined;

/** Opens the step before a server that keeps recipients, unless there is trouble. */
function openStep(
  recipients: readonly Stored[] = [],
  trouble: (request: SentRequest) => Trouble | Promise<Trouble> = () => undefined,
) {
  openPage();
  let stored = recipients;
  // The first new recipient gets 101, clear of the short identifiers that the tests hand in.
  let lastId = 100;
  const order = () => ({ id: '7', state: 'draft', recipients: stored });
  const work = ({ method, path, body }: SentRequest): unknown => {
    // '/recipients/2.json' gives '2'; '/recipients.json' gives undefined, and then a new
    // identifier is drawn below.
    const id = /recipients\/(\d+)/.exec(path)?.[1];
    if (path.endsWith('upload_from_file.json')) {
      stored = (body!['recipients'] as Stored[]).map(({ name }) => person(name, String(++lastId)));
      return order();
    }
    if (method === 'GET') return order();
    const { name, ...others } = { ...body } as unknown as Stored;
    const saved = { ...others, name, id: id ?? String(++lastId) };
    // Nobody is stored with the identifier undefined, so creating drops nobody. Whoever is changed
    // moves to the end of the list.
    stored = stored.filter((other) => other.id !== id);
    if (method !== 'DELETE') stored = [...stored, saved];
    return saved;
  };
  const requests = recordRequests(async (request) => {
    const answer = await trouble(request);
    if (answer && answer !== 'lost') return answer;
    // Done before the line breaks: a lost answer leaves the recipient stored, while a refusal has
    // returned above and leaves the list as it was.
    const done = work(request);
    if (answer) throw new Error('No line');
    return success(done);
  });
  WizardComponent.record = order();
  const { component } = show(WizardComponent);
  // Keeps what follows the order's own address: 'POST /recipients.json' for a new recipient, 'GET
  // .json' for the order itself.
  const sent = () => requests.map(({ method, path }) => `${method} ${path.split('corporate_orders/7')[1]}`);
  return { wizard: component, sent, stored: () => stored };
}

const field = (name: string, place = 1) => page.getByRole('group', { name: `Recipient ${place}` }).getByLabelText(name);
const button = (name: string | RegExp) => page.getByRole('button', { name });

it('stores one recipient with all that was typed while the server was still answering', async () => {
  // Each request is held for 150 ms, so that typing goes on while one is under way.
  const late = () => new Promise<undefined>((answer) => setTimeout(answer, 150));
  const { wizard, stored } = openStep([], late);
  await field('Name').click();
  await userEvent.keyboard(
    'Ada Lowe{Tab}ada@x.test{Tab}555{Tab}12 Weir Street{Tab}Ellery{Tab}NY{Tab}10988{Tab}{Tab}Thanks',
  );
  // Takes the step off the page while requests may still be open; the rest has to reach the server
  // without it.
  await button('Continue').click();
  await vi.waitFor(() => expect(wizard.saves.isSaving()).toBe(false));
  expect(stored()).toEqual([
    expect.objectContaining({
      ...{ name: 'Ada Lowe', email: 'ada@x.test', phone_number: '555', gift_note: 'Thanks' },
      address: { street_address: '12 Weir Street', city: 'Ellery', state: 'NY', zipcode: '10988', apt: '' },
    }),
  ]);
  // Adopting the identifier from the server must not undo what was typed since the request went
  // out.
  expect(wizard.order.recipients).toEqual([expect.objectContaining({ id: stored()[0]!.id, gift_note: 'Thanks' })]);
});

it('finds a recipient whose answer got lost, and sends nothing that has not changed', async () => {
  let isLost = true;
  const { wizard, sent, stored } = openStep([], () => (isLost ? 'lost' : undefined));
  await field('Name').fill('Ada');
  await userEvent.tab();
  await expect.element(page.getByText('Not saved yet')).toBeVisible();
  isLost = false;
  // The review has read the order since.
  wizard.order.setRecipients([...wizard.order.recipients, ...stored()]);
  // The order holds Ada twice now, typed without an identifier and read as 101. Saving first gets
  // the order, recognises 101 as the one whom the lost request created, drops the copy and then
  // sends the city to 101.
  await field('City').fill('Ellery');
  await button('Save Ada').click();
  await vi.waitFor(() => expect(stored()).toEqual([expect.objectContaining({ name: 'Ada', id: '101' })]));
  await expect.element(page.getByText('Not saved yet')).not.toBeInTheDocument();
  await expect.element(page.getByText('1 Recipient', { exact: true })).toBeVisible();
  // Leaving an unchanged form sends nothing, because isSaved ends the turn before any call. The
  // requests stay at three.
  await field('Name').click();
  await userEvent.tab();
  expect(sent()).toEqual(['POST /recipients.json', 'GET .json', 'POST /recipients/101.json']);
});

it('says why the store refuses a corrected address', async () => {
  // A refusal brings its reason into the toast after the colon; other failures end in "please try
  // again".
  openStep([person('Ada', '1')], () => refusal('The store is already preparing this order.'));
  await field('City').fill('Ellery');
  await userEvent.tab();
  await expect
    .element(page.getByText('could not update recipient: The store is already preparing this order.'))
    .toBeVisible();
});

it('adds, copies and removes recipients at either end', async () => {
  // Ben's own path ends in 2.json. His copy is stored as 101, so it is not refused.
  const { wizard, sent } = openStep([person('Ada', '1'), person('Ben', '2')], ({ path }) =>
    path.endsWith('2.json') ? refusal('Too late') : undefined,
  );
  const names = () => wizard.order.recipients.map(({ name }) => name);
  await button('Duplicate Recipient').last().click();
  await expect.element(field('Name', 3)).toHaveFocus();
  await button('Add Recipient').first().click();
  await expect.element(field('Name')).toHaveFocus();
  expect(names()).toEqual(['', 'Ada', 'Ben', 'Ben']);
  await expect.element(page.getByText('4 Recipients')).toBeVisible();

  await button('Save recipient 1').click();
  await expect.element(page.getByText("Recipient fields can't be empty")).toBeVisible();
  // The blank form has no identifier, so it goes without a request.
  await button('Remove recipient 1').click();
  await expect.element(page.getByText('3 Recipients')).toBeVisible();
  await button('Remove Ada').click();
  await expect.element(page.getByText('2 Recipients')).toBeVisible();
  // The first Ben is number 2. After the refusal the order is read again in case he is gone all
  // the same; he is still there, so he stays in the list.
  await button('Remove Ben').first().click();
  await expect.element(page.getByText('Could not remove recipient, please try again')).toBeVisible();
  // The copy was stored when the focus left it, the blank one never.
  expect(sent()).toEqual([
    'POST /recipients.json',
    'DELETE /recipients/1.json',
    'DELETE /recipients/2.json',
    'GET .json',
  ]);
  expect(names()).toEqual(['Ben', 'Ben']);
});

it('draws the forms of a long list when they come near', async () => {
  // Person 1 has the identifier 1000 and Person 1000 has 1999, the one expected in the request at
  // the end.
  const people = Array.from({ length: 1000 }, (_, place) => person(`Person ${place + 1}`, String(place + 1000)));
  const { sent } = openStep(people);
  await expect.element(field('Name')).toHaveValue('Person 1');
  expect(document.querySelectorAll('input').length).toBeLessThan(200);
  // The name stands on the page as text before its form is drawn; scrolling there brings the input
  // that is filled next.
  page.getByText('Person 1000').element().scrollIntoView();
  await field('Name', 1000).fill('Zoe');
  await userEvent.tab();
  await expect.element(page.getByText('Recipient updated')).toBeVisible();
  expect(sent()).toEqual(['POST /recipients/1999.json']);
});

it('replaces the recipients by those of a file, after a question and only if it has no mistakes', async () => {
  const { wizard, sent } = openStep([person('Ada', '1'), person('Ben', '2')]);
  await button('Upload File').click();
  // The dialog may still be busy with the file before, so each choice waits until the button can
  // be used.
  const choose = async (text: string) => {
    await expect.element(button(/Upload Recipients/)).toHaveAttribute('aria-disabled', 'false');
    await userEvent.upload(document.querySelector('input[type=file]')!, new File([text], 'team.csv'));
  };
  // The headings are row 1. Cleo's address without quotation marks makes three cells for two
  // headings, and Dora's is empty.
  await choose('name,address\nCleo,3 Quay Row, Ellery\nDora,\n');
  await expect.element(page.getByText(/Row 2: more cells/)).toBeVisible();
  await expect.element(page.getByText('Row 3: no address.')).toBeVisible();
  expect(sent()).toEqual([]);

  await choose('name,address\nCleo,3 Quay Row\nDora,4 Quay Row\nEmil,5 Quay Row');
  await expect.element(page.getByText('3 recipients replace your 2')).toBeVisible();
  await button('Replace').click();
  await expect.element(field('Name', 3)).toHaveValue('Emil');
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
  expect(wizard.order.hasRecipients()).toBe(true);
});
