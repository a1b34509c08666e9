import type { ProductRecord } from '../../models/product-record';
import type { ActionRecord, Identifier } from './common';

export interface StoreTerms {
  readonly url?: string | null;
  readonly custom_section?: string | null;
}

export interface ContentPage {
  readonly page_slug?: string;
  readonly page_title?: string;
  readonly html_container?: { readonly html_content?: string };
}

export interface ProductGroup {
  readonly id: Identifier;
  /** May hold simple markup. */
  readonly group_name?: string;
  readonly group_name_slug?: string;
}

export interface PictureSize {
  readonly width: number;
  readonly height: number;
}

/** A number is a share in percent, a text any length of a style sheet. */
type Size = number | string | null;

/** What an item says about itself. Sizes and looks count for every type, the rest for the types that are named. */
export interface NodeParams {
  readonly id?: Identifier;
  readonly width?: Size;
  readonly height?: Size;
  /** These hold in windows wider than 480 pixels. */
  readonly desktop_width?: Size;
  readonly desktop_height?: Size;
  /** In pixels. */
  readonly right_space?: number | null;
  readonly box_shadow?: string | null;
  readonly border_radius?: string | null;
  /** The store wants to know who saw it. */
  readonly track_views?: boolean;
  readonly title?: string | null;
  readonly show_title?: boolean;
  readonly show_placeholder?: boolean;
  readonly show_border?: boolean;
  /** The store of a banner. */
  readonly merchant_id?: Identifier;

  /** Pictures for windows up to 800 px wide, and for wider ones. */
  readonly image_url?: string | null;
  readonly desktop_image_url?: string | null;
  readonly dimensions_hash?: PictureSize | null;
  readonly desktop_dimensions_hash?: PictureSize | null;

  /** Of an event. */
  readonly current_image_url?: string | null;
  readonly banner_text?: string | null;
  readonly start_time?: string | null;
  readonly end_time?: string | null;

  /** Of a brand. */
  readonly logo_url?: string | null;
  readonly product_count?: number;

  readonly product?: ProductRecord;
  /** Markup that the store wrote, or a language model. */
  readonly text?: string | null;
  readonly is_answer?: boolean;
  readonly promotion?: DealRecord | null;
}

/** One item of a container. What its parameters hold depends on its type. */
export interface NodeRecord {
  readonly type: string;
  readonly params: NodeParams;
  readonly actions?: readonly ActionRecord[] | null;
}

export interface ContainerParams {
  readonly id?: Identifier;
  readonly title?: string | null;
  readonly subtitle?: string | null;
  /** A colour, or the name of a class of the store's colours. */
  readonly title_color?: string | null;
  readonly subtitle_color?: string | null;
  /** Only `true` counts, as a text in any letter case too. */
  readonly show_container_title?: boolean | string | number | null;
  /** The title leads where the actions do, in the place of a button. */
  readonly center_container_title?: boolean;
  readonly actions?: readonly ActionRecord[] | null;
  /** "product_list" for the products of a group. */
  readonly container_role?: string | null;
  readonly product_group?: ProductGroup | null;
  /** Of the first container in a slider: it opens the page. */
  readonly is_hero?: boolean | null;
}

/** A tree of content: lists, rows, tiles and sliders with their items. */
export interface ContainerRecord {
  readonly type: string;
  readonly params?: ContainerParams | null;
  readonly nodes?: readonly NodeRecord[] | null;
  readonly containers?: readonly ContainerRecord[] | null;
}

export interface ContainerFeed {
  readonly container: ContainerRecord;
  /** Asks for the next batch. */
  readonly cursor?: string | null;
}

export interface PopupRecord {
  readonly key: string;
  readonly id: Identifier;
  readonly cooldown_days?: number;
  /** 0 for no limit. */
  readonly occurrence_limit_per_person?: number;
  readonly timeout_in_seconds?: number;
  readonly rendered_html_template?: string;
}

export interface DealRecord {
  readonly title?: string;
  readonly subtitle?: string;
  /** Missing for a deal of a fixed amount. */
  readonly percentage?: number | null;
  readonly theme_params?: {
    /** Address of a drawing. */
    readonly icon?: string | null;
    readonly badge?: string | null;
    readonly button_label?: string | null;
  } | null;
  readonly action?: ActionRecord | null;
}

export interface Deals {
  readonly promotion_count: number;
  readonly promotions: readonly DealRecord[];
}

export interface EventRecord {
  readonly id: Identifier;
  readonly title: string;
  readonly slug?: string;
  readonly image?: string | null;
  readonly description?: string | null;
  readonly start_time?: string;
  readonly end_time?: string | null;
  readonly all_day?: boolean;
  /** Without it tickets are sold until the end. */
  readonly sale_end_date?: string | null;
  readonly sold_out?: boolean;
  /** Where it takes place, when no store takes part. */
  readonly store_name?: string | null;
  readonly address?: unknown;
  readonly email?: string | null;
  readonly phone_number?: string | null;
  readonly url?: string | null;
  readonly online_event_url?: string | null;
  readonly participating_merchants?:
    | readonly {
        readonly id: Identifier;
        readonly name?: string;
        readonly timezone?: string | null;
        readonly address?: unknown;
      }[]
    | null;
  readonly product_ids?: readonly Identifier[] | null;
  readonly products_container?: ContainerRecord | null;
  readonly tickets_count?: number;
  readonly event_tickets_config?: {
    readonly enable?: boolean;
    readonly ticket_price?: number | null;
    readonly available_tickets?: number | null;
    /** Whatever price stands beside it. */
    readonly free_event?: boolean | null;
    readonly show_in_sf?: boolean;
  } | null;
  /** Under which orders of its tickets are filed. */
  readonly loose_reference?: string;
}

/** An entry of a store's menu of categories. */
export interface HeaderCategory {
  readonly title: string;
  /** Names of the selections that hold its products. */
  readonly views?: readonly string[] | null;
  readonly basic_categories?: readonly string[] | null;
}
