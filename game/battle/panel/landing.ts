import type { DisplayContainer } from '../../../engine/display/displayContainer'
import { Point } from '../../../engine/display/geometry'
import { Movie } from '../../../framework/movie/movie'
import { MoviePlayer } from '../../../framework/movie/moviePlayer'
import { dispose } from '../../../framework/runtime/disposable'
import { put } from '../../../framework/runtime/events'
import { playSound } from '../../core/audio/sounds'
import { isVisibleOnStage } from '../../core/view/layout'
import type { FighterId } from '../../shared/fight'
import { releaseExp } from '../../ui/rewards/rewardFlight'
import { DamageNumber } from '../effects/damageNumber'
import type { PlayedLog } from '../fighter'
import type { FightHeadBase } from '../heads/fightHeadBase'
import type { BlowLook } from '../play/blowLook'
import { hitPointOf } from '../play/flight'
import { showEscortAwards } from '../play/showEscortAwards'
import type { FightPanel } from './fightPanel'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    /** A blow in the training room. */
    one_simulate_fight: true
  }
}

/** One blow between two heads, until it has landed. */
export interface Blow {
  panel: FightPanel
  atk: FightHeadBase
  def: FightHeadBase
  /** Whose head it was when the blow was dealt. */
  id: FighterId
  kind: number
  log: PlayedLog
  index: number
  isOwn: boolean
  look: BlowLook
  /** What is struck: in the scene's container, and both ends on the stage. */
  pos: Point
  atkStage: Point
  defStage: Point
  onHit: () => void
}

export function inContainer({ container }: FightPanel, { x, y }: Point): Point {
  return container ? container.toLocal(x, y) : new Point(x, y)
}

export function land(blow: Blow): void {
  const { panel, def, log, isOwn, look } = blow
  showEscortAwards(log, panel._myId, blow.kind)
  if (isOwn || panel._delegate.isGuide()) playSound(look.sound)
  if (def.id !== blow.id) {
    missed(panel, log)
    return
  }
  if (log.tId === panel._myId) panel.my?.reduceHpEffect()
  if (isOwn) def.reduceHpEffect()
  if (def.stage) strike(panel, def, log, blow.index, blow.onHit)
  else panel.updateTopHp(def, log)
  if (panel.isEnter && panel.container && def.stage && isVisibleOnStage(panel))
    burst(panel.container, inContainer(panel, hitPointOf(def)), look)
}

/** Hidden scenes go on without being drawn. */
export function strike(
  panel: FightPanel,
  def: FightHeadBase,
  log: PlayedLog,
  index: number,
  onHit: () => void,
): void {
  if (log.simulate) put('one_simulate_fight', log)
  else if (isVisibleOnStage(panel) && def.visible) {
    const { x, y, parent } = def
    // A scene that stood above this one has taken its own away.
    if (!DamageNumber.contianer?.stage) panel.setHurtContainer(true)
    DamageNumber.show({ x, y, data: log, myAtk: log.fId === panel._myId, idx: index }, parent)
  }
  onHit()
  panel.updateTopHp(def, log)
}

/** Its head shows somebody else by now: what it won is there without a flight, and whom it felled is gone. */
export function missed(panel: FightPanel, { awds, hp = 1, tId = 0 }: PlayedLog): void {
  if (awds?.length) releaseExp()
  if (hp <= 0 && !panel.getFighter(tId)) panel.dieNoNotice(tId)
}

function burst(container: DisplayContainer, { x, y }: Point, { hit, drop, rotation }: BlowLook): void {
  const movie = Movie.create(hit, true)
  movie.touchEnabled = movie.touchChildren = false
  movie.x = x
  movie.y = y + drop
  movie.rotation = rotation
  movie.scaleX = movie.scaleY = 1 / container.scaleX
  container.addChild(movie)
  movie.play('1', 1)
}

/** Movies that play out of sight never end. */
export function clearHits({ container, _openings }: FightPanel): void {
  dispose(_openings)
  for (const child of [...(container?.children ?? [])]) if (child instanceof MoviePlayer) child.dispose()
}

export function setHurtContainer({ hurtContainer }: FightPanel, own: boolean): void {
  if (own) {
    DamageNumber.contianer = hurtContainer ?? null
    DamageNumber.prepare()
    // Another scene may show its own there by now.
  } else if (DamageNumber.contianer === hurtContainer) DamageNumber.contianer = null
}
