/**
 * The styles of the phone's own pages and sheets. They are `dialog` elements, so that the app can't
 * interfere with them.
 */
export const overlayLook = `
.overlay, .overlay * { box-sizing: border-box; }
.overlay {
  width: 100%; height: 100%; max-width: none; max-height: none;
  border: 0; padding: 0; overflow-y: auto;
  background: #fff; color: #1d2939;
  font: 16px/24px system-ui, Roboto, sans-serif;
  overflow-wrap: anywhere; -webkit-tap-highlight-color: transparent;
}
.overlay[open] { display: flex; }
.overlay.sheet { height: fit-content; max-height: 90%; margin: auto 0 0; border-radius: 20px 20px 0 0; }
.overlay.sheet::backdrop { background: rgb(16 24 40 / 50%); }

.overlay .brief {
  display: grid; gap: 16px; width: 100%; max-width: 408px; margin: auto; padding: 24px;
}
.overlay .titled {
  position: relative; display: flex; flex-direction: column;
  width: 100%; max-width: 480px; margin: 0 auto;
}
.overlay .titled > h1 {
  flex: none; padding: 16px 56px 12px 16px;
  overflow: hidden; white-space: nowrap; text-overflow: ellipsis;
}
.overlay .body {
  flex: 1; display: flex; flex-direction: column; gap: 16px;
  min-height: 0; padding: 8px 16px 16px; overflow-y: auto;
}
.overlay .foot { display: grid; gap: 12px; padding: 12px 16px 16px; border-top: 1px solid #eaecf0; }

.overlay h1, .overlay h2, .overlay p, .overlay ul { margin: 0; }
.overlay h1 { font-size: 20px; line-height: 28px; font-weight: 600; }
.overlay h2 { font-size: 16px; line-height: 24px; font-weight: 600; }
.overlay h2::first-letter { text-transform: uppercase; }
.overlay small { display: block; font-size: 14px; line-height: 20px; color: #667085; }

.overlay button, .overlay input {
  width: 100%; min-width: 0; min-height: 48px; margin: 0; padding: 11px 16px;
  border: 1px solid #d0d5dd; border-radius: 12px;
  background: #fff; color: inherit; font: inherit;
}
.overlay button { font-weight: 600; cursor: pointer; user-select: none; }
.overlay button:active { background: #f2f4f7; }
.overlay .main { border-color: #1d2939; background: #1d2939; color: #fff; }
.overlay .main:active { background: #475467; }
.overlay input::placeholder { color: #667085; opacity: 1; }
.overlay :focus-visible { outline: 2px solid #2557d6; outline-offset: 1px; }
.overlay .close {
  position: absolute; top: 6px; right: 4px; width: 48px; padding: 0; border: 0;
  font-size: 20px; font-weight: 400;
}

.overlay img { display: block; flex: none; max-width: 100%; max-height: 45vh; margin: 0 auto; }
.overlay embed { flex: 1; width: 100%; }
.overlay .box {
  padding: 12px 16px; border-radius: 12px; background: #f2f4f7;
  font-size: 14px; line-height: 20px; white-space: pre-wrap;
}
.overlay .card {
  display: flex; flex-direction: column; justify-content: space-between;
  aspect-ratio: 1.6; padding: 20px; border-radius: 16px;
  background: linear-gradient(135deg, #344054, #101828); color: #fff;
}
.overlay .card small { color: #d0d5dd; }

.overlay .photos { display: grid; grid-template-columns: 1fr 1fr; gap: 8px; }
.overlay .photos button { display: grid; place-items: center; aspect-ratio: 1; padding: 8px; }
.overlay .photos img { max-height: 100%; }

.overlay summary {
  display: flex; align-items: center; justify-content: space-between; gap: 16px;
  padding: 12px 4px 12px 0; cursor: pointer; user-select: none;
}
.overlay summary::after {
  content: ""; flex: none; width: 8px; height: 8px;
  border: solid #667085; border-width: 0 2px 2px 0; transform: rotate(45deg);
}
.overlay details[open] summary::after { transform: rotate(225deg); }
.overlay details { border-bottom: 1px solid #eaecf0; }
.overlay details p { padding-bottom: 12px; color: #667085; }
.overlay ul { display: grid; gap: 8px; justify-items: end; padding: 0; list-style: none; scroll-margin: 16px; }
.overlay li {
  max-width: 85%; padding: 8px 14px; border-radius: 16px 16px 4px 16px; background: #e0eaff;
}
.overlay form.foot { grid-template-columns: 1fr auto; }
`;

/** The styles of the phone's short messages. */
export const noticeLook = `
.notice {
  inset: auto auto 80px 16px; max-width: min(328px, calc(100% - 32px));
  border: 0; border-radius: 16px; padding: 12px 16px; pointer-events: none;
  background: #1d2939; color: #fff; font: 14px/20px system-ui, Roboto, sans-serif;
}
.notice p { margin: 0; overflow: hidden; white-space: nowrap; text-overflow: ellipsis; }
`;
