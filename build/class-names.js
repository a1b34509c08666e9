/** Names for which merchants' scripts and style sheets, or records of the server, look. */
const KNOWN_OUTSIDE = new Set(
  `
    actionable active address-selector-dialog age-check-logo amount app-origin back-btn button-ostrel-alt
    card-closed cart-actions-container centered cf-turnstile changing checkout-quantity-controller connected
    container-subtitle-text container-title container-title-text continue-btn continuous copyable
    current-assortment-group current-item current-price-group customer-reviews-main-root-container declined desktop
    disabled disabled-property displaying-unit-selector empty empty-review external-reviews-main-root-container
    favorite-product fetching-notifications filter-popup filter-wrapper form-container
    full-width full-width-name has-left-button hidden highlighted horizontal hosted-field--label invalid invoice-pdf
    less loaded logged-in medium merchant-draggable-element merchants-list-wrapper mobile mobile-search-button
    new-notification no-image not-favorite-product old-notification open opened out-of-stock presented
    preview-popup-container product-filter-row-link product-item-cart-button product-modifier-not-selected
    product-modifier-selected profile-edit-input quantity-over-limit search-box-wrapper search-result selected
    selected-merchant selected-store shopping-from show-store-hours showing-all-values single-action small-width
    square-design storage-products store-locator-view store-open tab-checked under-21-bar vertical
    with-unit-selector with-uom zoomed
  `.split(/\s+/),
);

/** The texts that an expression can give, where they don't depend on data. */
const textsOf = (expression) => {
  // Goes down the tree and gathers a list of texts. Whatever has no case here, such as a property
  // or a call, gives an empty list, so the rule stays silent about it; a missing expression ends
  // there too.
  switch (expression?.type) {
    case 'ASTWithSource':
      return textsOf(expression.ast);
    // Only the fixed pieces around the values: `card {{ size }} big` gives "card " and " big",
    // while `qz-{{ size }}` gives "qz-", which passes by its prefix.
    case 'Interpolation':
      return expression.strings;
    // Null and undefined become an empty text, in which `check` finds no name.
    case 'LiteralPrimitive':
      return [String(expression.value ?? '')];
    // The condition never lands in the class, so just the two results count: `open ? 'card' :
    // 'qz-shut'` gives "card" and "qz-shut".
    case 'Conditional':
      return [expression.trueExp, expression.falseExp].flatMap(textsOf);
    case 'Binary':
      return /^(\+|\?\?|\|\|)$/.test(expression.operation) ? [expression.left, expression.right].flatMap(textsOf) : [];
    default:
      return [];
  }
};

/** Lint rule for templates: a merchant's style kit has rules for plain names such as "card" or "title". */
export const classNames = {
  meta: { type: 'problem', schema: [] },
  create(context) {
    // Nodes of a template carry spans of the template parser, which ESLint can't place until they
    // are turned into its own locations.
    const { convertNodeSourceSpanToLoc } = context.sourceCode.parserServices;
    const check = (node, texts) => {
      for (const name of texts.flatMap((text) => text.split(/\s+/))) {
        // Blanks at either end of a text leave empty names: " card" splits into "" and "card".
        if (!name || name.startsWith('qz-') || KNOWN_OUTSIDE.has(name)) continue;
        const message = `Style kits have rules for plain names: call the class "qz-${name}".`;
        context.report({ loc: convertNodeSourceSpanToLoc(node.sourceSpan), message });
      }
    };
    return {
      'TextAttribute[name="class"]': (node) => check(node, [node.value]),
      'BoundAttribute[name="class"]': (node) => check(node, textsOf(node.value)),
      // `[class.card]="isCard"` arrives under the name "card"; the key's span is what tells it
      // from an input `[card]`.
      BoundAttribute: (node) => node.keySpan?.details?.startsWith('class.') && check(node, [node.name]),
    };
  },
};
