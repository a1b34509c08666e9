/** A piece of content with what stands in it. */
export const container = (
  id: string,
  type: string,
  title: string,
  nodes: readonly unknown[],
  containers: readonly unknown[] = [],
) => ({
  type,
  params: { id, title, show_container_title: title !== '' },
  nodes,
  containers,
});
