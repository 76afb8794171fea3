/*
 * Turns one logged hit into a visible blow: it gathers both heads, their places and the look into
 * a Blow, then picks how it flies. Hits of another scene are dropped, and those with a hidden or
 * absent fighter take their time unseen before they count.
 */
import { Point } from '../../../engine/display/geometry'
import type { PlayedLog } from '../fighter'
import type { FightHeadBase } from '../heads/fightHeadBase'
import { handOf, lookOf } from '../play/blowLook'
import { hitPointOf } from '../play/flight'
import { flyUnseen, shoot } from './bullets'
import type { FightPanel } from './fightPanel'
import { releaseManual, releaseUltimate } from './greatBlows'
import { type Blow, inContainer, missed, strike } from './landing'

export function oneHit(
  panel: FightPanel,
  sceneId: string,
  atk: FightHeadBase | null,
  def: FightHeadBase,
  onHit: () => void,
  log: PlayedLog,
  index: number,
): void {
  if (sceneId !== panel._delegate.sceneId()) return
  // Kept because the head may show another fighter by the time the unseen flight ends; the hit
  // then counts as missed.
  const { id } = def
  // Some bosses hide until the player's quest leads to them, or inside of somebody else.
  if (!atk?.stage || !atk.visible || !def.visible) {
    flyUnseen(panel, () => {
      if (def.id !== id) missed(panel, log)
      else if (def.stage) strike(panel, def, log, index, onHit)
    })
    return
  }
  const defStage = panel.getBulletTargetPos(def, new Point())
  const blow: Blow = {
    panel,
    atk,
    def,
    id,
    kind: def.userType,
    log,
    index,
    onHit,
    defStage,
    isOwn: log.fId === panel._myId,
    look: lookOf(handOf(atk, log)),
    pos: inContainer(panel, defStage),
    atkStage: panel.getBulletTargetPos(atk, new Point()),
  }
  // A log with both cards plays the ultimate. Great blows of others fly as common shots, without a
  // shout.
  if (blow.isOwn && log.cardSkLv) releaseUltimate(blow)
  else if (blow.isOwn && log.cardEsoId) releaseManual(blow)
  else {
    shoot(blow)
    if (!log.cardSkLv && !log.cardEsoId) panel.randomShout(log, atk.getUserInfo?.eCards ?? [])
  }
}

export const getBulletTargetPos = (head: FightHeadBase, point: Point): Point => hitPointOf(head, point)
