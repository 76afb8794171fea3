/*
 * Turns the XML source of a skin into plain descriptions for a layout file, and gathers the names
 * it refers to for a later check. The source and its bases are parsed, the bases are merged into
 * the heir from the eldest down, and a SkinCompiler then walks the merged tree, with a further one
 * for each skin written inside. All of them fill the same `CompiledSkins`. Mistakes go to the
 * `complain` callback and the walk continues where it can, so one run may tell several faults.
 */
import { DOMParser, type Element } from '@xmldom/xmldom'
import { perhaps } from './faults'
import { inherit } from './inherit'
import { ELEMENTS, holdsElements, type PropertyKind, propertiesOf } from './skinSchema'
import { readValue, type ValueKind } from './skinValues'

/**
 * A name as written in an attribute. It is noted without checking that such a thing exists; `line`
 * is 0 when the parser gave none.
 */
export interface Reference {
  kind: ValueKind
  name: string
  line: number
}

type Description = Record<string, unknown>

export interface CompiledSkins {
  /** The file's skin, and those written inside it. */
  skins: Record<string, Description>
  /** Names of pictures, texts, skins … to be looked for when everything is known. */
  references: Reference[]
}

/**
 * What one state changes: $saI places elements that don't always stand, $ssP sets or binds
 * properties.
 */
interface StateChanges {
  $saI: { target: string; property: string; position: number; relativeTo: string }[]
  $ssP: Description[]
}

/**
 * Code here goes on after calling it, so it is no substitute for returning or skipping. The line
 * is undefined when the parser knows none.
 */
type Complain = (line: number | undefined, what: string) => void

const LAYOUTS = ['e:HorizontalLayout', 'e:VerticalLayout', 'e:TileLayout']

/** One source file of a skin as members of a layout file; `bases` are the sources of the skin that it extends, and so on. */
export function compileSkin(
  source: string,
  fileName: string,
  complain: Complain,
  ...bases: string[]
): CompiledSkins {
  // Returned empty when there is no root or the outermost element is wrong, so callers get a
  // result in any case.
  const found: CompiledSkins = { skins: {}, references: [] }
  const root = parse(source, complain)
  if (!root) return found
  if (root.tagName !== 'e:Skin') {
    complain(
      root.lineNumber,
      `<${root.tagName}> can't be the outermost element; it must be <e:Skin class="…">`,
    )
    return found
  }
  // With a base and an eldest this becomes [root, base], [base, eldest].
  const heirs: [heir: Element, base: Element][] = []
  let heir = root
  for (const base of bases) {
    // Its faults are told with its own file; here it counts as one line, so that the heir's lines are right.
    const inherited = parse(base.replaceAll('\n', ' '), () => {})
    // Without this base there is nothing to hang the farther ones on, so the chain ends here.
    if (!inherited) break
    heirs.push([heir, inherited])
    heir = inherited
  }
  // Farthest pair first: the base must have taken over what the eldest holds before the root
  // inherits from the base.
  for (const [heir, inherited] of heirs.reverse()) inherit(heir, inherited)
  const name = root.getAttribute('class') ?? ''
  if (name !== fileName)
    complain(root.lineNumber, `the skin's class is "${name}", but the file's name asks for "${fileName}"`)
  // The file's name counts even if the class differs, so the skin is found under the name that was
  // asked for.
  new SkinCompiler(fileName, found, complain).compile(root)
  return found
}

function parse(source: string, complain: Complain): Element | null {
  try {
    const onError = (level: string, message: string, context: any) => {
      if (level !== 'warning') complain(context?.locator?.lineNumber, message.split('\n')[0]!)
    }
    // Faults that the parser survives come through `onError`; those that it throws are told below
    // and give null.
    return new DOMParser({ onError }).parseFromString(source, 'text/xml').documentElement
  } catch (error) {
    const { message, locator } = error as Error & { locator?: { lineNumber: number } }
    if (!message) throw error
    complain(locator?.lineNumber, message.split('\n')[0]!)
    return null
  }
}

/** Properties may be wrapped ("<e:layout>…"); what they hold tells by itself where it belongs. */
function innerElements(element: Element): Element[] {
  return [...element.childNodes].flatMap((node) => {
    if (node.nodeType !== 1) return []
    const inner = node as Element
    // The case of the first letter after the prefix decides: `<e:layout>` is a wrapper and is
    // replaced by what it holds, at any depth, while `<e:Image>` is an element itself.
    return /^(\w+:)?[a-z]/.test(inner.tagName.replace(/^\w+:/, '')) ? innerElements(inner) : [inner]
  })
}

/**
 * Compiles one skin and is used once: ids, states, bindings and the count of unnamed elements
 * belong to that skin, while `found` and `complain` are shared with the skins inside it.
 */
