/**
 * The phone app's page and those of frames start their screens by the name of a module, through
 * `ostrelWidget.startModule`. The screens lie in the component build, which may arrive before or after the script that
 * publishes the name: so a start is put on a list, and the component build takes it from there.
 */
interface Start {
  readonly name: string;
  readonly isDone: () => void;
  readonly hasFailed: (failure: unknown) => void;
}

declare module './window' {
  interface WidgetNamespace {
    startModule?: Record<string, () => Promise<void>>;
    modulesToStart?: Start[];
  }
}

const ASKED = 'QZ-StartModule';

/** The door: all that the page's own script holds. */
export function publishModule(name: string): void {
  const widget = (window.ostrelWidget ??= {});
  (widget.startModule ??= {})[name] = () =>
    new Promise((isDone, hasFailed) => {
      (widget.modulesToStart ??= []).push({ name, isDone, hasFailed });
      document.dispatchEvent(new CustomEvent(ASKED));
    });
}

/** What waits behind the doors. */
export function serveModules(start: (name: string) => Promise<void>): void {
  const serve = () => {
    for (const { name, isDone, hasFailed } of window.ostrelWidget?.modulesToStart?.splice(0) ?? []) {
      start(name).then(isDone, hasFailed);
    }
  };
  document.addEventListener(ASKED, serve);
  serve();
}
