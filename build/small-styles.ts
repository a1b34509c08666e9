import type { Plugin } from 'vite';

/** The styles that the compiler has written into a component, each as one text. */
const STYLES = /\bstyles: \[((?:"(?:[^"\\]|\\.)*"(?:, )?)+)\]/g;
const COMMENT = /\/\*[^]*?\*\//g;
/** Words in quotes stay as they are. */
const SPACE = /("[^"]*"|'[^']*')|\s*([{}])\s*|([;,:])\s+|\s+/g;

const squeeze = (css: string): string =>
  css
    .replace(COMMENT, '')
    .replace(SPACE, (_, quoted?: string, brace?: string, sign?: string) => quoted ?? brace ?? sign ?? ' ')
    .replaceAll(';}', '}')
    .trim();

/** Nothing else takes the line breaks and the indentation out of the styles that components bring along. */
export const smallStyles = (): Plugin => ({
  name: 'small-styles',
  enforce: 'post',
  apply: 'build',
  transform(code, id) {
    if (!id.includes('/src/') || !code.includes('styles: [')) return undefined;
    const small = code.replace(STYLES, (_, texts: string) => {
      const styles = (JSON.parse(`[${texts}]`) as string[]).map(squeeze);
      return `styles: ${JSON.stringify(styles)}`;
    });
    return { code: small, map: null };
  },
});
