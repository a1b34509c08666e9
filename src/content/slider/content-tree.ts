import type { ActionRequest } from '../../kit/actions/element-actions.service';

export interface PictureSize {
  readonly width: number;
  readonly height: number;
}

/** What a picture in a content tree says about itself. */
export interface ImageNodeParams {
  readonly id?: string | number;
  readonly merchant_id?: string | number;
  readonly track_views?: boolean;
  readonly title?: string;
  readonly show_title?: boolean;
  readonly show_placeholder?: boolean;
  readonly show_border?: boolean;
  /** For windows up to 800 px wide. */
  readonly image_url?: string | null;
  readonly desktop_image_url?: string | null;
  readonly dimensions_hash?: PictureSize | null;
  readonly desktop_dimensions_hash?: PictureSize | null;
  /** Share of the line in percent. */
  readonly width?: number | string | null;
  readonly desktop_width?: number | string | null;
  readonly height?: number | string | null;
  readonly desktop_height?: number | string | null;
}

/** One item of a container. */
export interface ContentNode {
  readonly type: string;
  readonly params: ImageNodeParams;
  readonly actions?: readonly ActionRequest[] | null;
}

/** A list, row or slider of nodes and of further containers. */
export interface ContentContainer {
  readonly type: string;
  readonly params?: Readonly<Record<string, unknown>> | null;
  readonly nodes?: readonly ContentNode[] | null;
  readonly containers?: readonly ContentContainer[] | null;
}
