const LINE_WIDTH = 44;

/** JSON as a person would write it: a value that fits on its line stays there. */
export function readableJson(value: unknown, indent = ''): string {
  const line = JSON.stringify(value, null, 1)?.replace(/\n\s*/g, ' ') ?? 'undefined';
  if (indent.length + line.length <= LINE_WIDTH || typeof value !== 'object' || value === null) {
    return line;
  }
  const inner = `${indent}  `;
  const isList = Array.isArray(value);
  const rows = Object.entries(value)
    .filter(([, field]) => field !== undefined)
    .map(([key, field]) => {
      const name = isList ? '' : `${JSON.stringify(key)}: `;
      return `${inner}${name}${readableJson(field, inner)}`;
    });
  const [open, close] = isList ? '[]' : '{}';
  return `${open}\n${rows.join(',\n')}\n${indent}${close}`;
}