class SkinCompiler {
  private readonly description: Description = { $sC: '$eSk' }
  /**
   * Kept apart until the end, so that they follow the skin's own members in the result.
   */
  private readonly elements: Record<string, Description> = {}
  private readonly parts: string[] = []
  private readonly bindings: Description[] = []
  private readonly states = new Map<string, StateChanges>()
  private readonly ids = new Set<string>()
  private unnamed = 0

  constructor(
    private readonly name: string,
    private readonly found: CompiledSkins,
    private readonly complain: Complain,
  ) {}

  compile(root: Element): void {
    // Ids come first because a binding may name an element further down. States must likewise be
    // known before properties and children are read, as both look them up.
    this.collectIds(root)
    // Without the attribute the split still gives one empty name, which is skipped.
    for (const state of (root.getAttribute('states') ?? '').split(',').map((each) => each.trim()))
      if (state) this.states.set(state, { $saI: [], $ssP: [] })
    // The skin itself goes by the empty id, also as the target of state changes and bindings.
    const own = this.properties(root, '', ['class', 'states'])
    this.fill(root, own, '')
    this.description.$bs = own
    if (this.parts.length) this.description.$sP = this.parts
    if (this.states.size)
      this.description.$s = Object.fromEntries(
        [...this.states].map(([name, changes]) => [name, dense(changes)]),
      )
    if (this.bindings.length) this.description.$b = this.bindings
    // Skins inside this one were added while `fill` ran, so they stand before it.
    this.found.skins[this.name] = Object.assign(this.description, this.elements)
  }

  private collectIds(element: Element): void {
    for (const inner of innerElements(element)) {
      const id = inner.getAttribute('id')
      if (id && this.ids.has(id))
        this.complain(inner.lineNumber, `there is another element with the id "${id}"`)
      if (id) this.ids.add(id)
      // An inner skin has ids of its own, which its own compiler collects; the same id may occur
      // in both.
      if (inner.tagName !== 'e:Skin') this.collectIds(inner)
    }
  }

  /** Makes an element known and gives its id. */
  private element(element: Element): string {
    const named = element.getAttribute('id')
    const id = named || `_${++this.unnamed}`
    if (named) this.parts.push(id)
    const kind = ELEMENTS[element.tagName]
    // An unknown element still gives its id, so its owner lists it, but it gets no description and
    // its content is not looked at.
    if (!kind?.type) {
      const known = Object.keys(ELEMENTS).filter((each) => each.includes(':'))
      this.complain(element.lineNumber, `<${element.tagName}> is unknown${perhaps(element.tagName, known)}`)
      return id
    }
    // Its place is taken before those of what it holds, so that a file reads from the outside in.
    const description: Description = { $t: kind.type }
    this.elements[id] = description
    // The attributes left out here are no properties: the id is used above, and the states are
    // read by `statesOf` when the owner is filled.
    Object.assign(description, this.properties(element, id, ['id', 'includeIn', 'excludeFrom']))
    this.fill(element, description, id)
    return id
  }

  /**
   * Returns only the plain values. Bindings and values for a state, such as alpha.down="0.5", go
   * to `bindings` and `states` instead.
   */
  private properties(element: Element, id: string, apart: string[]): Description {
    const known = propertiesOf(element.tagName)
    const values: Description = {}
    for (const attribute of element.attributes) {
      const {
        name,
        value,
        lineNumber = element.lineNumber,
      } = attribute as typeof attribute & { lineNumber?: number }
      if (apart.includes(name) || name.startsWith('xmlns')) continue
      const [property = '', state] = name.split('.')
      const kind = known[property]
      if (!kind) {
        this.complain(
          lineNumber,
          `<${element.tagName}> has no property "${property}"${perhaps(property, Object.keys(known))}`,
        )
        continue
      }
      const changes = state === undefined ? undefined : this.state(state, lineNumber)
      if (state !== undefined && !changes) continue
      // A value with a brace is known only at run time, so it is neither checked against its kind
      // nor noted as a reference.
      if (value.includes('{')) this.bind(id, property, value, lineNumber, changes)
      else {
        const [finalName, read] = this.read(property, value, kind, lineNumber)
        if (changes) changes.$ssP.push({ target: id, name: finalName, value: read })
        else values[finalName] = read
      }
    }
    return values
  }

  private read(
    property: string,
    value: string,
    kind: PropertyKind,
    line: number | undefined,
  ): [string, unknown] {
    const read = readValue(value, kind)
    if (read.fault) this.complain(line, `${property}="${value}": ${read.fault}`)
    if (read.refers) this.found.references.push({ kind: read.refers, name: value, line: line ?? 0 })
    // A share goes to a property of another name: width="50%" becomes percentWidth: 50, while
    // height="80" stays height: 80.
    const share = kind === 'size' && value.endsWith('%')
    return [share ? `percent${property[0]!.toUpperCase()}${property.slice(1)}` : property, read.value]
  }

  private state(name: string, line: number | undefined): StateChanges | undefined {
    const changes = this.states.get(name)
    if (!changes)
      this.complain(
        line,
        `there is no state "${name}"; ${this.states.size ? `the skin has ${[...this.states.keys()].join(', ')}` : 'name it in states="…" of <e:Skin>'}`,
      )
    return changes
  }

