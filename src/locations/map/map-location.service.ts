import { Injectable, signal } from '@angular/core';
import type { Position } from '../../kit/maps/maps.service';

/** The part of the world that a picker's map shows. */
export interface MapCenter extends Position {
  readonly zoom?: number;
  /** Metres from the middle to the upper right corner. */
  readonly radius?: number;
}

/** Where the shopper has left the map. A picker that is opened again begins there. */
@Injectable({ providedIn: 'root' })
export class MapLocationService {
  private readonly kept = signal<MapCenter | undefined>(undefined);
  /** For whoever follows it. */
  readonly center = this.kept.asReadonly();

  updateCenter(center?: MapCenter): void {
    this.kept.set(center);
  }

  getCenter(): MapCenter | undefined {
    return this.kept();
  }

  /** The position alone, as requests name it. */
  latlng(): Partial<Position> {
    const { lat, lng } = this.kept() ?? {};
    return { ...(lat !== undefined && { lat }), ...(lng !== undefined && { lng }) };
  }
}
