/*
 * Drives the list page in a browser through a small host component, whose `fetch` serves numbered
 * bottles from an array in memory. `openCellar` sets the address, fills the array, forgets earlier
 * calls and then shows the host. The tests press what a user would press and check the rows, the
 * requests and what the `Take` action was given. The array and the mocks are shared by the whole
 * module, so a test that changes them midway affects only the loads that follow.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { CustomerManager } from '../../../core/customer/customer-manager';
import { CustomerModel } from '../../../core/models/customer';
import { openPage, show } from '../../../core/testing';
import { ProfilePageService } from '../../../kit/navigation/profile-page.service';
import { tellOfPurchase } from '../../../shared/purchases';
import type { ListPage, ListQuestion, ResourceListDefinition } from '../list-definition';
import { ListSelection } from '../list-selection';
import type { ListFilter } from '../search/list-filter';
import { SearchParamsService } from '../search/search-params.service';
import { ResourceListPageComponent } from './resource-list-page.component';

interface Bottle {
  readonly id: number;
}

/**
 * The option and the range both write the predicate `filled_on_gt`, and only one of them can be
 * active. As `filled_on` does not end in `_at`, its days are counted in UTC, so the expected
 * bounds don't depend on the time zone of the machine.
 */
const FILTERS: readonly ListFilter[] = [
  {
    label: 'Filled',
    key: 'filled_on_gt',
    singleValue: true,
    options: [
      { label: 'This Month', key: 'today month' },
      { label: 'Custom Range', key: 'custom', type: 'dateSelector', field: 'filled_on' },
    ],
  },
];

/** A cellar with numbered bottles. */
let cellar: readonly Bottle[] = [];
const bottles = (count: number): readonly Bottle[] => Array.from({ length: count }, (_, place) => ({ id: place + 1 }));
const taken = vi.fn();
let dismissQuestion: (answer?: unknown) => void;
const fetch = vi.fn(({ skip, limit, criteria }: ListQuestion): Promise<ListPage<Bottle>> => {
  // An empty text is part of every number and finds them all, while "25" finds only #25 among 30
  // bottles. The sort order is ignored.
  const found = cellar.filter(({ id }) => String(id).includes(String(criteria['number_cont'])));
  // The total counts what was found before the page is cut out, because the list works out its
  // last page from it.
  return Promise.resolve({ rows: found.slice(skip, skip + limit), total: found.length });
});

