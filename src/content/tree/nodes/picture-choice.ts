import type { NodeParams, PictureSize } from '../../../core/rest/answers';
import { windowWidth } from '../../../core/utilities/window-width';

/** Up to this width a window gets the pictures for phones. */
const PHONE_WIDTH = 800;

export const isPhoneWindow = (): boolean => windowWidth() <= PHONE_WIDTH;

/** A phone never gets the wide picture: its text would be too small to read. */
export const pictureFor = (picture: NodeParams): string | undefined =>
  (!isPhoneWindow() && picture.desktop_image_url) || picture.image_url || undefined;

export const pictureSize = (picture: NodeParams): PictureSize | undefined =>
  (!isPhoneWindow() && picture.desktop_dimensions_hash) || picture.dimensions_hash || undefined;
