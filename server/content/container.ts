import type * as Answers from '../../src/core/rest/answers';

/** A piece of content with what stands in it. */
export const container = (
  id: string,
  type: string,
  title: string,
  nodes: readonly Answers.NodeRecord[],
  containers: readonly Answers.ContainerRecord[] = [],
  params: Answers.ContainerParams = {},
): Answers.ContainerRecord => ({
  type,
  params: { id, title, show_container_title: title !== '', ...params },
  nodes,
  containers,
});

/** What leads to a page when it is clicked. */
export const linkTo = (url: string): Answers.ActionRecord => ({ type: 'openURL', params: { url } });
