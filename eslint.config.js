import stylistic from '@stylistic/eslint-plugin'
import { defineConfig } from 'eslint/config'
import vue from 'eslint-plugin-vue'
import typescript from 'typescript-eslint'

// The floors of `src/`, the highest first. Pages and areas take nothing from their neighbours either.
const floors = [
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
// Where the user leaves the page while a file waits outside of any function, Safari freezes for good.
const noWaitingFile = { selector: 'AwaitExpression:not(:function AwaitExpression)', message: 'Files that others import must not wait.' }
const downOnly = floors.map((floor, level) => {
  const closed = floors.slice(0, level < 2 ? level + 1 : level).flat()
  // Finds "@/areas/…" and "../../areas/…". Each dot outside the brackets stands for a slash, which a selector can't hold.
  const regex = `^(@|[.]{2}(.[.]{2})*).(${closed.join('|')}).`
  const message = 'Imports go down only.'
  return {
    files: floor.map((folder) => `src/${folder}/**`),
    ignores: ['**/*.test.ts'],
    rules: {
      'no-restricted-imports': ['error', { patterns: [{ regex, message }] }],
      'no-restricted-syntax': ['error', noWaitingFile, { selector: `ImportExpression[source.value=/${regex}/]`, message }],
    },
  }
})

// How code is laid out; `npm run format` does it. Where a line breaks is up to its author, so that tables stay tables.
const widest = 200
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
      // The linter can't see the types of .vue files and would take them for unsafe; vue-tsc checks them.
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
      // The lines of a drawing can't be broken.
      'vue/max-len': ['error', { code: widest, template: widest, ignoreComments: true, ignorePattern: ' d="M' }],
    },
  },
  // What a call gives is named, with the app's own type, so that the two sides of it can't drift apart.
  { files: ['server/families/**'], rules: { '@typescript-eslint/explicit-function-return-type': 'error' } },
  { files: ['src/**'], ignores: ['**/*.test.ts'], rules: { 'no-restricted-syntax': ['error', noWaitingFile] } },
  downOnly,
  { files: ['**/*.js', '**/*.mjs'], extends: [typescript.configs.disableTypeChecked] },
)
