import { readFile, writeFile } from 'node:fs/promises'
import { basename } from 'node:path'
import type { Plugin } from 'vite'

/** The router has decoded these. Of a name that comes twice, the last value counts. */
const routeQuery = 'Object.entries(route.query).map(([name, value]) => [name, [value].flat().pop() ?? ""])'

/**
 * A phone's pop-up moves to the page's end. What is to stand before it later still finds its place, where it would
 * otherwise never be drawn.
 */
const movePopup = `const popup = this.$ownerInstance.$el
      const parent = popup.parentNode
      // Its page has closed meanwhile.
      if (!parent) return
      const place = document.createComment('')
      const insertBefore = parent.insertBefore
      parent.insertBefore = (node, next) => insertBefore.call(parent, node, next === popup ? place : next)
      popup.replaceWith(place)
      root.appendChild(popup)`

/**
 * A component's slots are drawn whole as long as its surroundings are. Otherwise a later, shorter comparison skips
 * elements that the next full one asks for, and the page stops answering.
 */
const steadySlots = {
  'setupComponent(instance);': 'instance.isOptimized = optimized;\n      setupComponent(instance);',
  'instance.slots = toRaw(children);\n      def(children, "_", type);': `instance.slots = extend({}, children);
      if (instance.isOptimized) def(instance.slots, "_", type);
      else delete instance.slots._;`,
  'extend(slots, children);\n        if (!optimized && type === 1) {\n          delete slots._;\n        }':
    'const { _, ...named } = children;\n        extend(slots, named);',
}

/** Draws a phone's pages. The framework copies it when the bundle is written. */
const drawing = '@dcloudio/uni-app-plus/dist/uni-app-view.umd.js'

/** Whoever confirms while a picker's wheel still rolls gets what it rolls to, not what it came from. */
const tellAim = (end: string) =>
  `this._options.onSnap && this._options.onSnap(Math.round(Math.min(this._extent, Math.max(0, -${end})) / this._itemSize))`

/**
 * What the libraries leave out and every page would miss: a file's end, and for each text in it the one to put
 * there. The build stops where a new version of a library has changed such a text.
 */
