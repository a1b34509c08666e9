import { expect, it } from 'vitest';
import { cleanHtml } from './clean-html';

it('keeps pictures, classes and inline styles of a badge and takes out whatever runs', () => {
  const badge =
    '<span class="mini" style="color: red" onclick="steal()">New<svg viewBox="0 0 8 8"><path d="M0 0h8"></path></svg></span>';
  const clean = cleanHtml(`${badge}<script>steal()</script><form><input></form><a href="javascript:steal()">x</a>`);
  expect(clean).toContain('<span class="mini" style="color: red">New<svg viewBox="0 0 8 8"><path d="M0 0h8">');
  expect(clean).not.toMatch(/steal|form|input/);
});

it('lets content pages carry our own elements and actions, but no others', () => {
  const page =
    '<a qz-action-data="{}" target="_blank">Go</a><qz-elements.gift-cards merchant-id="1" onload="x()"></qz-elements.gift-cards><evil-tag>t</evil-tag>';
  const clean = cleanHtml(page, 'content');
  expect(clean).toContain('qz-action-data="{}"');
  expect(clean).toContain('<qz-elements.gift-cards merchant-id="1">');
  expect(clean).not.toMatch(/onload|evil/);
  expect(cleanHtml(page)).not.toContain('qz-elements');
});
