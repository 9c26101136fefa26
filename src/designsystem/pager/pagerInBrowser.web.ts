/** A finger or mouse may move this far during a tap. */
const SLOP = 10;

/** After a drag, a browser sends a click to what was under the finger. That must open nothing. */
export function dropClicksAfterDrags(view: HTMLElement | null): (() => void) | undefined {
  let start: PointerEvent | undefined;
  const begin = (event: PointerEvent) => {
    start = event;
  };
  const end = (event: MouseEvent) => {
    const isTap =
      !start ||
      // This click comes from a keyboard.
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

/** If the focus is on a page that has left the front, it moves to the page in front. */
export function carryFocus(view: HTMLElement | null): void {
  const hiddenPage = document.activeElement?.closest('[aria-hidden="true"]');
  if (view && hiddenPage && view.contains(hiddenPage)) {
    const next = [...view.querySelectorAll<HTMLElement>('[tabindex="0"]')].find(
      (element) => !element.closest('[aria-hidden="true"]'),
    );
    // The browser must not scroll, because the pager moves its pages itself.
    next?.focus({ preventScroll: true });
  }
}

/** Whether a keyboard user is in the pager, and may press something on the page in front. */
export function isKeyboardIn(view: HTMLElement | null): boolean {
  return Boolean(view?.querySelector(':focus-visible'));
}
