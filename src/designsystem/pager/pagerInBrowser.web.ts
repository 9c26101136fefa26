/** As far as a finger or mouse may move in a tap. */
const SLOP = 10;

/** A browser follows a drag by a click on what lay under it: that opens nothing. */
export function dropClicksAfterDrags(view: HTMLElement | null): (() => void) | undefined {
  let start: PointerEvent | undefined;
  const begin = (event: PointerEvent) => {
    start = event;
  };
  const end = (event: MouseEvent) => {
    const isTap =
      !start ||
      // A key's click counts no taps.
      event.detail === 0 ||
      Math.hypot(event.clientX - start.clientX, event.clientY - start.clientY) <= SLOP;
    if (!isTap) {
      event.stopPropagation();
      event.preventDefault();
    }
  };
  view?.addEventListener('pointerdown', begin, true);
  view?.addEventListener('click', end, true);
  return () => {
    view?.removeEventListener('pointerdown', begin, true);
    view?.removeEventListener('click', end, true);
  };
}

/** The focus of a page that has left the front goes to the one in front. */
export function carryFocus(view: HTMLElement | null): void {
  const hiddenPage = document.activeElement?.closest('[aria-hidden="true"]');
  if (view && hiddenPage && view.contains(hiddenPage)) {
    const next = [...view.querySelectorAll<HTMLElement>('[tabindex="0"]')].find(
      (element) => !element.closest('[aria-hidden="true"]'),
    );
    // The pager moves its pages itself.
    next?.focus({ preventScroll: true });
  }
}

/** Whether somebody has come here by keys, and so may press what is in front at any moment. */
export function isKeyboardIn(view: HTMLElement | null): boolean {
  return Boolean(view?.querySelector(':focus-visible'));
}
