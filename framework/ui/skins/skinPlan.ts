/*
 * Reads one skin's raw layout description into plans that SkinBuilder carries out. The constructor
 * works out the skin's own properties, its parts, states and bindings at once, while the plan of
 * an element is made when its id is first asked for and then kept. Sections of the wrong shape are
 * read as empty lists or records, so a damaged description gives a poorer skin.
 */
import { isSafeName } from '../../runtime/objects'
import { UIComponent } from '../uiComponent'
import { ElementPlan, texts } from './elementPlan'
import type { BindingDescription, ElementDescription, SkinDescription, StateDescription } from './layoutFile'

/** What a skin may say about itself. Its elements are members of it too, and must not be mistaken for these. */
export const ownProperties = new Set(
  '$eleC $sId layout currentState width height minWidth maxWidth minHeight maxHeight'.split(' '),
)

export interface BindingPlan {
  target: string
  property: string
  /**
   * Fixed text and property paths side by side; chains tells which of them are paths.
   */
  texts: string[]
  /**
   * Positions in texts that hold paths. Null makes SkinBuilder bind one plain property instead of
   * a template.
   */
  chains: number[] | null
  chain: string[]
}

/** A skin's description, read when the first skin of it is built. */
export class SkinPlan {
  readonly own: ElementPlan
  readonly parts: string[]
  readonly states: [string, StateDescription][]
  readonly bindings: BindingPlan[]
  private readonly elements = new Map<string, ElementPlan | undefined>()

  constructor(
    readonly name: string,
    private readonly description: SkinDescription,
    readonly fullName: (name: string) => string,
  ) {
    // Entries under other names are dropped without a message, so a description cannot write over
    // members such as states.
    const own = Object.entries(record(description.$bs) ?? {}).filter(([property]) =>
      ownProperties.has(property),
    )
    this.own = new ElementPlan(Object.fromEntries(own), fullName)
    this.parts = texts(description.$sP).filter((id) => isPartName(id, name))
    this.states = Object.entries(record(description.$s) ?? {}).map(([state, changes]) => [
      state,
      planState(changes),
    ])
    this.bindings = list<BindingDescription>(description.$b).map(planBinding)
  }

  element(id: string): ElementPlan | undefined {
    // Asks has() and not the value, because undefined is a kept answer too: the id is not
    // described.
    if (this.elements.has(id)) return this.elements.get(id)
    // Only the description's own entries count, so an id like "constructor" does not find an
    // inherited member.
    const description = Object.hasOwn(this.description, id) && isSafeName(id) && record(this.description[id])
    const plan = description ? new ElementPlan(description as ElementDescription, this.fullName) : undefined
    this.elements.set(id, plan)
    return plan
  }
}

/** Parts become members of the view, where they must not take the place of its own. */
function isPartName(id: string, skinName: string): boolean {
  // The "in" test sees inherited members too, so a part called "setStage" is refused.
  const taken = id.startsWith('_') || id in UIComponent.prototype
  if (taken)
    console.error(`${skinName}: views have a member "${id}" themselves, so no part can bear that name`)
  return !taken
}

function planState(changes: unknown): StateDescription {
  const { $saI, $ssP } = (record(changes) ?? {}) as StateDescription
  return { $saI: list($saI), $ssP: list<SetEntry>($ssP).map(planSetEntry) }
}

type SetEntry = NonNullable<StateDescription['$ssP']>[number]

function planSetEntry(entry: SetEntry): SetEntry {
  if ('name' in entry) return entry
  const templates = texts(entry.templates)
  // Makes a new entry and leaves the description as it was read.
  return { ...entry, templates, chainIndex: chainsAmong(templates, entry.chainIndex) }
}

function planBinding({ $bd, $bc, $bt, $bp }: BindingDescription): BindingPlan {
  const parts = texts($bd)
  const chains = $bc ? chainsAmong(parts, $bc) : null
  // The path is used when chains is null: "hostComponent.data.name" becomes three steps, and no
  // text at all gives one empty step.
  return { target: $bt, property: $bp, texts: parts, chains, chain: (parts[0] ?? '').split('.') }
}

function chainsAmong(parts: string[], indices: unknown): number[] {
  // With two parts, [1] stays [1], while 2, -1 or "1" are dropped. Anything but an array gives no
  // positions.
  return Array.isArray(indices) ? indices.filter((at) => Number.isInteger(at) && at in parts) : []
}

function record(value: unknown): Record<string, unknown> | null {
  return typeof value === 'object' && value !== null && !Array.isArray(value)
    ? (value as Record<string, unknown>)
    : null
}

function list<T extends object>(value: unknown): T[] {
  return Array.isArray(value) ? value.filter((each): each is T => !!record(each)) : []
}
