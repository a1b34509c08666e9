import { html } from '../pages/html';

/** The newsletter at the end of the first page. Its form comes when somebody gets there. */
export const newsletterPart = html`<section class="newsletter" id="newsletter">
  <p>
    <b>Our newsletter</b> comes once a month. Ask for it at the counter, or
    <a href="mailto:newsletter@pellworth.example">write to us</a>.
  </p>
  <script>
    {
      const place = document.currentScript.parentElement;
      const watcher = new IntersectionObserver(
        (changes) => {
          if (!changes.some(({ isIntersecting }) => isIntersecting)) return;
          watcher.disconnect();
          const form = document.createElement('qz-elements.newsletter-form');
          form.append(place.querySelector('p'));
          place.append(form);
        },
        { rootMargin: '500px' },
      );
      watcher.observe(place);
    }
  </script>
</section>`;
