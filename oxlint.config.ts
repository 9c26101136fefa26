import { defineConfig, type OxlintOverride } from 'oxlint';

// The folders of "src", from the lowest layer to the highest. At run time, each imports only from
// those before it.
const layers = [
  'assets',
  'native',
  'platform',
  'navigation',
  'session',
  'npci',
  'db',
  'network',
  'designsystem',
  'serverPages',
  'people',
  'outside',
  'money',
  'entry',
  'app|gallery|testing',
];
/** Folders of the same layer, which don't import each other either. */
const neighbours: Record<string, string> = {
  network: 'db',
  designsystem: 'db|network/(client|encryption|headers|middlewares|routing)',
  outside: 'people',
};

const message = 'At run time a folder imports only from lower layers, see docs/architecture.md.';

const mayNotImport = (...patterns: object[]): OxlintOverride['rules'] => ({
  'no-restricted-imports': [
    'error',
    { patterns: patterns.map((pattern) => ({ ...pattern, allowTypeImports: true, message })) },
  ],
});

const layerRules = layers.slice(0, -1).map((layer, index) => {
  const above = [neighbours[layer], ...layers.slice(index + 1)].filter(Boolean).join('|');
  return {
    files: [`src/${layer}/**`],
    rules: mayNotImport({ regex: `^(@|[./]*\\.\\.)/(${above})/` }),
  };
});

export default defineConfig({
  plugins: ['typescript', 'react', 'import', 'unicorn', 'oxc', 'promise'],
  options: { typeAware: true, denyWarnings: true, reportUnusedDisableDirectives: 'error' },
  categories: { correctness: 'error' },
  rules: {
    'react/rules-of-hooks': 'error',
    'react/exhaustive-deps': 'error',
    'import/no-cycle': ['error', { ignoreTypes: true }],
    'typescript/no-explicit-any': 'error',
    'typescript/no-floating-promises': 'error',
    'typescript/no-misused-promises': 'error',
    'typescript/switch-exhaustiveness-check': [
      'error',
      { considerDefaultExhaustiveForUnions: true },
    ],
    'no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
  },
  ignorePatterns: ['dist', 'node_modules'],
  overrides: [
    { files: ['e2e/**'], rules: { 'no-empty-pattern': 'off', 'react/rules-of-hooks': 'off' } },
    ...layerRules,
    {
      // "native" may also use the few parts of "platform" that need no phone.
      files: ['src/native/**'],
      rules: mayNotImport(
        {
          regex: `^((@|[./]*\\.\\.)/(assets|${layers
            .slice(3)
            .filter((layer) => layer !== 'npci')
            .join('|')})|[./]*\\.\\./platform)/`,
        },
        {
          // "native" has a folder "npci" of its own.
          group: [
            '@/npci/**',
            '@/platform/**',
            '!@/platform/{async,chance,json}',
            '!@/platform/{settings,text}/**',
            '!@/platform/storage/{AsyncStorageKey,keyValueStore}',
            '!@/platform/upcalls/upcalls',
          ],
        },
      ),
    },
    {
      // Tests and gallery views may import from every folder.
      files: ['src/**/*.test.{ts,tsx}', 'src/**/*.gallery.tsx', 'src/**/tests/**'],
      rules: { 'no-restricted-imports': 'off' },
    },
  ],
});
