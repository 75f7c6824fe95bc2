import type { CompilerOptions } from 'vue/compiler-sfc'

type NodeTransform = NonNullable<CompilerOptions['nodeTransforms']>[number]

/** What only the framework's component knows to do, and references to it. */
const special: Record<string, RegExp> = {
  view: /^(ref$|hover|change:)/,
  text: /^(ref$|change:|decode|selectable|space)/,
}

/**
 * In a browser, the page framework makes a component of every `<view>` and `<text>`, though most do no more than the
 * element. A page has hundreds of them: without, it stands a third sooner.
 */
export const plainElements: NodeTransform = (node) => {
  if (process.env.UNI_PLATFORM === 'app' || !('tag' in node) || !(node.tag in special)) return
  const isSpecial = node.props.some((prop) => {
    if (!('arg' in prop)) return special[node.tag].test(prop.name)
    const name = prop.arg && 'content' in prop.arg ? prop.arg.content : 'ref'
    return prop.name === 'bind' && special[node.tag].test(name)
  })
  if (!isSpecial) Object.assign(node, { tag: `uni-${node.tag}`, tagType: 0 })
}
