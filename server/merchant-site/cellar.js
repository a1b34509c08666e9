/* The shop fills the places that this site has for it. */
addEventListener('QZ_ostrelWidgetReady', () => {
  for (const place of document.querySelectorAll('[data-deployer]')) {
    const { deployer, config } = place.dataset;
    new ostrelWidget[deployer](place, JSON.parse(config)).deploy();
  }
});
