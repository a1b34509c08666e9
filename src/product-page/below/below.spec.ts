/*
 * Checks in a real browser the two parts that stand below a product: the store's container and its
 * reviews. In the first group, `open` sets the configuration, starts recording requests and only
 * then shows the component. The answer is chosen from `objection` when a request arrives, so a
 * test can change it between two tries. `asked` reads the recorded options at the moment of the
 * call. The second group needs no server: it hands reviews straight to the component and drives
 * its interval with fake timers.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import type { GlobalConfig } from '../../core/configuration/global-config';
import { Product } from '../../core/models/product';
import type { ContainerRecord } from '../../core/rest/answers';
import { openPage, recordRequests, refusal, sampleProduct, show, success } from '../../core/testing';
import { ProductPageBrowseCategoriesComponent } from './product-page-browse-categories.component';
import { type StoreReview, StoreReviewsComponent } from './store-reviews.component';

/** Stands in for the element that shows content: it says the titles that it was given. */
class TitlesElement extends HTMLElement {
  set container({ containers }: ContainerRecord) {
    // Several titles would be joined by commas, and a record without containers gives an empty
    // text.
    this.textContent = (containers ?? []).map(({ params }) => params?.title).join();
  }
}
customElements.define('qz-elements.container', TitlesElement);

describe('what the store shows below a product', () => {
  const ale = sampleProduct('Ale', [{ option_id: 'small' }, { option_id: 'large' }]);
  const withOption = (id: string) => new Product(ale, id);

  /** Why the server refuses; the empty text takes everything. */
  let objection: string;
  let requests: ReturnType<typeof recordRequests>;
  const asked = () => requests.map(({ query }) => Object.fromEntries(query)['option_id']);

  const containerOf = (option: string | undefined): ContainerRecord => ({
    type: 'vertical_list',
    params: {},
    containers: [{ type: 'horizontal_list', params: { title: `Beside the ${option} one` } }],
  });

  const open = (space = 0, config: GlobalConfig = { productPageDisplayConfig: { showBrowseCategories: true } }) => {
    openPage(config);
    // The padding pushes the component down: with 3000 it starts outside the window, with 0
    // inside.
    document.body.style.paddingTop = `${space}px`;
    requests = recordRequests(({ query }) =>
      objection ? refusal(objection) : success(containerOf(Object.fromEntries(query)['option_id'])),
    );
    return show(ProductPageBrowseCategoriesComponent, { product: withOption('small'), merchantId: 412 });
  };

  beforeEach(() => {
    objection = '';
    // Vitest runs the function that beforeEach returns after the test, so the padding does not
    // reach the next one.
    return () => document.body.removeAttribute('style');
  });

  it('comes once the shopper gets there, and changes with the option, each asked for once', async () => {
    const { component, give } = open(3000);
    // The request goes out about a second after showing, without any scrolling, hence the longer
    // wait of up to 3000 ms.
    await vi.waitFor(() => expect(asked()).toEqual(['small']), 3000);
    await expect.element(page.getByText('Beside the small one')).not.toBeInTheDocument();
    window.scrollTo(0, 9000);
    await expect.element(page.getByText('Beside the small one')).toBeVisible();

    for (const option of ['large', 'small']) {
      give({ product: withOption(option) });
      component.fetchContainerForCurrentOption();
      await expect.element(page.getByText(`Beside the ${option} one`)).toBeVisible();
    }
    // Going back to 'small' adds no third request, as its first answer was kept.
    expect(asked()).toEqual(['small', 'large']);
  });

  it('is there for who went past it to the end of the page', async () => {
    const { element } = open(3000);
    const rest = document.createElement('div');
    // Makes the page go on below the component, so that scrolling to the end leaves it above the
    // window.
    rest.style.height = '3000px';
    element.after(rest);
    window.scrollTo(0, 9000);
    await expect.element(page.getByText('Beside the small one')).toBeInTheDocument();
    rest.remove();
  });

  it('says when it cannot be loaded, and asks again', async () => {
    objection = 'The shelf is being dusted';
    open();
    await expect.element(page.getByRole('alert')).toHaveTextContent('The shelf is being dusted');
    objection = '';
    await page.getByRole('button', { name: 'Try again' }).click();
    await expect.element(page.getByText('Beside the small one')).toBeVisible();
  });

  it('stays away where the store does not want it', async () => {
    const { element } = open(0, {});
    // The request goes out even without the setting, which only governs what is shown.
    await vi.waitFor(() => expect(asked()).toEqual(['small']), 3000);
    expect(element.textContent).toBe('');
  });
});

describe('the reviews of a store', () => {
  const review = (author_name: string, rating: number): StoreReview => ({
    author_name,
    rating,
    text: `I am ${author_name}`,
  });
  const shown = (name: string) => expect.element(page.getByText(`I am ${name}`));
  const circles = page.getByRole('button', { name: /^Review \d of/ });

  it('show the good ones in turn, not under the pointer, until one is asked for', async () => {
    // Only the interval is faked, and before the component starts it; the retries of
    // expect.element keep running on real timeouts.
    vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
    document.body.innerHTML = '<p>Elsewhere</p>';
    // A rating of 3 is below the limit of 4, so the places 0, 1 and 2 hold the ratings 5, 4.5 and
    // 4.
    const reviews = [review('Ana', 5), review('Gus', 3), review('Ida', 4.5), review('Lou', 4)];
    const { element, give } = show(StoreReviewsComponent, { reviews: JSON.stringify(reviews) });
    const stars = () => page.getByRole('img', { name: 'Rated with' });
    await shown('Ana').toBeVisible();
    await page.getByText('I am Ana').hover();
    vi.advanceTimersByTime(8000);
    await shown('Ana').toBeVisible();
    await page.getByText('Elsewhere').hover();
    vi.advanceTimersByTime(8000);
    await shown('Ida').toBeVisible();
    await expect.element(stars()).toHaveAccessibleName('Rated with 4.5 stars');
    await circles.nth(0).click();
    // Takes pointer and focus off the reviews, so that only the choice itself can keep the first
    // one there.
    await page.getByText('Elsewhere').click();
    vi.advanceTimersByTime(8000);
    await shown('Ana').toBeVisible();

    await circles.nth(2).click();
    // Unreadable text is expected to leave the last reviews and the chosen place as they were.
    give({ reviews: 'no JSON' });
    await shown('Lou').toBeVisible();
    // Two good reviews are left, so the chosen place 2 no longer exists and the display returns to
    // 0.
    give({ reviews: reviews.slice(0, 3) });
    await shown('Ana').toBeVisible();
    give({ reviews: JSON.stringify([review('Gus', 3)]) });
    await expect.element(page.getByRole('region', { name: 'Reviews' })).not.toBeInTheDocument();
    expect(element.textContent).toBe('');
    vi.useRealTimers();
  });
});
