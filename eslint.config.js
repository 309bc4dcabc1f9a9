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
const downOnly = floors.map((floor, level) => {
  const closed = floors.slice(0, level < 2 ? level + 1 : level).flat()
  return {
    files: floor.map((folder) => `src/${folder}/**`),
    ignores: ['**/*.test.ts'],
    rules: { 'no-restricted-imports': ['error', { patterns: [{ group: closed.map((folder) => `@/${folder}/**`), message: 'Imports go down only.' }] }] },
  }
})

export default defineConfig(
  { ignores: ['dist/', 'data/', 'node_modules/', 'test-results/', 'playwright-report/'] },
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
      'vue/multi-word-component-names': 'off',
      'vue/one-component-per-file': 'off',
      'vue/max-attributes-per-line': 'off',
      'vue/singleline-html-element-content-newline': 'off',
      'vue/html-self-closing': 'off',
      'vue/html-indent': 'off',
      'vue/html-closing-bracket-newline': 'off',
      'vue/require-default-prop': 'off',
      'vue/attributes-order': 'off',
    },
  },
  // What a call gives is named, with the app's own type, so that the two sides of it can't drift apart.
  { files: ['server/families/**'], rules: { '@typescript-eslint/explicit-function-return-type': 'error' } },
  downOnly,
  { files: ['**/*.js', '**/*.mjs'], extends: [typescript.configs.disableTypeChecked] },
)
