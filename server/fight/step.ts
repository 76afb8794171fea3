import { type FightLog, FightLogKind, FightPushType } from '../../game/shared/fight'
import { aimBlow, landBlow, weightOf } from './blows'
import { fall } from './deaths'
import { isAlive, isBoss, isHuman, isPerson, isSeat } from './fighters'
import type { Blow, Fighter } from './place'
import type { Scene } from './scene'
import { gatherPower, tellPower } from './skills'
import { aimAt, answerBlow, whyNot } from './targets'
import { wearClothes } from './wear'

/** Of a longer jump of the clock only the end is played. */
const LONGEST = 10_000
/** Without a blow everybody recovers; a boss forgets who hurt him. */
const REST = 5
const BOSS_REST = 10
/** Who hits a player cannot leave for a while. */
const LOCK = 10
const RENEWED = 5

/** Gathered power is told about once a second. */
const POWER_EVERY = 1000
const POWER_GIVEN = 3
const POWER_TAKEN = 2

/** Lets everything happen in a scene that is due by `ms`. */
export function play(scene: Scene, ms: number): void {
  if (ms < scene.ms) setBack(scene, scene.ms - ms)
  scene.ms = Math.max(scene.ms, ms - LONGEST)
  for (let due = scene.line.take(ms); due; due = scene.line.take(ms)) {
    scene.ms = Math.max(scene.ms, due.at)
    due.run()
  }
  scene.ms = ms
  const isTold = ms < scene.powerAt
  if (!isTold) scene.powerAt = ms + POWER_EVERY
  for (const fighter of scene.all()) {
    recover(scene, fighter)
    if (fighter.player && !isTold) tellPower(scene, fighter)
  }
}

/** Somebody has set the clock back: nobody shall wait for it to catch up. */
function setBack(scene: Scene, by: number): void {
  scene.line.advance(by)
  scene.ms -= by
  scene.powerAt -= by
  for (const { own } of scene.all())
    for (const key of ['struckAt', 'busyAt', 'hitPlayerAt', 'risenAt'] as const) own[key] -= by
}

function recover(scene: Scene, fighter: Fighter): void {
  const { hp, maxHp, own } = fighter
  if (hp <= 0 || hp >= maxHp || isPerson(fighter) || isSeat(fighter) || scene.place.wounded) return
  const rest = isBoss(fighter) ? (scene.place.rest ?? BOSS_REST) : REST
  if (scene.ms - own.busyAt < rest * 1000) return
  own.hurt.clear()
  own.healed = false
  scene.change(fighter, { hp: maxHp })
}

/** An ordinary blow, and the plan of the next one. */
export function strike(scene: Scene, fighter: Fighter): void {
  const target = scene.get(fighter.target)
  if (!target || !isAlive(fighter)) return
  if (isAlive(target) && !whyNot(scene, fighter, target))
    hit(scene, [aimBlow(scene.random, fighter, target, weightOf(fighter))])
  fighter.own.struckAt = scene.ms
  const next = scene.get(fighter.target)
  if (next) aimAt(scene, fighter, next)
}

/** Blows that fall together. Several are one blow on a group, which leaves the attacker's own target alone. */
export function hit(scene: Scene, blows: Blow[], isWave = blows.length > 1): void {
  const by = blows[0]?.by ?? null
  const logs = blows.map((blow) => land(scene, blow))
  if (isWave) {
    for (const log of logs) log.ow = by?.target ?? 0
    scene.news.logs.push({ t: FightLogKind.group, fId: by?.id ?? 0, logs })
  } else if (logs[0]) scene.news.logs.push(logs[0])
}

function land(scene: Scene, blow: Blow): FightLog {
  scene.place.script?.struck?.(scene, blow)
  const { by, on } = blow
  if (on.own.guarded || !isAlive(on)) blow.miss = true
  const alive = isAlive(on)
  const before = on.hp
  const log = landBlow(scene.random, blow)
  on.own.busyAt = scene.ms
  if (by) meet(scene, blow, by, before - on.hp)
  if (alive && !isAlive(on)) fall(scene, on, by, log)
  else if (alive && by) answerBlow(scene, on, by)
  if (isHuman(on)) wearClothes(scene, on, log)
  return log
}

/** What a blow leaves behind in both. */
function meet(scene: Scene, { on, ultimate, manual }: Blow, by: Fighter, taken: number): void {
  by.own.busyAt = scene.ms
  if (isBoss(on) && (taken || isAlive(on))) on.own.hurt.set(by.id, (on.own.hurt.get(by.id) ?? 0) + taken)
  if (!ultimate && !manual) {
    gatherPower(scene, by, POWER_GIVEN * weightOf(by))
    gatherPower(scene, on, POWER_TAKEN * weightOf(by))
  }
  if (by.player && on.player) hold(scene, by)
}

/** Who attacks players does not slip away. */
function hold(scene: Scene, by: Fighter): void {
  by.own.hitPlayerAt = scene.ms
  if (scene.place.contest) return
  if (by.own.lockEnd - scene.now >= RENEWED) return
  by.own.lockEnd = scene.now + LOCK
  scene.news.add(FightPushType.lock, { cd: by.own.lockEnd }, { to: by })
}
