/* The shop fills the places that this site has for it. */
function fillPlaces() {
  for (const place of document.querySelectorAll('[data-deployer]')) {
    const { deployer, config } = place.dataset;
    new ostrelWidget[deployer](place, JSON.parse(config)).deploy();
  }
}

// A page that takes the shop out and puts it back hears it again.
addEventListener('QZ_ostrelWidgetReady', fillPlaces, { once: true });
