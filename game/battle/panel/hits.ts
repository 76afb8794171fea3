import type { DisplayContainer } from '../../../engine/display/displayContainer'
import { Point } from '../../../engine/display/geometry'
import { Movie } from '../../../framework/movie/movie'
import { MoviePlayer } from '../../../framework/movie/moviePlayer'
import { dispose } from '../../../framework/runtime/disposable'
import { put } from '../../../framework/runtime/events'
import { setTimeout } from '../../../framework/runtime/timers'
import { playSound } from '../../core/audio/sounds'
import { reparentKeepPosition } from '../../core/util/display'
import { isVisibleOnStage } from '../../core/view/layout'
import type { FighterId } from '../../shared/fight'
import { releaseExp } from '../../ui/rewards/rewardFlight'
import { DamageNumber } from '../effects/damageNumber'
import { type HomingBullet, HomingMotion } from '../effects/homingMotion'
import { isAtkMiji, isDefMiji, secretSkillMovieName } from '../effects/manuals/manualNames'
import { UniqueSkillCast } from '../effects/ultimates/casts'
import { ultimateEffect } from '../effects/ultimates/ultimateEffect'
import { UniqueSkillRings } from '../effects/ultimates/uniqueSkillRings'
import type { PlayedLog } from '../fighter'
import type { FightHeadBase } from '../heads/fightHeadBase'
import { type BlowLook, handOf, lookOf, plainLook } from '../play/blowLook'
import { flightMs, hitPointOf } from '../play/flight'
import { showEscortAwards } from '../play/showEscortAwards'
import type { FightPanel } from './fightPanel'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    /** A blow in the training room. */
    one_simulate_fight: true
  }
}

/** One blow between two heads, until it has landed. */
interface Blow {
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

const unseenMs = 500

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
  const { id } = def
  if (!atk?.stage) {
    const land = () => {
      if (def.id !== id) missed(panel, log)
      else if (def.stage) strike(panel, def, log, index, onHit)
    }
    setTimeout(land, null, unseenMs, panel.disposeArr)
    return
  }
  const defStage = panel.getBulletTargetPos(def, new Point())
  const blow: Blow = {
    ...{ panel, atk, def, id, kind: def.userType, log, index, onHit, defStage },
    isOwn: log.fId === panel._myId,
    look: lookOfBlow(atk, log),
    pos: inContainer(panel, defStage),
    atkStage: panel.getBulletTargetPos(atk, new Point()),
  }
  if (blow.isOwn && log.cardSkLv) releaseUltimate(blow)
  else if (blow.isOwn && log.cardEsoId) releaseManual(blow)
  else {
    shoot(blow)
    if (!log.cardSkLv && !log.cardEsoId) panel.randomShout(log, atk.getUserInfo?.eCards ?? [])
  }
}

export const getBulletTargetPos = (head: FightHeadBase, point: Point): Point => hitPointOf(head, point)

function inContainer({ container }: FightPanel, { x, y }: Point): Point {
  return container ? container.toLocal(x, y) : new Point(x, y)
}

// What it looks like

function lookOfBlow(atk: FightHeadBase, log: PlayedLog): BlowLook {
  return lookOf(handOf(atk, log))
}

/** Great blows of others fly as ordinary ones and strike as what they are. */
function greatHit({ panel, atk, log, look, atkStage, defStage, ...blow }: Blow): Partial<BlowLook> {
  const { cardSkLv, cardEsoId } = log
  if (cardSkLv) return { hit: panel.getJuexueMvName('hit', atk.group, cardSkLv) }
  if (!cardEsoId || isDefMiji(cardEsoId)) return {}
  const hit = secretSkillMovieName('hit', cardEsoId)
  if (cardEsoId !== beam) return { hit }
  const { x, y } = offsetOf(blow)
  const along = Math.atan2(defStage.y - atkStage.y + y, defStage.x - atkStage.x + x)
  return { hit, rotation: (along * 180) / Math.PI + 90 }
}

/** A manual whose strike points along its flight. */
const beam = 1510803

const offsetOf = ({ pos, def }: Pick<Blow, 'pos' | 'def'>, lower = 150) => ({
  x: pos.x - def.x,
  y: pos.y - def.y + lower,
})

// Flight

/** Every blow without an opening of its own. */
function shoot(blow: Blow, own?: Partial<BlowLook>): void {
  const { panel, atk, def, log, pos, atkStage, defStage } = blow
  Object.assign(blow.look, own ?? greatHit(blow))
  const bullet = addBullet(atk, blow.look.bullet)
  bullet.gotoAndStop('1', 1)
  panel.oneBullet(log, atk, def, bullet, () => land(blow), 0, pos, atkStage, defStage)
}

function addBullet({ x, y, parent }: FightHeadBase, name: string): MoviePlayer {
  const bullet = Movie.create(name, true)
  bullet.touchEnabled = bullet.touchChildren = false
  bullet.x = x
  bullet.y = y + 100
  parent?.addChild(bullet)
  return bullet
}

