/*
 * The shop's store locator on this site: in its place on the page "Where to buy", and in a panel behind a button
 * elsewhere.
 */
const place = document.getElementById('stores');
const opener = document.getElementById('find-a-store');
const { shop, question, sells } = (place ?? opener).dataset;

const locatorIn = (element, display_mode) => {
  const params = { ...JSON.parse(question), display_mode, disable_location_hash_sync: true };
  const locator = new ostrelWidget.StoreLocatorWidget(element, params);
  if (!sells) {
    // The other chain has no shop that this site could lead to: its bottles open as this site's own store sells them.
    locator.onPerformAction((action, { id, product_url_path }) => {
      ostrelElements.triggerStandaloneAction({ action, params: { id, product_url_path } });
    });
    return locator;
  }
  locator.onSetMerchant((id) => {
    const link = document.createElement('a');
    link.href = shop + '/shop?store=' + encodeURIComponent(id);
    link.textContent = 'See what your store has';
    const answer = document.getElementById('chosen-store');
    answer.replaceChildren(link);
    locator.closeUsCallback?.();
    answer.scrollIntoView({ block: 'center' });
  });
  locator.onGoToCheckout((cart) => {
    locator.closeUsCallback?.();
    ostrelWidget.cartContainer.open(true);
    ostrelWidget.cart.goToCheckout(cart);
  });
  return locator;
};

function addLocator() {
  if (place) locatorIn(place, 'inline');
  if (!opener) return;
  const element = document.createElement('div');
  element.id = 'ostrel-store-locator-container';
  document.body.append(element);
  let locator;
  const panel = new ostrelWidget.Container(element, () => {
    panel.setDisplayMode('modal');
    opener.hidden = false;
  });
  opener.addEventListener('click', () => {
    if (!locator) {
      locator = locatorIn(element, 'modal');
      locator.onCloseUs(() => panel.close());
    }
    panel.open();
  });
}

// A page that takes the shop out and puts it back hears it again.
addEventListener('QZ_ostrelWidgetReady', addLocator, { once: true });