const additions: Record<string, Record<string, string>> = {
  // Without it, a field in a browser shows more characters than it keeps.
  'sard-uniapp/components/input/input.vue': {
    ':placeholder="placeholder"': ':placeholder="placeholder" :maxlength="maxlength"',
  },
  // Screen readers know a field by its placeholder, and what can be tapped by its role.
  'sard-uniapp/components/checkbox/checkbox.vue': {
    ':class="checkboxClass"': 'role="checkbox" :aria-checked="innerChecked" :class="checkboxClass"',
  },
  'sard-uniapp/components/switch/switch.vue': {
    ':class="switchClass"': 'role="switch" :aria-checked="isChecked" :class="switchClass"',
  },
  'sard-uniapp/components/popup/popup.vue': {
    // The back key closes it, as a tap beside it does.
    'import SarOverlay from': 'import { useCover } from "@/composables/useCover";\nimport SarOverlay from',
    'const pageVisible = ref(true);': `const pageVisible = ref(true);
    useCover(() => {
      emit("overlay-click");
      emit("update:visible", false);
    }, () => props.visible && props.overlay);`,
    ...(process.env.UNI_PLATFORM === 'app' && { 'root.appendChild(this.$ownerInstance.$el)': movePopup }),
  },
  // It has no overlay, but lies over the page like one.
  'sard-uniapp/components/crop-image/crop-image.vue': {
    'import { useTranslate } from "../locale";':
      'import { useTranslate } from "../locale";\nimport { useCover } from "@/composables/useCover";',
    'const onCancel = () => {': 'useCover(() => onCancel(), () => props.visible);\n    const onCancel = () => {',
  },
  // Each event would have the page laid out anew, though hardly anybody asks where its target stands.
  '@dcloudio/uni-shared/dist/uni-shared.es.js': {
    'const { id, offsetTop, offsetLeft } = el;': 'const { id } = el;',
    'offsetTop,\n        offsetLeft,':
      'get offsetTop() { return el.offsetTop }, get offsetLeft() { return el.offsetLeft },',
  },
  '@dcloudio/uni-h5/dist/uni-h5.es.js': {
    // So would each picture; only those that keep its proportions need its size.
    'const rootEl = rootRef.value;\n    state2.origWidth =':
      'if (!FIX_MODES[props2.mode]) return;\n    const rootEl = rootRef.value;\n    state2.origWidth =',
    // Most pages that a link opens have no tabs below: a hidden icon isn't fetched.
    'createVNode("img", {\n    "src": getRealPath(iconPath)':
      'createVNode("img", {\n    "loading": "lazy", "src": getRealPath(iconPath)',
    '"maxlength": state2.maxlength,': '"maxlength": state2.maxlength, "placeholder": props2.placeholder,',
    '"maxlength", ': '"maxlength", "placeholder", ',
    'createVNode("uni-button", mergeProps({': 'createVNode("uni-button", mergeProps({ "role": "button",',
    // Screen readers say what a picture shows; without an `alt`, it is decoration.
    'img.draggable = props2.draggable;':
      'img.draggable = props2.draggable; img.alt = rootRef.value.getAttribute("alt") || "";',
    // `asPage` of vite/pages.ts loads the page's script again, not the whole app.
    '"class": "uni-async-error",\n      "onClick": reload\n    }, [t2("uni.async.error")], 8, ["onClick"]':
      '"class": "uni-async-error"\n    }, [t2("uni.async.error")]',
    // A login reopens a page as the only one. That would have no arrow, and nobody would get out.
    'pageMeta.isQuit = true;': 'pageMeta.isQuit = pageMeta.isTabBar || pageMeta.route.startsWith("pages/login/");',
    // The arrow stands before its page has loaded: a quick tap on it would lead home.
    'function onPageHeadBackButton() {':
      'function onPageHeadBackButton() {\n  if (getApp().$route.meta.route !== (getCurrentPages().at(-1) ?? {}).route) return history.back();',
    // A reload forgets the pages behind, but not how many they are: platform/pagesBehind.ts.
    '__id__: __id__ || ++id,': `__id__: __id__ || ++id,
    pagesBehind: { navigateTo: pagesBehind() + 1, redirectTo: pagesBehind() }[type] || 0,`,
    'function createPageState(': `const pagesBehind = () => (history.state || {}).pagesBehind || 0;
function createPageState(`,
    'Math.min(getCurrentPages().length - 1, value)': 'value',
    // And nobody loses an unsaved text on the way home.
    'if (getCurrentPages().length === 1) {\n    uni.reLaunch':
      'if (!pagesBehind()) {\n    if (invokeHook(ON_BACK_PRESS, { from: "backbutton" }) !== true) uni.reLaunch',
    // And "back" closes the pages above its aim, not a number of them: one that hadn't loaded yet isn't among them.
    'removeCurrentPages(Math.abs(info.delta));':
      'removeCurrentPages(getCurrentBasePages().filter((page) => getPage$BasePage(page).id > getStateId()).length);',
    // A tab to which "back" leads is the one in front, as if it had been tapped.
    'onPageShow(instance2, pageMeta);\n          instance2.__isVisible = true;': `onPageShow(instance2, pageMeta);
          instance2.__isVisible = true;
          if (pageMeta.isTabBar) for (const { $: page } of currentPagesMap.values()) page.__isActive = page === instance2;`,
    // A field hands each text on at once, not up to 100 ms later: a quick tap would go by the one before.
    'trigger("input", event, detail);\n  }, 100);': 'trigger("input", event, detail);\n  }, 0);',
    'this._scroll.setVelocityByEnd(c);\n      }': `this._scroll.setVelocityByEnd(c);
      }
      ${tellAim('c')};`,
    // Two fingers on a picture move faster than a busy phone draws: the last move of each frame counts, not its first.
    'function _requestAnimationFrame(e2) {': `let lastMove;
function _requestAnimationFrame(move) {
  lastMove = move;
  const e2 = () => lastMove();`,
    '_isScaling.value = false;\n    _updateOldScale(_scale.value);':
      '_isScaling.value = false;\n    requestAnimationFrame(() => _updateOldScale(_scale.value));',
    // A browser has room for one dialog: whoever asked the one before hears a no.
    'currentShowModalResolve = resolve;': 'onModalClose("cancel");\n    currentShowModalResolve = resolve;',
    'resolveAction = resolve;': 'onActionSheetClose(-1);\n    resolveAction = resolve;',
    // Of too many pictures, those past the limit would vanish without a word: `choosePictures` has one.
    'if (i < count)\n            tempFiles.push(file);': 'tempFiles.push(file);',
    // A film that is stopped while it starts is no fault.
    'video.play();': 'video.play().catch(() => {});',
    // Addresses are encoded already, and pages get their values as they were.
    'encodeQueryString(url);': 'url;',
    'decodedQuery(route.query)': `Object.fromEntries(${routeQuery})`,
  },
  // A page that had others over it, and in whose place another opens, would live on unseen, timers and listeners too.
  '@dcloudio/uni-h5-vue/dist/vue.runtime.esm.js': {
    'resetShapeFlag(current);': 'resetShapeFlag(getInnerChild(instance.subTree));',
    // What is shown and hidden anew while its last fading ends would stay, as a loading mark over its page.
    'if (!el._isLeaving) {': 'if (el[leaveCbKey] !== done) {',
    ...steadySlots,
  },
  [drawing]: {
    'this._scroll.setVelocityByEnd(r)}': `this._scroll.setVelocityByEnd(r), ${tellAim('r')}}`,
  },
  // A route gets ready when it is first asked for: all of them would hold up the first page.
  'vue-router/dist/vue-router.mjs': {
    'routes.forEach(route => addRoute(route));': `const waiting = new Map(routes.map(route => [route.path, route]));
    const matching = path => matchers.find(m => m.re.test(path));
    const prepare = path => {
        for (const known of waiting.has(path) ? [path] : [...waiting.keys()]) {
            addRoute(waiting.get(known));
            waiting.delete(known);
        }
        return matching(path);
    };
    prepare(routes[0].path);`,
    'matcher = matchers.find(m => m.re.test(path));': 'matcher = matching(path) || prepare(path);',
  },
}

function withAdditions(file: string, code: string) {
  for (const [text, replacement] of Object.entries(additions[file])) {
    if (!code.includes(text)) throw new Error(`${file} no longer has ${text}`)
    code = code.replaceAll(text, replacement)
  }
  return code
}

export const libraryAdditions: Plugin = {
  name: 'orlimo:library-additions',
  enforce: 'pre',
  transform(code, id) {
    // Whoever needs one of the control kit's functions would load them all.
    if (/sard-uniapp\/(utils|use)\//.test(id)) return { moduleSideEffects: false }
    const file = Object.keys(additions).find((end) => id.endsWith(end))
    return file && { code: withAdditions(file, code), map: null }
  },
  async closeBundle() {
    if (process.env.UNI_PLATFORM !== 'app') return
    const code = withAdditions(drawing, await readFile(`node_modules/${drawing}`, 'utf8'))
    await writeFile(`${process.env.UNI_OUTPUT_DIR}/${basename(drawing)}`, code)
  },
}