/** Where companions sit around a head, and strike from. */
const seats: Record<number, [x: number, y: number]> = {
  1: [-68, -104],
  2: [69, -74],
  3: [-63, -6],
  4: [89, -6],
}

export function oneBullet(
  panel: FightPanel,
  log: PlayedLog,
  atk: FightHeadBase,
  def: FightHeadBase,
  bullet: HomingBullet,
  arrive: (() => void) | null,
  cost: number,
  target: Point,
  atkStage: Point,
  defStage: Point,
): void {
  if (log.hId) {
    const [seat] = Object.entries(atk.npcPos).find(([, id]) => id === log.hId) ?? [1]
    const [x, y] = seats[Number(seat)] ?? seats[1]!
    bullet.x += x
    bullet.y += y
  }
  if (panel.container) reparentKeepPosition(bullet, panel.container)
  const lower = log.tId === panel._myId ? 100 : 150
  const motion = new HomingMotion(bullet, def, offsetOf({ pos: target, def }, lower))
  panel._bullets.push(motion)
  const land = () => {
    panel._bullets = panel._bullets.filter((each) => each !== motion)
    motion.dispose()
    arrive?.()
  }
  motion.arrive(land, null, flightMs(atkStage, defStage, cost))
}

// Great blows of the player

/** Openings are over long before so many have followed. */
const openings = 4

function releaseUltimate(blow: Blow): void {
  const { panel, atk, log, pos, atkStage, defStage } = blow
  const { container, _openings } = panel
  const hit = panel.getJuexueMvName('hit', undefined, log.cardSkLv)
  const look = { ...plainLook, hit, sound: panel.getJuexueSound('hit') }
  const place = { pos, pos1: atkStage, pos2: defStage, padY: plainLook.drop, offset: offsetOf(blow), atk }
  const effect = container && ultimateEffect(atk.group, { ...place, container }, log.cardSkLv ?? 1)
  if (!effect) {
    shoot(blow, look)
    return
  }
  Object.assign(blow.look, look)
  _openings.push(effect)
  if (_openings.length > openings) _openings.shift()?.dispose()
  effect.setResolve(() => {
    if (effect instanceof UniqueSkillRings) flyBlades(blow, effect)
    else if (effect instanceof UniqueSkillCast) throwStrike(blow, effect.costTime)
    else land(blow)
  })
  effect.execute()
}

/** The last blade strikes. Where none could be drawn, the blow lands all the same. */
function flyBlades(blow: Blow, effect: UniqueSkillRings): void {
  const { panel, atk, def, log, pos, atkStage, defStage } = blow
  const blades: (MoviePlayer & HomingBullet)[] = effect._mvs
  const last = () => {
    land(blow)
    effect.dispose()
  }
  if (!blades.length) last()
  for (const blade of blades) {
    blade.scaleFollow = true
    const arrive = blade === blades.at(-1) ? last : null
    panel.oneBullet(log, atk, def, blade, arrive, effect.costTime, pos, atkStage, defStage)
  }
}

function throwStrike(blow: Blow, costTime: number): void {
  const { panel, atk, def, log, pos, atkStage, defStage } = blow
  if (!atk.stage) {
    land(blow)
    return
  }
  const strike = addBullet(atk, panel.getJuexueMvName('shoot'))
  strike.play('1', 0)
  panel.oneBullet(log, atk, def, strike, () => land(blow), costTime, pos, atkStage, defStage)
  playSound(panel.getJuexueSound('shoot'))
}

function releaseManual(blow: Blow): void {
  const { panel, atk, def, log, index, pos, atkStage, defStage, onHit } = blow
  const { _mijiDelegate: director } = panel
  if (!director || !isAtkMiji(log.cardEsoId)) {
    shoot(blow, plainLook)
    return
  }
  Object.assign(blow.look, plainLook, { hit: secretSkillMovieName('hit', log.cardEsoId) })
  director.onHit(atk, def, onHit, log, index, pos, atkStage, defStage, () => land(blow))
}

// Landing

function land(blow: Blow): void {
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
function strike(
  panel: FightPanel,
  def: FightHeadBase,
  log: PlayedLog,
  index: number,
  onHit: () => void,
): void {
  if (log.simulate) put('one_simulate_fight', log)
  else if (isVisibleOnStage(panel)) {
    const { x, y, parent } = def
    DamageNumber.show({ x, y, data: log, myAtk: log.fId === panel._myId, idx: index }, parent)
  }
  onHit()
  panel.updateTopHp(def, log)
}

/** Its head shows somebody else by now: what it won is there without a flight, and whom it felled is gone. */
function missed(panel: FightPanel, { awds, hp = 1, tId = 0 }: PlayedLog): void {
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
  if (own) DamageNumber.contianer = hurtContainer ?? null
  // Another scene may show its own there by now.
  else if (DamageNumber.contianer === hurtContainer) DamageNumber.contianer = null
}
