import js from '@eslint/js'
import vue from 'eslint-plugin-vue'
import ts from 'typescript-eslint'

export default ts.config(
  { ignores: ['dist', 'node_modules', '.data'] },
  js.configs.recommended,
  ts.configs.recommended,
  vue.configs['flat/essential'],
  { files: ['**/*.vue'], languageOptions: { parserOptions: { parser: ts.parser } } },
  {
    rules: {
      'no-undef': 'off', // TypeScript knows better.
      'vue/multi-word-component-names': 'off',
      'vue/no-deprecated-slot-attribute': 'off',
      '@typescript-eslint/no-unused-vars': [
        'error',
        { argsIgnorePattern: '^_', varsIgnorePattern: '^_', caughtErrors: 'none', ignoreRestSiblings: true },
      ],
      '@typescript-eslint/no-unused-expressions': ['error', { allowShortCircuit: true, allowTernary: true }],
    },
  },
  {
    files: ['src/**'],
    ignores: ['src/platform/**'],
    rules: {
      'no-restricted-globals': [
        'error',
        ...['plus', 'wx', 'window', 'document', 'location', 'localStorage', 'sessionStorage'].map((name) => ({
          name,
          message: 'Ask src/platform/ for it.',
        })),
      ],
    },
  },
  {
    files: ['src/pages/*/*.vue'],
    rules: {
      'vue/no-restricted-syntax': [
        'error',
        {
          selector: 'VDocumentFragment > VElement[name=template] > VElement[rawName!=Page]',
          message: 'A page stands in components/page/Page.vue as a whole.',
        },
      ],
    },
  },
  {
    files: ['backend/**'],
    rules: {
      'no-restricted-imports': [
        'error',
        {
          patterns: [
            { regex: '\\.calls$', message: 'It answers calls alone: what others need stands in the file beside it.' },
          ],
        },
      ],
    },
  },
  {
    files: ['src/**'],
    ignores: ['src/store/me.ts'],
    rules: {
      'no-restricted-syntax': [
        'error',
        { selector: 'CallExpression[callee.object.name="storage"] > [value="userInfo"]', message: 'Use useMe().' },
      ],
    },
  },
  {
    files: ['src/**'],
    ignores: ['src/lib/storage.ts'],
    rules: {
      'no-restricted-properties': [
        'error',
        ...['getStorageSync', 'setStorageSync', 'removeStorageSync', 'clearStorageSync'].map((property) => ({
          object: 'uni',
          property,
          message: 'Use lib/storage.',
        })),
      ],
    },
  },
)
