import type { Plugin } from 'vite'

interface Node {
  type: string
  start: number
  end: number
  [field: string]: unknown
}

interface Statement {
  code: string
  declares: string[]
  needs: Set<Statement>
  /** The exports that can't do without it. */
  users: string
}

const isNode = (value: unknown): value is Node => typeof value === 'object' && value !== null

/** Calls `found` for each name in a piece of code that can be a variable's. */
function findNames(node: Node, found: (name: string, isWritten: boolean) => void, isWritten = false) {
  if (node.type === 'Identifier') found(node.name as string, isWritten)
  for (const [field, child] of Object.entries(node)) {
    const place = `${node.type}.${field}`
    const isLabel = !node.computed && ['MemberExpression.property', 'Property.key'].includes(place)
    const isTarget = ['AssignmentExpression.left', 'UpdateExpression.argument'].includes(place)
    if (isNode(child) && !isLabel) findNames(child, found, isTarget)
  }
}

function declaredNames(node: Node) {
  const names: string[] = []
  for (const { id } of (node.declarations as Node[] | undefined) ?? [node])
    if (isNode(id)) findNames(id, (name) => names.push(name))
  return names
}

/** The module's statements, each with what it needs and with the exports that need it. */
function connected(code: string, nodes: Node[], exported: string[]) {
  const owners = new Map<string, Statement>()
  const statements = nodes.map((node) => {
    const declares = declaredNames(node)
    const statement: Statement = { code: code.slice(node.start, node.end), declares, needs: new Set(), users: '' }
    declares.forEach((name) => owners.set(name, statement))
    return statement
  })
  statements.forEach((statement, index) => {
    findNames(nodes[index], (name, isWritten) => {
      const owner = owners.get(name)
      if (!owner) return
      statement.needs.add(owner)
      // A variable can be written only where it is declared.
      if (isWritten) owner.needs.add(statement)
    })
    // What declares nothing completes the last declared of the things that it speaks of.
    if (!statement.declares.length)
      statements
        .filter((other) => statement.needs.has(other))
        .pop()
        ?.needs.add(statement)
  })
  for (const name of exported) {
    const needed = new Set([owners.get(name)].filter((owner) => owner !== undefined))
    for (const statement of needed) {
      statement.users += ` ${name}`
      statement.needs.forEach((other) => needed.add(other))
    }
  }
  return { owners, statements: statements.filter(({ users }) => users) }
}

/** The exported names, and what they are called inside: `export { index$7 as Picker, request }` */
function exportedNames(clause: string) {
  const specifiers = clause.slice(clause.indexOf('{') + 1, clause.indexOf('}')).split(',')
  return new Map(specifiers.map((text) => text.trim().split(' as ')).map(([inside, name = inside]) => [name, inside]))
}

const globals = /(?<![.\w$"'])(?:uni\.(\w+)(?=\()|(getApp|getCurrentPages|Uni(?:Service|View)JSBridge)\b(?!\$))/g

/** Calls that answer later anyway, and that bring much along: their parts load when they are first made. */
const laterCalls = ['previewImage', 'showActionSheet']

const parts = new Map<string, string>()
/** Where each export is to be had, and under which name. */
const places = new Map<string, { name: string; part: string }>()

/**
 * The page framework's browser runtime is one module: the first screen would wait for all that any page needs of it.
 * In parts, each component and each call comes with the pages that use it. A part holds what the same exports need,
 * so no two parts need each other.
 */
export const runtimeParts: Plugin = {
  name: 'orlimo:runtime-parts',
  enforce: 'pre',
  apply: 'build',
  resolveId: (id) => (parts.has(id) ? id : undefined),
  load: (id) => (parts.has(id) ? { code: parts.get(id)!, moduleSideEffects: false } : undefined),
  transform(whole, id) {
    if (!id.endsWith('@dcloudio/uni-h5/dist/uni-h5.es.js')) return
    const end = whole.lastIndexOf('export {')
    const names = exportedNames(whole.slice(end))
    // It also calls itself by way of the global objects that it sets up.
    const code = whole.slice(0, end).replace(globals, (text, call, name) => names.get(call ?? name) ?? text)
    const body = this.parse(code).body as unknown as Node[]
    const nodes = body.filter(({ type }) => type !== 'ImportDeclaration')
    const imports = code.match(/^import .*/gm)!.join('\n')
    const { owners, statements } = connected(code, nodes, [...new Set(names.values())])

    const users = [...new Set(statements.map((statement) => statement.users))]
    const partOf = (name: string) => id.replace('.es.js', `.part${users.indexOf(owners.get(name)!.users)}.js`)
    for (const one of users) {
      const own = statements.filter((statement) => statement.users === one)
      const others = new Set(own.flatMap(({ needs }) => [...needs]).filter((other) => other.users !== one))
      const needed = [...others].flatMap(({ declares }) => declares)
      const declared = own.flatMap(({ declares }) => declares)
      const lines = [
        imports,
        ...needed.map((name) => `import { ${name} } from '${partOf(name)}'`),
        ...own.map((statement) => statement.code),
        `export { ${declared.join(', ')} }`,
      ]
      parts.set(partOf(declared[0]), lines.join('\n'))
    }
    for (const [name, inside] of names) if (owners.has(inside)) places.set(name, { name: inside, part: partOf(inside) })
    for (const name of laterCalls) {
      const place = places.get(name)!
      const toast = places.get('showToast')!
      const part = id.replace('.es.js', `.${name}.js`)
      parts.set(
        part,
        `import { ${toast.name} as showToast } from '${toast.part}'
        const told = (failure) => (showToast({ title: '网络超时', icon: 'none' }), Promise.reject(failure))
        export const ${name} = (options) =>
          import('${place.part}').then((part) => part.${place.name}(options), told)`,
      )
      places.set(name, { name, part })
    }
    // Whoever still imports the whole fails the build, instead of running beside the parts.
    return { code: 'export {}', map: null }
  },
}

/** Leads every import from the runtime to the part that has it. */
export const runtimeImports: Plugin = {
  name: 'orlimo:runtime-imports',
  enforce: 'post',
  apply: 'build',
  async transform(code, id) {
    const imports = /import\s*\{([^}]*)\}\s*from\s*["']@dcloudio\/uni-h5["']/g
    if (!imports.test(code)) return
    const runtime = await this.resolve('@dcloudio/uni-h5', id)
    await this.load(runtime!)
    const led = code.replace(imports, (_, specifiers: string) =>
      specifiers
        .split(',')
        .filter((text) => text.trim())
        .map((text) => {
          const [name, local = name] = text.trim().split(/\s+as\s+/)
          const place = places.get(name)
          if (!place) this.error(`The framework's runtime has no ${name}`)
          return `import { ${place.name} as ${local} } from '${place.part}'`
        })
        .join(';'),
    )
    return { code: led, map: null }
  },
}
