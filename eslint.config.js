import stylistic from '@stylistic/eslint-plugin'
import { defineConfig } from 'eslint/config'
import vue from 'eslint-plugin-vue'
import typescript from 'typescript-eslint'

// The layers of `src/`, highest first. A file may import from its own layer and from lower layers, but pages must not import other pages, and
// areas must not import other areas.
const layers = [
  ['pages', 'pagesSub', 'chatSub', 'petSub', 'shopSub', 'circleSub', 'couponSub'],
  ['areas'],
  ['components', 'composables'],
  ['store'],
  ['IM'],
  ['socket', 'media', 'player'],
  ['api'],
  ['utils', 'i18n'],
  ['platform'],
]
// Safari freezes forever if the user leaves the page while a file waits at a top-level `await`.
const noTopLevelAwait = { selector: 'AwaitExpression:not(:function AwaitExpression)', message: 'No top-level await: it can freeze Safari.' }
const downOnly = layers.map((layer, level) => {
  const closed = layers.slice(0, level < 2 ? level + 1 : level).flat()
  // Matches "@/areas/…" and "../../areas/…". Each dot outside of square brackets stands for a slash, which the selector below can't contain.
  const regex = `^(@|[.]{2}(.[.]{2})*).(${closed.join('|')}).`
  const message = 'Import only from lower layers: see `layers` in eslint.config.js.'
  return {
    files: layer.map((folder) => `src/${folder}/**`),
    ignores: ['**/*.test.ts'],
    rules: {
      'no-restricted-imports': ['error', { patterns: [{ regex, message }] }],
      'no-restricted-syntax': ['error', noTopLevelAwait, { selector: `ImportExpression[source.value=/${regex}/]`, message }],
    },
  }
})

// The maximum number of characters in a line of code. Outside of .vue files, lines that contain a string may be longer.
const widest = 200
// The code style, which `npm run format` applies. Most line breaks are left to the author, so that tables of data stay readable.
const layout = {
  ...stylistic.configs.customize({ arrowParens: true, braceStyle: '1tbs', jsx: false }).rules,
  '@stylistic/array-bracket-newline': ['error', 'consistent'],
  '@stylistic/indent-binary-ops': 'off',
  '@stylistic/max-len': ['error', { code: widest, ignoreComments: true, ignoreStrings: true, ignoreTemplateLiterals: true, ignoreRegExpLiterals: true }],
  '@stylistic/member-delimiter-style': ['error', { multiline: { delimiter: 'none' }, singleline: { delimiter: 'semi' } }],
  '@stylistic/no-mixed-operators': 'off',
  '@stylistic/object-curly-newline': ['error', { consistent: true }],
  '@stylistic/operator-linebreak': ['error', 'after', { overrides: { '?': 'before', ':': 'before', '|': 'before' } }],
  '@stylistic/quote-props': 'off',
  '@stylistic/quotes': ['error', 'single', { avoidEscape: true, allowTemplateLiterals: 'avoidEscape' }],
  '@stylistic/space-in-parens': 'off',
}
const alsoInTemplates = [
  'array-bracket-spacing', 'arrow-spacing', 'comma-dangle', 'comma-spacing', 'key-spacing', 'keyword-spacing',
  'object-curly-spacing', 'operator-linebreak', 'space-infix-ops', 'template-curly-spacing',
]

export default defineConfig(
  { ignores: ['dist/', 'data/', 'node_modules/', 'test-results/', 'playwright-report/'] },
  { plugins: { '@stylistic': stylistic } },
  typescript.configs.recommendedTypeChecked,
  vue.configs['flat/recommended'],
  {
    languageOptions: {
      parserOptions: { parser: typescript.parser, projectService: true, extraFileExtensions: ['.vue'] },
    },
    rules: {
      '@typescript-eslint/no-non-null-assertion': 'error',
      '@typescript-eslint/no-floating-promises': 'off',
      '@typescript-eslint/unbound-method': 'off',
      // ESLint doesn't know the types of .vue files, so the `no-unsafe` rules would report correct code. vue-tsc checks the types instead.
      '@typescript-eslint/no-unsafe-argument': 'off',
      '@typescript-eslint/no-unsafe-assignment': 'off',
      '@typescript-eslint/no-unsafe-call': 'off',
      '@typescript-eslint/no-unsafe-member-access': 'off',
      '@typescript-eslint/no-unsafe-return': 'off',
      '@typescript-eslint/no-misused-promises': ['error', { checksVoidReturn: false }],
      ...layout,
      'vue/multi-word-component-names': 'off',
      'vue/one-component-per-file': 'off',
      'vue/max-attributes-per-line': 'off',
      'vue/singleline-html-element-content-newline': 'off',
      'vue/html-self-closing': ['error', { html: { void: 'always' } }],
      'vue/require-default-prop': 'off',
      'vue/attributes-order': 'off',
    },
  },
  {
    files: ['**/*.vue'],
    rules: {
      ...Object.fromEntries(alsoInTemplates.map((rule) => [`vue/${rule}`, layout[`@stylistic/${rule}`]])),
      '@stylistic/max-len': 'off',
      // Lines with the path of an SVG drawing may be longer, because a split path isn't easier to read.
      'vue/max-len': ['error', { code: widest, template: widest, ignoreComments: true, ignorePattern: ' d="M' }],
    },
  },
  // Handlers must declare the app's own types as return types, so that the compiler checks that the backend sends what the app expects.
  { files: ['server/families/**'], rules: { '@typescript-eslint/explicit-function-return-type': 'error' } },
  { files: ['src/**'], ignores: ['**/*.test.ts'], rules: { 'no-restricted-syntax': ['error', noTopLevelAwait] } },
  downOnly,
  { files: ['**/*.js', '**/*.mjs'], extends: [typescript.configs.disableTypeChecked] },
)
