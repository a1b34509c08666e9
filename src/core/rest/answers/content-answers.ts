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

/** One item of a container. What its parameters hold depends on its type. */
export interface NodeRecord {
  readonly type: string;
  readonly params: Readonly<Record<string, unknown>> & { readonly product?: ProductRecord };
  readonly actions?: readonly ActionRecord[] | null;
}

/** A tree of content: rows, tiles and sliders with their items. */
export interface ContainerRecord {
  readonly type: string;
  readonly params: Readonly<Record<string, unknown>> & {
    readonly title?: string;
    readonly product_group?: ProductGroup | null;
  };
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

export interface Deals {
  readonly promotion_count: number;
  readonly promotions: readonly {
    readonly title?: string;
    readonly subtitle?: string;
    /** Missing for a deal of a fixed amount. */
    readonly percentage?: number | null;
    readonly theme_params?: Readonly<Record<string, unknown>> | null;
    readonly action?: ActionRecord | null;
  }[];
}

export interface EventRecord {
  readonly id: Identifier;
  readonly title: string;
  readonly slug?: string;
  readonly image?: string | null;
  readonly description?: string | null;
  readonly start_time?: string;
  readonly end_time?: string;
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
  readonly participating_merchants?: readonly {
    readonly id: Identifier;
    readonly name?: string;
    readonly address?: unknown;
  }[];
  readonly product_ids?: readonly Identifier[];
  readonly products_container?: ContainerRecord | null;
  readonly tickets_count?: number;
  readonly event_tickets_config?: {
    readonly enable?: boolean;
    readonly ticket_price?: number;
    readonly available_tickets?: number;
    readonly free_event?: boolean;
    readonly show_in_sf?: boolean;
  } | null;
  /** Under which orders of its tickets are filed. */
  readonly loose_reference?: string;
}
