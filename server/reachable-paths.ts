const takesAll = (earlier: readonly string[], later: readonly string[]): boolean =>
  earlier.length === later.length && earlier.every((piece, index) => piece.startsWith(':') || piece === later[index]);

/** Paths in the order in which they are asked. One that an earlier one hides would never answer, so it is refused. */
export class ReachablePaths {
  readonly #paths: string[] = [];

  add(path: string): void {
    const hiding = this.#paths.find((earlier) => takesAll(earlier.split('/'), path.split('/')));
    if (hiding) throw new Error(`"${path}" would never answer: "${hiding}" comes first and takes all its requests.`);
    this.#paths.push(path);
  }
}
