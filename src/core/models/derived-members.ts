/**
 * Lets code assign to members that a model works out itself: nothing happens, and no error is raised. Records are
 * copied onto models, and older screens write fields such as a price.
 */
export function ignoreAssignments(prototype: object): void {
  for (const [name, member] of Object.entries(Object.getOwnPropertyDescriptors(prototype))) {
    if (member.get && !member.set) Object.defineProperty(prototype, name, { ...member, set: () => undefined });
  }
}
