/** The beginning of a list, and in brackets how many there are besides. */
export const limitWithNumber = (list: readonly string[], limit: number): readonly string[] =>
  list.length > limit ? [...list.slice(0, limit), `(${list.length - limit})`] : list;
