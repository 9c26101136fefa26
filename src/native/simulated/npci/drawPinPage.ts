/*
 * Turns the data of a PIN page into an HTML form with one masked input for each field, shows it in
 * an overlay and hands back the function that openOverlay returns.
 */
import { create, openOverlay } from './overlay';
import type { PinPage } from './pinPage';

const CONTROL = 'font:inherit;padding:12px';

export function drawPinPage({ title, fields, resendOtp, submit, leave }: PinPage): () => void {
  const inputs = fields.map(({ label, length }) =>
    create('input', CONTROL, {
      type: 'password',
      inputMode: 'numeric',
      autocomplete: 'off',
      ariaLabel: label,
      placeholder: `${label} (${length} digits)`,
      required: true,
      pattern: `\\d{${length}}`,
      maxLength: length,
    }),
  );
  const form = create('form', '', {
    // Runs only after the browser has checked each input's pattern, so length 4 lets exactly four
    // digits through. Without preventDefault, the browser would load a new page.
    onsubmit: (event: SubmitEvent) => {
      event.preventDefault();
      submit(inputs.map(({ value }) => value));
    },
  });
  form.append(
    create('b', '', { textContent: title }),
    ...inputs,
    create('button', CONTROL, { textContent: 'Submit' }),
    ...(resendOtp ? [button('Send the OTP again', resendOtp)] : []),
    button('Cancel', leave),
  );
  return openOverlay('UPI PIN page', form, leave);
}

/**
 * The explicit type matters because a button inside a form submits it by default.
 */
function button(textContent: string, onclick: () => void): HTMLButtonElement {
  return create('button', CONTROL, { type: 'button', textContent, onclick });
}
