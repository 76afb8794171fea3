import type { Element, Node } from '@xmldom/xmldom'

/**
 * Gives a skin with `extends` what the other one has: its properties, unless it says otherwise, and its elements below the
 * own ones. An own element with the id of one of those takes its place, and with it all that the other one held.
 */
export function inherit(heir: Element, base: Element): void {
  heir.removeAttribute('extends')
  for (const { name, value } of base.attributes) if (!heir.hasAttribute(name)) heir.setAttribute(name, value)
  for (const own of elementsIn(heir)) {
    const id = own.getAttribute('id')
    const replaced = id && find(base, id)
    if (replaced) replaced.parentNode!.replaceChild(own, replaced)
  }
  for (const inherited of [...base.childNodes].reverse()) heir.insertBefore(inherited, heir.firstChild)
}

const elementsIn = (parent: Element): Element[] => [...parent.childNodes].filter(isElement)

const isElement = (node: Node): node is Element => node.nodeType === 1

function find(parent: Element, id: string): Element | undefined {
  for (const element of elementsIn(parent)) {
    const found = element.getAttribute('id') === id ? element : find(element, id)
    if (found) return found
  }
  return undefined
}