  /** "{hostComponent.data.name}", alone or among other text; "data" alone means the host's. */
  private bind(
    id: string,
    property: string,
    value: string,
    line: number | undefined,
    changes?: StateChanges,
  ): void {
    const texts: string[] = []
    const chains: number[] = []
    // The group in the pattern keeps the braced pieces in the result: "Lv.{data.lv}/{a.text}"
    // gives "Lv.", "{data.lv}", "/", "{a.text}" and an empty end, which is dropped.
    for (const piece of value.split(/(\{[^}]*\})/)) {
      if (!piece) continue
      if (piece.startsWith('{')) {
        // Noted before the push, so it is the index that the chain is about to get.
        chains.push(texts.length)
        texts.push(this.chain(piece.slice(1, -1).trim(), line))
      } else texts.push(piece)
    }
    const single = texts.length === 1
    // For a state the indexes are always given; otherwise a lone piece goes without $bc.
    if (changes) changes.$ssP.push({ target: id, templates: texts, chainIndex: chains, property })
    else this.bindings.push({ $bd: texts, $bt: id, $bp: property, ...(!single && { $bc: chains }) })
  }

  private chain(text: string, line: number | undefined): string {
    const [first = ''] = text.split('.')
    if (first === 'data') return `hostComponent.${text}`
    if (first !== 'hostComponent' && !this.ids.has(first))
      this.complain(
        line,
        `{${text}} must begin with data, hostComponent or an element's id${perhaps(first, this.ids)}`,
      )
    return text
  }

  /** Puts what stands inside an element where it belongs: layout, viewport, skin or child. */
  private fill(element: Element, description: Description, id: string): void {
    const known = propertiesOf(element.tagName)
    const children: { element: Element; id: string; states: string[] | null }[] = []
    for (const inner of innerElements(element)) {
      // Asked before the other cases, because a group holds elements too and would take its layout
      // for a child.
      if (LAYOUTS.includes(inner.tagName) && 'layout' in known) description.layout = this.element(inner)
      else if (inner.tagName === 'e:Skin') this.innerSkin(inner, element, description, id)
      else if ('viewport' in known) description.viewport = this.element(inner)
      else if (holdsElements(element.tagName))
        children.push({ element: inner, id: this.element(inner), states: this.statesOf(inner) })
      else
        this.complain(
          inner.lineNumber,
          `<${element.tagName}> can't hold <${inner.tagName}>; only groups and skins hold elements`,
        )
    }
    // An empty list of states is not null: an element excluded from every state is listed in $sId,
    // but no state places it.
    const always = children.filter(({ states }) => !states)
    const sometimes = children.filter(({ states }) => states)
    if (always.length) description.$eleC = always.map((child) => child.id)
    if (sometimes.length) description.$sId = sometimes.map((child) => child.id)
    for (const child of sometimes) {
      // The neighbour must be one that always stands, as another conditional one may be absent in
      // that state. The slice begins with the child itself, which has states and so is never
      // found.
      const next = children.slice(children.indexOf(child)).find(({ states }) => !states)
      const place = next ? { position: 2, relativeTo: next.id } : { position: 1, relativeTo: '' }
      // An unknown state is told by `state` and skipped; the others still get their entry.
      for (const state of child.states!)
        this.state(state, child.element.lineNumber)?.$saI.push({ target: child.id, property: id, ...place })
    }
  }

  /** The states an element shows in; null for all. */
  private statesOf(element: Element): string[] | null {
    const names = (attribute: string) =>
      element
        .getAttribute(attribute)
        ?.split(',')
        .map((each) => each.trim())
    const not = names('excludeFrom')
    // includeIn wins when both are given. With states "up,down", excludeFrom="up" gives ["down"].
    return (
      names('includeIn') ?? (not ? [...this.states.keys()].filter((state) => !not.includes(state)) : null)
    )
  }

  private innerSkin(skin: Element, owner: Element, description: Description, id: string): void {
    const known = propertiesOf(owner.tagName)
    const property = 'itemRendererSkinName' in known ? 'itemRendererSkinName' : 'skinName'
    if (!(property in known)) {
      this.complain(skin.lineNumber, `<${owner.tagName}> takes no skin`)
      return
    }
    // A skin without a class is named after its owner: inside the element "ok" of ASkin it becomes
    // ASkin_ok.
    const name = skin.getAttribute('class') || `${this.name}_${id}`
    // Attributes were read before, so an inner skin replaces one named by attribute.
    description[property] = name
    new SkinCompiler(name, this.found, this.complain).compile(skin)
  }
}

function dense({ $saI, $ssP }: StateChanges): Partial<StateChanges> {
  // A length of 0 spreads to nothing, so empty lists are left out and a state without changes
  // becomes {}.
  return { ...($saI.length && { $saI }), ...($ssP.length && { $ssP }) }
}
