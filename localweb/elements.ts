const controls = document.getElementById('controls')!

/** An element with its properties and children. */
export function make<Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  properties: object = {},
  ...children: (Node | string)[]
) {
  const element = Object.assign(document.createElement(tag), properties)
  element.append(...children)
  return element
}

export const row = (title: string, field: Node) => make('label', { className: 'row' }, title, field)

export const action = (title: string, onclick: () => void) => make('button', { className: 'action', onclick }, title)

/** A line to tap: a name, and what is behind it. */
export const entry = (title: string, note: string, onclick: () => void) =>
  make('button', { className: 'entry', onclick }, title, make('small', {}, note))

export const section = (title: string, isOpen: boolean, ...children: (Node | string)[]) =>
  controls.append(make('details', { open: isOpen }, make('summary', {}, title), ...children))
