import type { ListPage, ListQuestion } from './list-definition';
import type { ListRecord, ListSelection } from './list-selection';

const AT_ONCE = 50;

/** Loads all chosen records, page by page: the server gives no more than a page at once. */
export async function loadChosen<R extends ListRecord>(
  selection: ListSelection<R>,
  sort: string,
  fetch: (question: ListQuestion) => Promise<ListPage<R>>,
): Promise<readonly R[]> {
  const found: R[] = [];
  for (const criteria of selection.criteria()) {
    for (let skip = 0, total = 1; skip < total; skip += AT_ONCE) {
      const page = await fetch({ criteria, sort, skip, limit: AT_ONCE });
      found.push(...page.rows);
      total = page.total;
    }
  }
  return found;
}
