import { Pipe, PipeTransform } from '@angular/core';

/** A badge of a product as the server sends it: an award, a discount, the group that the product belongs to. */
export interface BadgeRecord {
  readonly label?: string;
  readonly group_label?: string;
  readonly value?: unknown;
  readonly group_name?: string;
  /** Names the group's page. */
  readonly group_name_slug?: string;
  readonly badge_html?: string;
  readonly mini_badge_html?: string;
  readonly [key: string]: unknown;
}

type Badge = BadgeRecord | null | undefined;

const LONGEST_VALUE = 25;

const valueOf = (badge: Badge): string | undefined => (badge?.value ? String(badge.value) : badge?.group_name);

/** The short text of a badge. */
@Pipe({ name: 'badgeLabel' })
export class BadgeLabelPipe implements PipeTransform {
  transform(badge: Badge): string | undefined {
    const label = badge?.label || badge?.group_label;
    if (label) return label;
    const value = valueOf(badge);
    return value && value.length > LONGEST_VALUE ? `${value.slice(0, LONGEST_VALUE)}...` : value;
  }
}

/** The whole text of a badge, for its tooltip. */
@Pipe({ name: 'badgeValue' })
export class BadgeValuePipe implements PipeTransform {
  transform(badge: Badge): string | undefined {
    return valueOf(badge);
  }
}
