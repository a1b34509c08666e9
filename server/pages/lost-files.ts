import { html } from './html';

/**
 * For the head of a page, before all files. Without its style sheet and the client, which got lost with the line, nothing
 * on the page could ask for them again. It loads anew as soon as the host has them.
 */
export const mendLostFiles = html`<script>
  addEventListener(
    'error',
    ({ target }) => {
      const file = target.href ?? target.src;
      if (!target.matches?.('head > :is(link[rel=stylesheet], script[type=module])')) return;
      // What is missing after that, too, is no matter of the line.
      let pause = performance.getEntriesByType('navigation')[0].type === 'reload' ? 30000 : 1000;
      const tryAgain = async () => {
        const isThere = await fetch(file, { method: 'HEAD', cache: 'no-store' }).then(
          ({ ok }) => ok,
          () => undefined,
        );
        if (isThere) location.reload();
        // A host that has no such file will not get one by asking.
        else if (isThere === undefined) setTimeout(tryAgain, (pause *= 1.5));
      };
      setTimeout(tryAgain, pause);
    },
    true,
  );
</script>`;
