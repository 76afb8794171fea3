import { isSafeName } from '../../runtime/objects'

/** These hold objects, which no file can write down. Only containers have children, and what has some is taken for one. */
const objects = new Set(['children', 'elementsContent', 'mask', 'filters'])
/** These hold other parts of the skin. */
const parts = new Set(['layout', 'viewport'])

/** Answers by class: every skin that is built asks for the same ones again. */
const known = new WeakMap<object, Map<string, boolean>>()

/**
 * Whether a layout file may set this member of an element. A value in the place of a method, or of what the element
 * keeps for itself, would break it long after the file was read.
 */
export function isAttribute(element: object, name: string): boolean {
  const prototype = Object.getPrototypeOf(element)
  let answers = known.get(prototype)
  if (!answers) known.set(prototype, (answers = new Map()))
  let answer = answers.get(name)
  if (answer === undefined) answers.set(name, (answer = canBeSet(prototype, name)))
  return answer
}

/** Whether it can follow the data of a view. */
export function isBindable(element: object, name: string): boolean {
  return !parts.has(name) && isAttribute(element, name)
}

function canBeSet(prototype: object, name: string): boolean {
  if (!name || typeof name !== 'string' || name.startsWith('_')) return false
  if (objects.has(name) || !isSafeName(name)) return false
  for (let each = prototype; each; each = Object.getPrototypeOf(each)) {
    const member = Object.getOwnPropertyDescriptor(each, name)
    if (member) return !!member.set
  }
  return true
}
