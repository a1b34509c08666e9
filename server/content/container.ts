import type * as Answers from '../../src/core/rest/answers';

/** A piece of content with what stands in it. */
export const container = (
  id: string,
  type: string,
  title: string,
  nodes: readonly Answers.NodeRecord[],
  containers: readonly Answers.ContainerRecord[] = [],
): Answers.ContainerRecord => ({
  type,
  params: { id, title, show_container_title: title !== '' },
  nodes,
  containers,
});
