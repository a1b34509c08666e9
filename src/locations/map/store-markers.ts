/*
 * Keeps one map marker for each store id and brings them in line with every list that show
 * receives. New stores get a marker, known ones are told only of a changed place, label or
 * picture, and those no longer listed lose theirs. What was last told to a marker is kept beside
 * it, as the measure for the next comparison.
 */
import type { Identifier } from '../../core/models/product-record';
import { positionOf } from '../../kit/maps/position-of';
import type { StoreRecord } from '../store/store-record';

export interface MarkerLook {
  readonly label: string;
  /** The address of its picture; without one it is the map's own pin. */
  readonly picture?: string;
}

interface ShownMarker {
  readonly marker: google.maps.Marker;
  /**
   * The latest record for this id, which a click hands on.
   */
  business: StoreRecord;
  label: string;
  picture?: string;
}

const SIZE = 50;

/**
 * The stores on a map. Markers are plain objects of the map, hundreds of which cost less than a few components, and
 * only what has changed about them is told to the map.
 */
export class StoreMarkers {
  private readonly shown = new Map<Identifier, ShownMarker>();

  constructor(
    private readonly map: google.maps.Map,
    private readonly onClick: (business: StoreRecord) => void,
  ) {}

  show(businesses: readonly StoreRecord[], lookOf: (business: StoreRecord, index: number) => MarkerLook): void {
    // Begins with all ids on the map and loses each one that is met in the list. With 1, 2 and 3
    // shown and 2, 3 and 4 given, 4 is added and 1 is left over to be removed.
    const gone = new Set(this.shown.keys());
    for (const [index, business] of businesses.entries()) {
      const position = positionOf(business);
      // A store without a position is not struck from gone, so a marker it had before disappears.
      if (!position) continue;
      gone.delete(business.id);
      const { label, picture } = lookOf(business, index);
      const present = this.shown.get(business.id);
      if (!present) {
        this.add(business, position, { label, picture });
        continue;
      }
      // Records are compared by identity: a new object for the same id sets the position again,
      // even to the same place.
      if (present.business !== business) present.marker.setPosition(position);
      if (present.label !== label) present.marker.setLabel(label);
      if (present.picture !== picture) present.marker.setIcon(icon(picture));
      Object.assign(present, { business, label, picture });
    }
    for (const id of gone) this.remove(id);
  }

  of(business: StoreRecord): google.maps.Marker | undefined {
    return this.shown.get(business.id)?.marker;
  }

  clear(): void {
    // A Map allows its entries to be deleted while its keys are walked.
    for (const id of this.shown.keys()) this.remove(id);
  }

  private add(business: StoreRecord, position: google.maps.LatLngLiteral, { label, picture }: MarkerLook): void {
    const { map } = this;
    const title = business.name;
    const options = { map, position, title, label, icon: icon(picture), draggable: false, optimized: true };
    const shown: ShownMarker = { marker: new google.maps.Marker(options), business, label, picture };
    // Reads the record at the time of the click, since show may have replaced it after the marker
    // was made.
    shown.marker.addListener('click', () => this.onClick(shown.business));
    this.shown.set(business.id, shown);
  }

  private remove(id: Identifier): void {
    const { marker } = this.shown.get(id) ?? {};
    if (!marker) return;
    google.maps.event.clearInstanceListeners(marker);
    marker.setMap(null);
    this.shown.delete(id);
  }
}

/**
 * Null gives a marker back the map's own pin when its picture goes away.
 */
const icon = (url: string | undefined): google.maps.Icon | null =>
  url ? { url, size: new google.maps.Size(SIZE, SIZE), scaledSize: new google.maps.Size(SIZE, SIZE) } : null;
