/** One skin as the resource build writes it. Every other member is an element by its id. */
export interface SkinDescription {
  /** Base class. */
  $sC?: string
  /** The skin's own properties and top elements. */
  $bs?: ElementDescription
  /** Ids of the elements that become parts of the host. */
  $sP?: string[]
  $s?: Record<string, StateDescription>
  $b?: BindingDescription[]
  /** Where its source lies. */
  $path?: string
  [id: string]: unknown
}

export interface ElementDescription {
  $t?: string
  /** Ids of what stands inside. */
  $eleC?: string[]
  /** Ids of what only states put somewhere. */
  $sId?: string[]
  [property: string]: unknown
}

export interface StateDescription {
  $saI?: { target: string; property: string; position: number; relativeTo: string }[]
  $ssP?: (SetPropertyDescription | SetBindingDescription)[]
}

export interface SetPropertyDescription {
  target: string
  name: string
  value: unknown
}

export interface SetBindingDescription {
  target: string
  templates: string[]
  chainIndex: number[]
  property: string
}

export interface BindingDescription {
  $bd: string[]
  /** Which of the texts are property chains; without it the first one is. */
  $bc?: number[]
  $bt: string
  $bp: string
}
