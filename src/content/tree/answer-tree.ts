import type { ActionRecord, ContainerRecord, NodeParams, NodeRecord, PictureSize } from '../../core/rest/answers';
import { isOwnPage, isOwnPicture, leadsAstray } from '../../kit/html/own-sites';
import { findAction } from '../../shared/actions';
import { isRecord } from '../../shared/is-record';

const LISTS = ['vertical_list', 'horizontal_list', 'tiles', 'slider'];
/** Nobody can read a tree that is deeper. */
const LEVELS = 6;

/** Actions that open something. All others change the cart, the store or the page. */
const OPENING = [
  ...['openProduct', 'openProductSearch', 'openProducts', 'openProductsQuery'],
  ...['openCategory', 'openBasicCategory', 'openEvent', 'openURL'],
];

const recordsOf = <T>(value: readonly T[] | null | undefined): readonly T[] =>
  Array.isArray(value) ? (value as readonly T[]).filter(isRecord) : [];

const textOf = (value: unknown): string | undefined => (typeof value === 'string' && value ? value : undefined);

/** Cards write some fields of a product as markup, styles or addresses: these hold nothing but words and own places. */
function plainly(value: unknown): unknown {
  if (typeof value === 'string') {
    const words = value.replace(/<[^>]*>?/g, '');
    return leadsAstray(words) ? '' : words;
  }
  if (Array.isArray(value)) return value.map(plainly);
  if (!isRecord(value)) return value;
  return Object.fromEntries(
    Object.entries(value).flatMap(([key, part]) => (key === 'style' ? [] : [[key, plainly(part)]])),
  );
}

function actionsOf(actions: readonly ActionRecord[] | null | undefined): readonly ActionRecord[] {
  return recordsOf(actions).flatMap(({ type, params }): readonly ActionRecord[] => {
    const name = findAction(type)?.name;
    if (!name || !OPENING.includes(name)) return [];
    if (name === 'openURL' && !isOwnPage(params?.['url'])) return [];
    return [{ type: name, params: isRecord(params) ? (plainly(params) as typeof params) : {} }];
  });
}

const sizeOf = (size: PictureSize | null | undefined): PictureSize | null =>
  isRecord(size) ? { width: Number(size.width), height: Number(size.height) } : null;

/** What each type of item may show. */
const CONTENTS: Readonly<Record<string, (params: NodeParams) => NodeParams | undefined>> = {
  product: ({ product }) => (isRecord(product) ? { product: plainly(product) as typeof product } : undefined),
  image: ({ image_url: narrow, desktop_image_url: wide, dimensions_hash, desktop_dimensions_hash, ...params }) => {
    const pictures = {
      image_url: isOwnPicture(narrow) ? narrow : null,
      desktop_image_url: isOwnPicture(wide) ? wide : null,
    };
    if (!pictures.image_url && !pictures.desktop_image_url) return undefined;
    return {
      ...pictures,
      dimensions_hash: sizeOf(dimensions_hash),
      desktop_dimensions_hash: sizeOf(desktop_dimensions_hash),
      show_title: params.show_title === true,
    };
  },
  text: ({ text }) => (textOf(text) ? { text, is_answer: true } : undefined),
};

function nodeOf({ type, params, actions }: NodeRecord): readonly NodeRecord[] {
  const content = Object.hasOwn(CONTENTS, type) && isRecord(params) ? CONTENTS[type]!(params) : undefined;
  if (!content) return [];
  const { width, height, desktop_width, desktop_height, right_space, border_radius } = params;
  const look = { width, height, desktop_width, desktop_height, right_space, border_radius };
  return [{ type, params: { ...look, title: textOf(params.title), ...content }, actions: actionsOf(actions) }];
}

/**
 * The part of a content tree that a language model may show. It has read reviews and descriptions, which strangers write,
 * so it gets products, pictures of the shop and words, and what is clicked opens something and does nothing else.
 */
export function answerTree({ type, params, nodes, containers }: ContainerRecord, levels = LEVELS): ContainerRecord {
  const inside = levels > 1 ? recordsOf(containers).filter((container) => LISTS.includes(container.type)) : [];
  return {
    type,
    params: {
      title: textOf(params?.title),
      subtitle: textOf(params?.subtitle),
      show_container_title: params?.show_container_title,
      center_container_title: params?.center_container_title === true,
      actions: actionsOf(params?.actions),
    },
    nodes: recordsOf(nodes).flatMap(nodeOf),
    containers: inside.map((container) => answerTree(container, levels - 1)),
  };
}

const hasItems = ({ nodes, containers }: ContainerRecord): boolean =>
  Boolean(nodes?.length) || (containers ?? []).some(hasItems);

/** Whether something of an answer can be shown. It may be anything. */
export function showsAnswer(answer: unknown): answer is ContainerRecord {
  try {
    return isRecord(answer) && LISTS.includes(answer['type'] as string) && hasItems(answerTree(answer as never));
  } catch {
    // Nested so deep that it can't be read.
    return false;
  }
}
