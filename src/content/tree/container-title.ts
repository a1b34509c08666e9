import type { ContainerRecord } from '../../core/rest/answers';

/** The server says it as a flag or as a word, in any letter case. */
export const isTitleShown = (container: ContainerRecord | null | undefined): boolean =>
  String(container?.params?.show_container_title).toLowerCase() === 'true';

/** A colour, or the class that stands for one of the store's own. */
export const titleLook = (color: string | null | undefined): { readonly color?: string; readonly class: string } =>
  color?.includes('qz-') ? { class: /^[\w-]+$/.test(color) ? color : '' } : { color: color || undefined, class: '' };
