import { dirname, resolve } from 'node:path'
import { fileURLToPath } from 'node:url'
import js from '@eslint/js'
import vue from 'eslint-plugin-vue'
import ts from 'typescript-eslint'

const src = fileURLToPath(new URL('src', import.meta.url))
const areaOf = (path) => path.startsWith(`${src}/pages/`) && path.slice(src.length + 7).split('/')[0]

/** Nobody imports from an area's pages but the area itself. */
const ownPagesOnly = {
  create(context) {
    const check = ({ source }) => {
      if (typeof source?.value !== 'string') return
      const path = source.value.replace(/^@(?=\/)/, src)
      const area = areaOf(resolve(dirname(context.filename), path))
      if (!area || area === areaOf(context.filename)) return
      const message = 'What others need moves up, to components/, composables/ or lib/.'
      context.report({ node: source, message })
    }
    return {
      ImportDeclaration: check,
      ImportExpression: check,
      ExportNamedDeclaration: check,
      ExportAllDeclaration: check,
    }
  },
}

/** The rooms of src/, from the top: each takes from those below it, and from app/ and store/. */
const rooms = ['pages', 'components', 'composables', '{lib,api,platform,app,store}']
const arrows = rooms.slice(1).map((room, place) => ({
  files: [`src/${room}/**`],
  rules: {
    'no-restricted-imports': [
      'error',
      {
        patterns: [
          {
            regex: `^[@.].*/(${rooms.slice(0, place + 1).join('|')})/`,
            message: 'A room takes only from those below it.',
          },
        ],
      },
    ],
  },
}))

const noNestedSpread = {
  selector: 'ObjectExpression > SpreadElement > ObjectExpression',
  message: 'Write the fields themselves: only then does the compiler find a misspelt or a doubled one.',
}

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
      'no-restricted-syntax': ['error', noNestedSpread],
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
          selector: 'VDocumentFragment > VElement[name=template] > VElement[rawName!=/Page$/]',
          message: 'A page stands as a whole in components/page/Page.vue, or in a frame made of it.',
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
            { regex: '^@/(?!api/|lib/)', message: 'From the app it takes only types, calls and small tools.' },
          ],
        },
      ],
    },
  },
  ...arrows,
  {
    files: ['src/**'],
    plugins: { house: { rules: { 'own-pages-only': ownPagesOnly } } },
    rules: { 'house/own-pages-only': 'error' },
  },
  {
    files: ['src/**'],
    ignores: ['src/store/me.ts'],
    rules: {
      'no-restricted-syntax': [
        'error',
        noNestedSpread,
        { selector: 'CallExpression[callee.object.name="storage"] > [value="userInfo"]', message: 'Use useMe().' },
      ],
    },
  },
  {
    files: ['src/**'],
    ignores: ['src/lib/{storage,tips}.ts', 'src/app/{events,navigation}.ts', 'src/platform/redirect*.ts'],
    rules: {
      'no-restricted-properties': [
        'error',
        ...['$emit', '$on', '$once', '$off'].map((property) => ({
          object: 'uni',
          property,
          message: 'Use tell and hear of app/events.',
        })),
        ...['navigateTo', 'redirectTo', 'reLaunch', 'switchTab', 'navigateBack'].map((property) => ({
          object: 'uni',
          property,
          message: 'Use app/navigation, which knows the pages.',
        })),
        ...['getStorageSync', 'setStorageSync', 'removeStorageSync', 'clearStorageSync'].map((property) => ({
          object: 'uni',
          property,
          message: 'Use lib/storage.',
        })),
        ...['showModal', 'showActionSheet'].map((property) => ({
          object: 'uni',
          property,
          message: 'Use lib/tips: what it asks waits until its page is in front.',
        })),
      ],
    },
  },
)
