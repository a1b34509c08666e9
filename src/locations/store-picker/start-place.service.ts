import { Injectable, inject } from '@angular/core';
import { VornNetService } from '../../core/rest/vorn-net.service';
import type { Position } from '../../kit/maps/maps.service';
import { positionOf } from '../../kit/maps/position-of';
import { Logger } from '../../shared/logger';
import { MapLocationService } from '../map/map-location.service';

/** The middle of the country, for want of anything better. */
export const DEFAULT_CENTER: Position = { lat: 39.5, lng: -98.35 };

/** Where the map of a picker begins. */
@Injectable({ providedIn: 'root' })
export class StartPlaceService {
  private readonly network = inject(VornNetService);
  private readonly location = inject(MapLocationService);

  /** Where the shopper has left the last map, or else where the server takes him to be. */
  async find(): Promise<Position> {
    const kept = this.location.getCenter();
    if (kept) return { lat: kept.lat, lng: kept.lng };
    try {
      const { latitude, longitude } = await this.network.getLocationData();
      return positionOf({ lat: latitude, lng: longitude }) ?? DEFAULT_CENTER;
    } catch (failure) {
      Logger.error('Nobody knows where the shopper is', failure);
      return DEFAULT_CENTER;
    }
  }
}
