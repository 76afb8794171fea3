import type { DisplayObject } from '../../../engine/display/displayObject'
import { TouchEvent } from '../../../engine/display/touch'
import { dispose } from '../../../framework/runtime/disposable'
import { put } from '../../../framework/runtime/events'
import { FightEvents } from '../../core/fight/fightEvents'
import { addDisposableListener } from '../../core/util/disposables'
import { lockTouchBriefly } from '../../ui/views/touchLock'
import { addPressScale } from '../../ui/widgets/pressScale'
import type { FightHeadBase } from './fightHeadBase'
import type { Deafness } from './headLife'

/** Words keep taps off the head itself; whoever changes, goes or does not show takes none at all. */
export function setDeaf(head: FightHeadBase, why: Deafness, on: boolean): void {
  const { deaf } = head.life
  if (on) deaf.add(why)
  else deaf.delete(why)
  const isGone = [...deaf].some((reason) => reason !== 'talk')
  head.touchEnabled = !deaf.size
  head.touchChildren = !isGone
  // It may lie in a layer of the scene.
  if (head.img_click) head.img_click.touchEnabled = !isGone
}

export function onTouchBegin(head: FightHeadBase): void {
  const { stage, life } = head
  if (!stage) return
  const ends = [TouchEvent.END, TouchEvent.CANCEL].map((type) =>
    addDisposableListener(stage, type, head.onStageTouchEnd, head),
  )
  life.held.set('touch', { dispose: () => void dispose(ends) })
}

export function onStageTouchEnd(head: FightHeadBase, { type, target }: TouchEvent): void {
  head.life.held.end('touch')
  if (type === TouchEvent.END && (target as DisplayObject).isInside(head.clickComp)) head.onSelect()
}

/** Who has fallen cannot be chosen; who has no hit points at all can always be. */
export function onSelect(head: FightHeadBase): void {
  const { getUserInfo: record, life } = head
  if (!record || !life.isSelectable || (record.hp ?? 1) <= 0) return
  put(FightEvents.select_fighter, head.id, head.sceneId, record, head)
  lockTouchBriefly()
}

/** Lets the head stand, grow and turn around its middle. */
export function setAnchor(head: FightHeadBase): void {
  head.anchorOffsetX = head.width / 2
  head.anchorOffsetY = head.height / 2
  head.touchEffect()
}

export function touchEffect(head: FightHeadBase): void {
  const { held } = head.life
  held.end('press')
  const handles = addPressScale(head)
  held.set('press', { dispose: () => void dispose(handles) })
}
