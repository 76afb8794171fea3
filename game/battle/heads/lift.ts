/*
 * Moves the words of a head into the nearest ancestor's grp_plotContainer and keeps them over the
 * spot they had in the head. lift repeats this when x, y or visible of the head change;
 * setCompToLayer remembers where a part belongs, and place converts that spot into the container.
 */
import type { DisplayContainer } from '../../../engine/display/displayContainer'
import type { DisplayObject } from '../../../engine/display/displayObject'
import { Point } from '../../../engine/display/geometry'
import { bindHandler } from '../../../framework/ui/bindings'
import type { FightHeadBase } from './fightHeadBase'

type Scene = DisplayObject & { grp_plotContainer?: DisplayContainer }

const point = new Point()

/** Lifts the words of a head above all heads of the scene, where they follow it until they are over, unseen with it. */
export function lift(head: FightHeadBase): void {
  const { grp_talk: group, life } = head
  if (!group) return
  const follow = () => {
    head.setCompToLayer(group)
    group.visible = head.visible
  }
  life.held.follow('lifted', true, () => {
    // Must come before follow: setCompToLayer notes a place only for children of rootC.
    head.rootC.addChild(group)
    follow()
    const watchers = ['x', 'y', 'visible'].map((axis) => bindHandler(head, [axis], follow))
    const dispose = () => {
      for (const each of watchers) each.dispose()
      group.visible = true
      head.setCompToLayer(group, false)
      head.rootC.removeChild(group)
    }
    return { dispose }
  })
}

export function setCompToLayer(head: FightHeadBase, part: DisplayObject, toLayer: boolean): void {
  const { rootC, life } = head
  // Noted once, while the part still lies in rootC; later its x and y are those of the container.
  if (part.parent === rootC && !life.origins.has(part)) life.origins.set(part, { x: part.x, y: part.y })
  const origin = life.origins.get(part)
  if (!origin) return
  if (toLayer) place(head, part, origin)
  else {
    rootC.addChild(part)
    Object.assign(part, origin, { scaleX: 1, scaleY: 1 })
  }
}

/** As large and at the same place as in the head. */
function place(head: FightHeadBase, part: DisplayObject, { x, y }: { x: number; y: number }): void {
  let scale = head.scaleX
  let scene = head.parent as Scene | null
  // Stops before the scale of the container's owner, which applies there anyway: a head of 0.5
  // under a parent of 0.8 gives 0.4.
  for (; scene && !scene.grp_plotContainer; scene = scene.parent) scale *= scene.scaleX
  const container = scene?.grp_plotContainer
  if (!container) return
  if (part.parent !== container) container.addChild(part)
  head.rootC.toGlobal(x, y, point)
  container.toLocal(point.x, point.y, point)
  Object.assign(part, { x: point.x, y: point.y, scaleX: scale, scaleY: scale })
}
