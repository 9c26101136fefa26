/**
 * Builds the panel's controls on one helper, which creates a tag, assigns DOM properties and
 * appends children. Property names are those of the DOM, such as `className`, and strings among
 * the children become plain text, not HTML. The controls show the value they are given and report
 * a new one through a callback, so a `choice` moves its pressed button only when it is drawn
 * again.
 */
type Properties<Tag extends keyof HTMLElementTagNameMap> = Partial<
  Omit<HTMLElementTagNameMap[Tag], 'style'>
>;

export function element<Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  properties: Properties<Tag>,
  ...children: (Node | string)[]
): HTMLElementTagNameMap[Tag] {
  const made = Object.assign(document.createElement(tag), properties);
  made.append(...children);
  return made;
}

export function button(text: string, onclick: () => void, title = ''): HTMLButtonElement {
  return element('button', { type: 'button', onclick, title }, text);
}

/** A group of buttons, of which at most one is pressed. */
export function choice<Value extends string>(
  label: string,
  options: Record<Value, string>,
  chosen: Value | undefined,
  choose: (value: Value) => void,
): HTMLElement {
  // With `chosen` undefined no button is pressed. Pressing the chosen one calls `choose` again.
  const buttons = entriesOf(options).map(([value, text]) =>
    element(
      'button',
      { type: 'button', ariaPressed: String(value === chosen), onclick: () => choose(value) },
      text,
    ),
  );
  return element('div', { className: 'choice', role: 'group', ariaLabel: label }, ...buttons);
}

export function select<Value extends string>(
  label: string,
  options: Record<Value, string>,
  chosen: Value,
  choose: (value: Value) => void,
): HTMLSelectElement {
  const made = element(
    'select',
    { ariaLabel: label, onchange: () => choose(made.value as Value) },
    ...entriesOf(options).map(([value, text]) => element('option', { value }, text)),
  );
  // Set only after the options are in place, because a select can't take a value that none of its
  // options has. `element` assigns properties before it appends children.
  made.value = chosen;
  return made;
}

export function toggle(text: string, checked: boolean, set: (checked: boolean) => void) {
  const box = element('input', { type: 'checkbox', checked, onchange: () => set(box.checked) });
  return element('label', { className: 'toggle' }, box, text);
}

/** A text field that calls `set` when the person presses Enter or leaves it, not with every key. */
export function textField(
  label: string,
  value: string,
  set: (value: string) => void,
  placeholder = label,
) {
  const field = element('input', {
    type: 'text',
    value,
    placeholder,
    ariaLabel: label,
    spellcheck: false,
    onchange: () => set(field.value),
  });
  return field;
}

export function row(...children: (Node | string)[]): HTMLElement {
  return element('div', { className: 'row' }, ...children);
}

function entriesOf<Key extends string>(record: Record<Key, string>): [Key, string][] {
  // `Object.entries` puts keys that look like whole numbers first, in ascending order, and the
  // others as written.
  return Object.entries(record) as [Key, string][];
}
