/// <reference types="vite/types/importMeta.d.ts" />
import { expect, it } from 'vitest';

/**
 * The raw text of each sheet under src, keyed by its path.
 */
const sheets = import.meta.glob<string>('../**/*.css', { query: '?raw', import: 'default', eager: true });

const hasRuleWithin = ({ cssRules }: { readonly cssRules: CSSRuleList }, isInRule = false): boolean =>
  Array.from(cssRules).some((rule) => {
    const isRule = rule instanceof CSSStyleRule;
    if (isRule && isInRule) return true;
    return 'cssRules' in rule && hasRuleWithin(rule as CSSGroupingRule, isInRule || isRule);
  });

it('nests no style rules, which the older ones of the supported browsers skip', () => {
  const nested = Object.entries(sheets).filter(([, text]) => {
    // Parses the text without styling the test's page.
    const sheet = new CSSStyleSheet();
    sheet.replaceSync(text);
    return hasRuleWithin(sheet);
  });
  expect(nested.map(([file]) => file)).toEqual([]);
});
