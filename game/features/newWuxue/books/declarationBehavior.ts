/*
 * Plays tweens that are written as XML in the declarations_json table, looked up by skin name.
 * After entering, each TweenGroup element becomes a group bound to parts of the host and starts at
 * once. The functions at the end go down the XML one level at a time: group to items, item to
 * steps, step to values. Started groups are kept, so that leaving the view can stop them.
 */
import { callLater } from '../../../../engine/time/frame'
import { TweenGroup, TweenItem, type TweenStep } from '../../../../engine/time/tweenGroup'
import { partOf } from '../../../../engine/ui/partOf'
import { getConfig } from '../../../../framework/data/tables'
import { getOption } from '../../../../framework/runtime/options'
import { BaseBehavior } from '../../../../framework/ui/behaviors/behavior'
import type { UIComponent } from '../../../../framework/ui/uiComponent'

/**
 * Motions of a view's parts that are written down beside its layout, for whoever works on them: they play only with the
 * launch option "declar".
 */
export class DeclarationBehavior extends BaseBehavior {
  private host: UIComponent | null = null
  private groups: TweenGroup[] = []

  constructor(private readonly skin: string) {
    super()
  }

  override enter(host: UIComponent): void {
    this.host = host
    // The host is read again inside the callback, because exit may have cleared it before the
    // deferred call runs.
    if (getOption('declar')) callLater(() => this.host && this.play(this.host))
  }

  override exit(): void {
    this.host = null
    // splice empties the list while handing it over, so a second exit finds nothing to stop.
    for (const group of this.groups.splice(0)) group.stop()
  }

  private play(host: UIComponent): void {
    const text = getConfig<string | null>('declarations_json', this.skin)
    if (!text) return
    const root = new DOMParser().parseFromString(text, 'text/xml').documentElement
    for (const element of root.children) {
      if (element.localName !== 'TweenGroup') continue
      const group = new TweenGroup(itemsIn(element, host))
      const id = element.getAttribute('id')
      // The group becomes a property of the host under its id and replaces whatever had that name.
      if (id) Object.assign(host, { [id]: group })
      this.groups.push(group)
      group.play()
    }
  }
}

const plain = (text: string | null) => (text ?? '').replace(/[{}]/g, '')

function itemsIn(group: Element, host: UIComponent): TweenItem[] {
  return [...group.children].flatMap((item) => {
    // An item whose target leads to no object is dropped, and its siblings still play.
    const part = partOf(host, plain(item.getAttribute('target')))
    return part && typeof part === 'object' ? [new TweenItem(part, [...item.children].flatMap(stepOf))] : []
  })
}

function stepOf(element: Element): TweenStep[] {
  // A missing or unreadable duration counts as 0.
  const ms = Number(element.getAttribute('duration')) || 0
  if (element.localName === 'Wait') return [{ wait: ms }]
  // Values are attributes of the element two levels below the step, not of the step itself.
  const values = valuesOf(element.firstElementChild?.firstElementChild)
  if (element.localName === 'To') return [{ to: values as Record<string, number>, ms }]
  return element.localName === 'Set' ? [{ set: values }] : []
}

function valuesOf(holder?: Element | null): Record<string, number | boolean> {
  const entries = [...(holder?.attributes ?? [])].map(
    ({ name, value }) => [name, readValue(plain(value))] as const,
  )
  return Object.fromEntries(entries)
}

function readValue(text: string): number | boolean {
  // The word "false" comes out as false through the second operand; other text is read as a
  // number, so "12.5" gives 12.5.
  return text === 'true' || (text !== 'false' && Number.parseFloat(text))
}
