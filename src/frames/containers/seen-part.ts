/**
 * A frame that is as high as its content is mostly higher than the window. What opens above the content, a message or a
 * dialog, has to lie where the shopper looks: the style sheet reads these values, which each press and key renews.
 */
export function followSeenPart(): void {
  const { documentElement: root } = document;
  const observer = new IntersectionObserver((entries) => {
    observer.disconnect();
    const { top, height, bottom } = entries.at(-1)!.intersectionRect;
    if (!height) return;
    root.style.setProperty('--qz-seen-top', `${top}px`);
    root.style.setProperty('--qz-seen-height', `${height}px`);
    root.style.setProperty('--qz-seen-bottom', `${window.innerHeight - bottom}px`);
  });
  for (const event of ['pointerdown', 'keydown']) {
    window.addEventListener(event, () => observer.observe(root), { capture: true, passive: true });
  }
}
