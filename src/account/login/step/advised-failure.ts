/** What went wrong, and what the store says to that in markup of its own, such as whom to call. */
export class AdvisedFailure extends Error {
  constructor(
    words: string,
    readonly advice: string,
  ) {
    super(words);
  }
}
