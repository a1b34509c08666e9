// The site's own router: every change of the hash draws the page anew.
const app = document.getElementById('app');

function draw() {
  const view = document.getElementById(location.hash.slice(2));
  if (!view) return location.replace('#/tonight');
  app.replaceChildren(view.content.cloneNode(true));
}

addEventListener('hashchange', draw);
app.addEventListener('click', ({ target }) => {
  if (target.dataset.answer) target.textContent = target.dataset.answer;
});
draw();
