/* Two frames of the shop: a bar with the reader's store, and the list from which he chooses it. */
const { shop, webId } = document.body.dataset;
const place = (name) => document.getElementById(`ostrel-multi-store-picker-${name}`);
const [list, backdrop] = [place('list-stores-iframe-container'), place('list-stores-backdrop')];
const onMap = document.getElementById('on-a-map');
const KEY = 'my-store';

/**
 * The element's id gives the iframe its id, and the route becomes the frame's hash. Later calls of
 * updateLocationHash move the same frame to another view.
 */
const frame = (name, element, route) =>
  new ostrelWidget.BaseWidget({
    name,
    element,
    iframe_id: `${element.id}-frame`,
    widget_url: `${shop}/multi_store_picker.html`,
    widget_url_hash: `#/widget/${route}`,
    initialization_params: { disable_location_hash_sync: true },
  });

/**
 * Leaving out isFirst also removes the initial position, so only the first, unasked showing has
 * it.
 */
function showList(isShown, isFirst = false) {
  list.classList.toggle('initial-position', isFirst);
  for (const part of [list, backdrop]) part.classList.toggle('show', isShown);
}

function showStore({ id, name }) {
  const link = document.createElement('a');
  link.href = `${shop}/shop?store=${encodeURIComponent(id)}`;
  link.textContent = `See what ${name} has`;
  document.getElementById('chosen-store').replaceChildren(link);
}

function addPicker() {
  let loaded = [];
  const known = JSON.parse(localStorage.getItem(KEY));
  const bar = frame(
    'MultiStorePickerCurrentStore',
    place('current-store-iframe-container'),
    `current/${known?.id ?? 'missing'}`,
  );
  // The handler may name stores before its declaration because it runs later. It resets the route
  // first, since the frame may still show the map.
  bar.registerCall('changeStore', () => {
    stores.updateLocationHash(`#/widget/list/${webId}`);
    showList(true);
  });
  const stores = frame('MultiStorePickerListStores', list, `list/${webId}?show_initial_selection=${!known}`);
  // The name comes from the loaded list, so loadedStores must have delivered this id before a
  // choice arrives.
  stores.registerCall('setCurrentStore', ({ merchant: { id } }) => {
    const { name } = loaded.find((store) => store.id === id);
    localStorage.setItem(KEY, JSON.stringify({ id, name }));
    bar.updateLocationHash(`#/widget/current/${id}`);
    showStore({ id, name });
    showList(false);
  });
  // The map button appears only now because its route needs these ids.
  stores.registerCall('loadedStores', (merchants) => {
    loaded = merchants;
    onMap.hidden = false;
  });
  // Storage is read again here, as the choice may have changed since the page opened. Stores 4101
  // and 4102 would give merchant_ids=4101,4102.
  onMap.onclick = () => {
    const current = JSON.parse(localStorage.getItem(KEY))?.id ?? '';
    stores.updateLocationHash(`#/widget/map?merchant_ids=${loaded.map(({ id }) => id).join()}&current=${current}`);
    showList(true);
  };
  // A returning reader gets his link at once; a new one is asked straight away.
  if (known) showStore(known);
  else showList(true, true);
  backdrop.onclick = () => showList(false);
}

// A page that takes the shop out and puts it back hears it again.
addEventListener('QZ_ostrelWidgetReady', addPicker, { once: true });
