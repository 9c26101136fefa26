import { drawings } from './drawings.ts';

/**
 * Writes a value as TypeScript with unquoted keys and single quotes. It mustn't contain texts with
 * quotes.
 */
function literal(value: unknown): string {
  return JSON.stringify(value)
    .replaceAll(/"(\w+)":/g, '$1: ')
    .replaceAll('"', "'")
    .replaceAll(',', ', ');
}

/** The source of the module `iconDrawings`, which the app imports. */
export function iconSource(): string {
  const entries = Object.entries(drawings).map(([name, icon]) => `  ${name}: ${literal(icon)},`);
  return [
    '// Made by `npm run assets` from tools/assets/icons: change the drawings there.',
    "import type { IconDrawing } from './iconDrawing';",
    "import type { IconName, LocalIconName } from './iconNames';",
    '',
    'export const iconDrawings: Readonly<Record<IconName | LocalIconName, IconDrawing>> = {',
    ...entries,
    '};',
    '',
  ].join('\n');
}
