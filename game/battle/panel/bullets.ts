import type { Point } from '../../../engine/display/geometry'
import { now } from '../../../engine/time/clock'
import { Movie } from '../../../framework/movie/movie'
import type { MoviePlayer } from '../../../framework/movie/moviePlayer'
import { reparentKeepPosition } from '../../core/util/display'
import { type HomingBullet, HomingMotion } from '../effects/homingMotion'
import { isDefMiji, secretSkillMovieName } from '../effects/manuals/manualNames'
import type { PlayedLog } from '../fighter'
import type { FightHeadBase } from '../heads/fightHeadBase'
import type { BlowLook } from '../play/blowLook'
import { flightMs } from '../play/flight'
import type { FightPanel } from './fightPanel'
import { type Blow, land } from './landing'
import type { Bullet } from './parts'

/** Every blow without an opening of its own. */
export function shoot(blow: Blow, own?: Partial<BlowLook>): void {
  const { panel, atk, def, log, pos, atkStage, defStage } = blow
  Object.assign(blow.look, own ?? greatHit(blow))
  const bullet = bulletAt(atk, blow.look.bullet)
  bullet.gotoAndStop('1', 1)
  panel.oneBullet(log, atk, def, bullet, () => land(blow), 0, pos, atkStage, defStage)
}

/** It stands where its head does, and is shown once it flies. */
export function bulletAt({ x, y }: FightHeadBase, name: string): MoviePlayer {
  const bullet = Movie.create(name, true)
  bullet.touchEnabled = bullet.touchChildren = false
  bullet.x = x
  bullet.y = y + 100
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
  const from = bullet.parent ?? atk.parent
  const to = panel.container ?? from
  if (to) reparentKeepPosition(bullet, to, from)
  const lower = log.tId === panel._myId ? 100 : 150
  const motion = new HomingMotion(bullet, def, offsetOf({ pos: target, def }, lower))
  panel._bullets.push(motion)
  const land = () => {
    takeOff(panel, motion)
    motion.dispose()
    arrive?.()
  }
  motion.arrive(land, null, flightMs(atkStage, defStage, cost))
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

/** From a head to what is struck on it. */
export const offsetOf = ({ pos, def }: Pick<Blow, 'pos' | 'def'>, lower = 150) => ({
  x: pos.x - def.x,
  y: pos.y - def.y + lower,
})

const takeOff = (panel: FightPanel, bullet: Bullet) => {
  panel._bullets = panel._bullets.filter((each) => each !== bullet)
}

const unseenMs = 500

/** From somebody who is not to be seen: it lands when all others do. */
export function flyUnseen(panel: FightPanel, land: () => void): void {
  const end = now() + unseenMs
  const bullet: Bullet = {
    tick(time) {
      if (time < end) return
      takeOff(panel, bullet)
      land()
    },
    dispose() {},
  }
  panel._bullets.push(bullet)
}
