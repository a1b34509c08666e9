export interface PaginationLink {
  /** Counted from 0. */
  readonly page: number;
  readonly name: 'previous-page' | 'next-page' | 'first-page' | 'last-page' | `pages-page-${number}`;
  readonly label: string;
}

export interface PagedList {
  readonly pages: number;
  readonly current: number;
  /** The list may go on after the last page that is known. */
  readonly isOpenEnded: boolean;
}

const numbered = (number: number, name: PaginationLink['name'] = `pages-page-${number}`): PaginationLink => ({
  page: number - 1,
  name,
  label: `Page ${number}`,
});

/** Numbers of the pages around the current one, which lead on from it in either direction. */
function neighbours({ pages, current, isOpenEnded }: PagedList): number[] {
  let numbers = [current, current + 1, current + 2];
  if (current < 1) numbers = [1, 2];
  else if (current >= pages - 2 && !isOpenEnded) numbers = [pages - 1, pages];
  return numbers.filter((number) => number >= 1 && number <= pages);
}

/** What stands in the row of page links, in order; nothing stands for a gap. */
export function paginationLinks(list: PagedList): (PaginationLink | undefined)[] {
  const { pages, current, isOpenEnded } = list;
  if (pages <= 0) return [];
  const hasMore = current < pages - 1;
  return [
    ...(current !== 0 ? [{ page: current - 1, name: 'previous-page', label: 'Previous page' } as const] : []),
    ...(current >= 2 && pages > 3 ? [numbered(1, 'first-page'), undefined] : []),
    ...neighbours(list).map((number) => numbered(number)),
    ...(isOpenEnded && hasMore ? [undefined] : []),
    ...(pages > 2 && current < pages - 2 ? [undefined, numbered(pages, 'last-page')] : []),
    ...(hasMore ? [{ page: current + 1, name: 'next-page', label: 'Next page' } as const] : []),
  ];
}
