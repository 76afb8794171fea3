import { ChatType, SystemText } from '../../game/shared/chat'
import { type FightLog, FightType } from '../../game/shared/fight'
import type { AwardRow } from '../../game/shared/tables'
import { keepFightLog } from '../features/chat'
import { killed } from '../features/feuds'
import { isResident } from '../world/areas'
import { give } from '../world/holdings'
import { bossFell } from './bosses'
import { cartFell, isCart } from './carts'
import { isBoss, isCommon, isHuman } from './fighters'
import type { Body, Fighter } from './place'
import { countFall } from './quests'
import { countDeed, spendDoubles, spiritOfSlain, worth } from './rewards'
import type { Scene } from './scene'
import { endSkills } from './skills'
import { aimAt, letGo } from './targets'
import { wearBlade } from './wear'

/** The crowd stands there again when everybody has seen the last one fall; blows of skills land later. */
const BACK = 1000
const BACK_AFTER_SKILL = 2000
/** The dead have ten seconds to buy a return, and their answer some time to arrive. */
const DEAD = 12_000
/** Where there is no return, they see their end and are out. */
const OUT = 2000

/** This blow was the last one. */
export function fall(scene: Scene, dead: Fighter, by: Fighter | null, log: FightLog): void {
  scene.line.drop(dead.id, 'blow')
  if (dead.player) playerFell(scene, dead, by, log)
  else if (isBoss(dead)) bossFell(scene, dead)
  else if (isCart(dead)) cartFell(scene, dead, by, log)
  else monsterFell(scene, dead, by, log)
  letGo(scene, dead, by)
  scene.place.script?.fell?.(scene, dead, by)
}

function monsterFell(scene: Scene, dead: Body, by: Fighter | null, log: FightLog): void {
  if (by && isHuman(by)) {
    countFall(scene, by, dead)
    const spoils = scene.place.crowd?.(by, dead) ?? worth(scene, by, dead)
    spendDoubles(by.player!, spoils)
    const awds = give(by.player!, spoils, scene.random)
    countDeed(scene, by.player!, dead)
    wearBlade(scene, by, log)
    if (awds.length) scene.news.addOwn(by, log, { awds })
    logVictory(scene, by, dead, awds)
  }
  dead.target = 0
  if (dead.belongId) scene.remove(dead, true)
  else if (isCommon(dead)) {
    const wait = log.cardSkLv || log.cardEsoId ? BACK_AFTER_SKILL : BACK
    scene.line.plan(scene.ms + wait, dead.id, 'return', () => rise(scene, dead))
  }
}

/** The strip under the fight tells what each fall brought. Those who only look like somebody have no name there. */
function logVictory(scene: Scene, by: Fighter, { cId }: Fighter, awd: AwardRow[]): void {
  const player = by.player!
  if (!cId || isResident(player)) return
  const name = { conf: 'monster', cId, field: 'name' }
  const mtype = awd.length ? SystemText.won : SystemText.felled
  const line = { type: ChatType.fights, mtype, uId: player.i.uId, name: '', msg: {}, time: scene.now }
  const told = { ...line, params2: { name, reward: { awd } } }
  keepFightLog(player, told)
  scene.news.add('push.chat', told, { to: by })
}

function playerFell(scene: Scene, dead: Body, by: Fighter | null, log: FightLog): void {
  const player = dead.player!
  aimAt(scene, dead, null)
  endSkills(scene, dead)
  dead.own.lockEnd = dead.bountyTs = 0
  const { hunter } = dead.own
  const isWanted = player.i.bounty.expire > scene.now
  dead.own.hunter = undefined
  // The client does the same by itself when it sees the blow.
  player.i.bounty = { expire: 0, map: '' }
  const kind = isWanted && by && hunter?.id === by.id ? hunter.kind : undefined
  // A killer who was after him has other words.
  if (kind) log.atkType = 1
  // What residents do to each other is nobody's business.
  if (by?.player && (isHuman(dead) || isHuman(by)) && !scene.place.contest) {
    const won = killed(player, by.player, { now: scene.now, kind })
    for (const one of [by, dead])
      if (one.kill !== one.player!.i.kill) scene.change(one, { kill: one.player!.i.kill })
    if (isHuman(by)) {
      if (isHuman(dead)) won.push(...spiritOfSlain(by.player))
      const awds = give(by.player, won, scene.random)
      if (awds.length) scene.news.addOwn(by, log, { awds })
    }
  }
  planWayOut(scene, dead)
}

function planWayOut(scene: Scene, dead: Fighter): void {
  const { reborns, dead: rule } = scene.place
  if (typeof rule === 'number') {
    const nextTime = scene.now + rule
    scene.change(dead, { nextTime })
    dead.own.outAt = nextTime * 1000
    scene.line.plan(dead.own.outAt, dead.id, 'out', () => rise(scene, dead))
  } else if (reborns || rule !== 'stays') {
    dead.own.outAt = scene.ms + (reborns ? DEAD : OUT)
    // Where nobody returns, clients have taken him away themselves.
    scene.line.plan(dead.own.outAt, dead.id, 'out', () => scene.remove(dead, !reborns))
  }
}

/** Stands there again with full health. */
export function rise(scene: Scene, fighter: Body): void {
  const { maxHp: hp, own } = fighter
  own.outAt = undefined
  own.hurt.clear()
  own.busyAt = own.risenAt = scene.ms
  scene.line.drop(fighter.id, 'out')
  scene.line.drop(fighter.id, 'return')
  // Clients keep those who have a time to return, and on maps the crowd; the others are new to them.
  const kept = !!fighter.nextTime || (isCommon(fighter) && scene.place.type === FightType.worldboss)
  if (fighter.player) scene.change(fighter, fighter.nextTime ? { hp, nextTime: 0 } : { hp })
  else if (kept) scene.change(fighter, { hp, nextTime: 0, target: 0 })
  else {
    scene.remove(fighter, true)
    fighter.hp = hp
    scene.add(fighter)
  }
}
