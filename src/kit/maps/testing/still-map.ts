/** For tests, after `sampleMaps`: maps with markers on them that take every call and draw nothing. */
export function stillMap(): void {
  const still = (members: object = {}) =>
    function () {
      return new Proxy(members, {
        get: (known, name) => (name in known ? known[name as keyof object] : () => undefined),
      });
    };
  Object.assign(window.google.maps, {
    Map: still({ getDiv: () => document.createElement('div') }),
    Marker: still(),
    OverlayView: still(),
    LatLngBounds: still(),
    Size: still(),
    event: { clearInstanceListeners: () => undefined },
  });
}