@Component({
  selector: 'qz-cellar',
  imports: [ResourceListPageComponent],
  template: `
    <qz-resource-list-page [list]="list">
      <ng-template let-bottle let-isChecked="isChecked" let-toggle="toggle">
        <td>
          <label
            ><input #box type="checkbox" [checked]="isChecked" (change)="toggle(box.checked)" />#{{ bottle.id }}</label
          >
        </td>
      </ng-template>
    </qz-resource-list-page>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class CellarComponent {
  private readonly search = new SearchParamsService(FILTERS, 'number_cont');
  /**
   * Shares the search with the list, since the criteria for "all" are read from it at the moment
   * they are asked for.
   */
  private readonly selection = new ListSelection<Bottle>(this.search);
  protected readonly list: ResourceListDefinition<Bottle> = {
    fetch,
    resourceType: 'bottle',
    headers: [{ name: 'Number', key: 'number' }],
    searchParamsService: this.search,
    selection: this.selection,
    actions: [
      {
        name: 'Take',
        icon: { icon: [1, 1, [], '', ''] } as never,
        disabled: (chosen) => !chosen.length,
        // Records both the loaded records and the criteria, which differ once everything found is
        // chosen.
        action: (chosen) => taken(chosen, this.selection.criteria()),
      },
      {
        name: 'Pay',
        icon: { icon: [1, 1, [], '', ''] } as never,
        hidden: true,
        disabled: (chosen) => !chosen.length,
        // Stays pending until the test calls `dismissQuestion`, like a question that waits for its
        // answer.
        action: () => new Promise((settle) => (dismissQuestion = settle)),
      },
    ],
  };
}

function openCellar(count: number, query = '') {
  openPage({}, `/profile?section=cellar${query}`);
  cellar = bottles(count);
  // Forgets the calls but keeps an answer queued with a `Once` method, so a test may queue one
  // before it opens the cellar.
  fetch.mockClear();
  taken.mockClear();
  return show(CellarComponent);
}

const button = (name: string) => page.getByRole('button', { name, exact: true });
/**
 * Without `exact`, "#1" would also match "#13".
 */
const box = (name: string) => page.getByRole('checkbox', { name, exact: true });

it('waits until a merchant’s page knows its store, and keeps nothing of somebody else', async () => {
  window.qzGlobalConfig = {};
  cellar = bottles(2);
  fetch.mockClear();
  await show(CellarComponent).settled();
  expect(fetch).not.toHaveBeenCalled();
  openPage();
  const customers = TestBed.inject(CustomerManager);
  customers.updateCustomer(Object.assign(new CustomerModel({ id: 5 }), { isReady: true }));
  await box('#2').click();

  // Has to be queued before the customer changes, because that change starts the next search at
  // once.
  fetch.mockRejectedValueOnce({ errors: 'Please sign in' });
  customers.updateCustomer(Object.assign(new CustomerModel(), { isReady: true }));
  await expect.element(button('Try again')).toBeVisible();
  await expect.element(box('#2')).not.toBeInTheDocument();
  await expect.element(page.getByText('is selected')).not.toBeInTheDocument();
});

it('what is chosen holds over pages and searches; all that was found does not', async () => {
  openCellar(30);
  await box('#2').click();
  await page.getByRole('link', { name: 'Next page' }).click();
  await box('#13').click();
  await page.getByRole('searchbox').fill('25');
  await box('#25').click();
  await button('Take').click();
  // The records come in the order in which the list brought them, and three ids fit into a single
  // request.
  expect(taken).toHaveBeenLastCalledWith([{ id: 2 }, { id: 13 }, { id: 25 }], [{ m: 'and', id_in: [2, 13, 25] }]);

  await userEvent.clear(page.getByRole('searchbox'));
  // #1 is not among the results for "25", so seeing it means that the whole list is back.
  await expect.element(box('#1')).toBeVisible();
  await button('Select all 30 bottles').click();
  await expect.element(page.getByText(/All 30 bottles are selected/)).toBeVisible();
  await button('Take').click();
  // Only the ten rows of the first page are known as records, but the criteria are those of the
  // search and cover all 30.
  expect(taken).toHaveBeenLastCalledWith(bottles(10), [{ m: 'and', number_cont: '' }]);
  await page.getByRole('link', { name: 'Next page' }).click();
  await expect.element(box('#11')).toBeChecked();
  await page.getByRole('searchbox').fill('3');
  // A new search drops "all" as soon as the text changes, before its results arrive.
  await expect.element(button('Take')).toBeDisabled();
  await expect.element(box('#3')).not.toBeChecked();
});

it('shows anew, with nothing chosen, what may have been paid in a panel over the page', async () => {
  openCellar(3);
  await box('#1').click();
  // Changed before the purchase is told, as hearing of it clears the choice and loads again.
  cellar = bottles(2);
  tellOfPurchase();
  await expect.element(box('#3')).not.toBeInTheDocument();
  await expect.element(box('#1')).not.toBeChecked();
  await expect.element(button('Take')).toBeDisabled();
});

it('gives the focus back to the button whose question was dismissed', async () => {
  openCellar(3);
  await box('#2').click();
  await button('Pay (1)').click();
  await expect.element(button('Pay (1)')).toBeDisabled();
  dismissQuestion();
  await expect.element(button('Pay (1)')).toHaveFocus();
});

it('keeps the first row in view when pages get longer, and shows the last page in the place of one that is gone', async () => {
  // Pages count from 0 in the address: page 4 with 10 rows skips 40 and starts at #41.
  openCellar(60, '&page=4');
  await expect.element(box('#41')).toBeVisible();
  await button('Results per page 10').click();
  await page.getByRole('menuitemradio', { name: '25' }).click();
  // The new page is floor(4 * 10 / 25) = 1, which skips 25 and shows #26 to #50, with #41 still
  // among them.
  await expect.element(box('#26')).toBeVisible();
  await expect.element(box('#41')).toBeVisible();

  cellar = bottles(20);
  await button('Number').click();
  await button('Number').click();
  await expect.element(page.getByRole('columnheader', { name: 'Number' })).toHaveAttribute('aria-sort', 'ascending');
  // Sorting goes back to page 0, where all 20 bottles fit into 25 rows.
  await expect.element(box('#20')).toBeVisible();
});

it('is filtered once the filters are applied, and no sooner', async () => {
  openCellar(3);
  const dialog = page.getByRole('dialog', { name: 'Filters' });
  await button('Filters').click();
  await dialog.getByRole('checkbox', { name: 'This Month' }).click();
  // Closing the dialog without applying discards the choice made in it.
  await userEvent.keyboard('{Escape}');
  await expect.element(dialog).not.toBeInTheDocument();
  await expect.element(page.getByText('Active filters')).not.toBeInTheDocument();

  await button('Filters').click();
  await dialog.getByRole('checkbox', { name: 'This Month' }).click();
  await dialog.getByLabelText('Start Date').fill('2026-03-01');
  // A date chooses the custom range, and with `singleValue` the other option has to make room.
  await expect.element(dialog.getByRole('checkbox', { name: 'This Month' })).not.toBeChecked();
  await dialog.getByRole('button', { name: 'Apply Filters' }).click();
  await expect.element(button('Remove Custom Range')).toBeVisible();
  // The server leaves the bound itself out, so it lies one millisecond before March 1 in UTC.
  // There is no upper bound because the last day stayed empty.
  const criteria = { m: 'and', number_cont: '', filled_on_gt: '2026-02-28T23:59:59.999Z' };
  // The search starts only after a pause, so the last call is polled for.
  await expect.poll(() => fetch.mock.lastCall?.[0].criteria).toEqual(criteria);
  await button('Remove Custom Range').click();
  await expect.element(button('Filters')).toHaveFocus();
  await expect.poll(() => fetch.mock.lastCall?.[0].criteria).toEqual({ m: 'and', number_cont: '' });
});

it('a link to a page that is gone shows the last one', async () => {
  // Page 7 skips 70 of 12 bottles and comes back empty, but with the total. The last page is
  // ceil(12 / 10) - 1 = 1, which is loaded instead and captioned "Page 2".
  openCellar(12, '&page=7');
  await expect.element(box('#11')).toBeVisible();
  await expect.element(page.getByRole('link', { name: 'Page 2' })).toHaveAttribute('aria-current', 'page');
});

it('says that it could not load, which is not the same as nothing found', async () => {
  fetch.mockRejectedValueOnce('The cellar is locked');
  openCellar(0);
  await expect.element(page.getByRole('alert')).toHaveTextContent('The cellar is locked');
  // The rejection was queued for one call only, so this attempt gets the empty cellar.
  await button('Try again').click();
  await expect.element(page.getByText('No search results found')).toBeVisible();
});

it('once it is left, neither a search that waits nor a late answer touches what comes next', async () => {
  const profile = TestBed.inject(ProfilePageService);
  let answer!: (answer: ListPage<Bottle>) => void;
  const cellarPage = openCellar(12, '&page=1');
  await expect.element(box('#11')).toBeVisible();
  // Holds back the answer for the previous page, so that it can arrive after the list is gone.
  fetch.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  await page.getByRole('link', { name: 'Previous page' }).click();
  // Starts the pause before a search, which is still running when the page is removed.
  await page.getByRole('searchbox').fill('1');
  cellarPage.remove();
  window.history.replaceState(null, '', '/profile?section=users&page=3');
  profile.setItemsCount(7);
  answer({ rows: [], total: 99 });
  // Longer than the search pause of 500 ms, so a search that was still waiting would have run by
  // now.
  await new Promise((resolve) => setTimeout(resolve, 600));
  // The two calls are the first page shown and the previous one. Had the late answer counted, the
  // number of items would be 99 instead of 7.
  expect(fetch).toHaveBeenCalledTimes(2);
  expect([profile.itemsCount, window.location.search]).toEqual([7, '?section=users&page=3']);
});
