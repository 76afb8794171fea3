import { FightHeadType } from '../../game/shared/fight'
import { groupNewEvent } from '../../game/shared/growth/rows/groupEvent'
import type { AwardRow } from '../../game/shared/tables'
import { warTimes } from '../../game/shared/world/sectWar'
import { type Attacker, attackerFell, warOf } from '../features/sectWar'
import { isResident } from '../world/areas'
import { isBoss, isHuman } from './fighters'
import type { Blow, BossKill, Fighter, LevelScene, Share } from './place'

/** In a war somebody stands before the gate who wants to be the sect's first disciple. Only members can keep him from it. */

/** How likely the owner gets what luck decides. */
const LUCK = 0.6

const attackerIn = ({ world, place }: LevelScene, sect: number): Attacker | undefined =>
  world && warOf(world, place.sId!)?.attackers[sect]

/** He comes when the war begins, and goes at its end. */
export function callAttacker(scene: LevelScene, sect: number): void {
  const { world, place, now, state } = scene
  const war = warOf(world!, place.sId!)
  if (state.war === war?.st) return
  state.war = war?.st
  for (const former of scene.all().filter(isBoss)) scene.remove(former)
  const attacker = war?.attackers[sect]
  if (!attacker || attacker.winner !== undefined) return
  const [boss] = scene.add({ kind: FightHeadType.Boss, cId: attacker.ms })
  const wait = war!.st + warTimes.challenge - now
  if (wait <= 0) return
  scene.guard(boss!, true)
  scene.after(wait, 'challenge')
}

export function beginChallenge(scene: LevelScene): void {
  for (const boss of scene.all().filter(isBoss)) scene.guard(boss, false)
}

const damageOf = ({ damage }: Attacker, { id }: Fighter): number => damage[id] ?? 0

/** Those who live here help, and leave the victory to others. */
export function countBlow(scene: LevelScene, sect: number, blow: Blow): void {
  const { by, on, miss, damage } = blow
  const attacker = isBoss(on) && attackerIn(scene, sect)
  if (!attacker || !by?.player || miss || on.own.guarded) return
  const taken = damageOf(attacker, by) + Math.min(damage, on.hp)
  if (!isHuman(by) && taken > mostOfHumans(scene, attacker)) {
    blow.miss = true
    return
  }
  attacker.damage[by.id] = taken
  const holder = scene.get(on.target)
  if (isHuman(by) && by.group === sect && holder && !isHuman(holder)) scene.turn(on, by)
}

function mostOfHumans({ world }: LevelScene, { damage }: Attacker): number {
  const humans = Object.entries(damage).filter(([uId]) => !isResident(world!.players.get(Number(uId))!))
  return Math.max(0, ...humans.map(([, taken]) => taken))
}

/** Strangers he does not even notice. */
export function holderOf(scene: LevelScene, sect: number, boss: Fighter): number {
  const taken = ({ id }: Fighter) => boss.own.hurt.get(id) ?? 0
  const members = scene.players().filter((one) => one.group === sect && one.target === boss.id && taken(one))
  const [best] = members.sort((a, b) => Number(isHuman(b)) - Number(isHuman(a)) || taken(b) - taken(a))
  return best?.id ?? 0
}

/** The gate is won, or lost to strangers: then nobody gets anything. */
export function winGate(sect: number, { scene, boss, owner, hurt }: BossKill): Share[] {
  attackerFell(scene.world!, scene.place.sId!, sect, owner?.id ?? 0)
  const { showAwards = [] } = Object.values(groupNewEvent).find(({ mosterId }) => mosterId === boss.cId) ?? {}
  const awardsFor = (...kinds: (number | undefined)[]) =>
    showAwards
      .filter(({ special }) => kinds.includes(special))
      .map(({ propId, num }): AwardRow => ({ propId, num }))
  const extra = scene.random() < LUCK ? awardsFor(1, 2) : awardsFor(1)
  const price = () => !!owner
  return [...hurt.keys()].map((to) => ({
    to,
    awards: awardsFor(undefined),
    price,
    ...(to === owner && { extra }),
  }))
}
