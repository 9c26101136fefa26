import { drawings } from './drawings.ts';

/** TypeScript for a plain value: unquoted keys, single quotes. No text in a drawing holds a quote. */
function literal(value: unknown): string {
  return JSON.stringify(value)
    .replaceAll(/"(\w+)":/g, '$1: ')
    .replaceAll('"', "'")
    .replaceAll(',', ', ');
}

/** The drawings as the module that the app bundles. */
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
