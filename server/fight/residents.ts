import { anyOf } from '../../game/shared/chance'
import { FightPushType, FightRoleAction } from '../../game/shared/fight'
import { isResident, residentsOf } from '../world/areas'
import type { Player } from '../world/player'
import type { World } from '../world/world'
import { ownerOf, setOwner } from './bosses'
import { isAlive, isBoss, isCommon, isHuman, playerFighter } from './fighters'
import type { Fighter, Place } from './place'
import { isWanted } from './quests'
import type { Scene } from './scene'
import { aimAt, whyNot } from './targets'
import { roleIn } from './view'

/** They look around every few seconds, and are back some time after their death. */
const LOOK = 3000
const AWAY = 20_000
/** So badly hurt they heal themselves, once, by this share of their health. */
const HURT = 0.3
const HEALING = 0.2
/** A boss is left to those who are at most so many levels above his place. */
const FAIR = 2
/** Players below this level are still learning: nobody who lives here attacks them or takes a boss from them. */
const GROWN = 20

type IsBusy = (player: Player) => boolean

/** A place of this level is neither too dangerous for him nor too dull. */
export const suits = (lv: number, { i }: Player): boolean => i.lv >= lv && i.lv < lv + 10

function isFitting({ lv, residents, lives, levels }: Place, player: Player): boolean {
  if (!residents || (lives && !lives(player))) return false
  return levels ? player.i.lv >= levels[0] && player.i.lv <= levels[1] : !!lives || suits(lv, player)
}

/** Those of the area, or of all areas that meet there, whom a player of this level finds there. */
export function residentsFor(place: Place, world: World, isBusy: IsBusy, lv = place.lv): Player[] {
  const { sId, cross, residents, levels } = place
  if (!residents) return []
  const areas = place.areas ?? (sId ? [sId] : cross ? [...world.areaStates.keys()] : [])
  const isFree = (player: Player) => isFitting(place, player) && !isBusy(player)
  const free = areas.flatMap((area) => residentsOf(world, area).filter(isFree))
  if (levels) free.sort((a, b) => Math.abs(a.i.lv - lv) - Math.abs(b.i.lv - lv))
  return free.slice(0, residents)
}

export function callResidents(scene: Scene, isBusy: IsBusy, lv: number): void {
  for (const player of residentsFor(scene.place, scene.world!, isBusy, lv)) {
    scene.bring(playerFighter(scene.world!, player, scene.place))
    live(scene, player, true)
  }
}

/** Somebody is after this one: he is found where he would be, even if nobody had called him there. */
export function chasedResident(scene: Scene, fUid: number, isBusy: IsBusy): Player | undefined {
  const player = scene.world!.players.get(fUid)
  if (!player || !isResident(player) || scene.get(fUid) || isBusy(player)) return undefined
  return isFitting(scene.place, player) ? player : undefined
}

const lifeOf = (uId: number) => `live ${uId}`

/** He does not come back by himself. */
export function sendAway(scene: Scene, uId: number): void {
  const fighter = scene.get(uId)
  for (const player of scene.residents) if (player.i.uId === uId) scene.residents.delete(player)
  scene.line.drop(0, lifeOf(uId))
  if (fighter) scene.remove(fighter)
}

/**
 * Goes on fighting, looks for somebody new, or comes back from the dead. Who is there when a player comes leaves him the first
 * blow at a boss: the way into the scene takes the player some seconds, and weak bosses fall in a few more.
 */
function live(scene: Scene, player: Player, isFirst = false): void {
  const { uId } = player.i
  scene.residents.add(player)
  const resident = scene.get(uId)
  const isUp = resident && isAlive(resident)
  const next = isUp ? LOOK * (1 + scene.random()) : AWAY
  // It outlasts his death.
  scene.line.plan(scene.ms + next, 0, lifeOf(uId), () => {
    // The last player may have left meanwhile, and this one gone elsewhere.
    if (scene.residents.has(player)) (scene.get(uId) ? live : bringResident)(scene, player)
  })
  if (isUp && !resident.own.healed && resident.hp < resident.maxHp * HURT) {
    resident.own.healed = true
    scene.heal(resident, resident, HEALING)
  }
  if (isUp && !scene.get(resident.target)) aimAt(scene, resident, choose(scene, resident, !isFirst))
}

/** A resident walks in, and lives there from now on. */
export function bringResident(scene: Scene, player: Player): void {
  const [resident] = scene.bring(playerFighter(scene.world!, player, scene.place))
  scene.news.add(FightPushType.role, { action: FightRoleAction.enter, role: roleIn(scene, resident!) })
  live(scene, player)
}

const isNewcomer = (fighter: Fighter): boolean => isHuman(fighter) && (fighter.lv ?? 0) < GROWN

/** What players are about to do is theirs: the monster they fight, the boss they were sent for, all bosses while newcomers are here. */
function isLeftToPlayers(scene: Scene, fighter: Fighter): boolean {
  if (isCommon(fighter)) return scene.humans().some(({ target }) => target === fighter.id)
  if (isBoss(fighter))
    return scene.humans().some((one) => isNewcomer(one) || isWanted(scene, one.player!, fighter))
  return isNewcomer(fighter)
}

/** A player has come, or has chosen whom to fight: residents look for somebody else. */
export function makeWay(scene: Scene): void {
  for (const resident of scene.players()) {
    const target = scene.get(resident.target)
    // Whoever attacked them has to bear the answer.
    if (isHuman(resident) || !target || target.player || !isLeftToPlayers(scene, target)) continue
    aimAt(scene, resident, choose(scene, resident))
    if (target.target === resident.id && isBoss(target)) setOwner(scene, target, ownerOf(scene, target))
  }
}

/** Mostly the crowd, now and then a boss; one of them would like to have the boss for himself. */
function choose(scene: Scene, resident: Fighter, withBosses = true): Fighter | null {
  const isFree = (other: Fighter) =>
    other !== resident && isAlive(other) && !whyNot(scene, resident, other) && !isLeftToPlayers(scene, other)
  const free = scene.all().filter(isFree)
  // For the strong ones he would be a matter of seconds, and newcomers would never see him: where there is a crowd, that
  // is theirs.
  const isMatch = (resident.lv ?? 0) <= scene.place.lv + FAIR || !scene.all().some(isCommon)
  const bosses = isMatch && withBosses ? free.filter(isBoss) : []
  const owners = free.filter(({ id, player }) => player && bosses.some(({ target }) => target === id))
  // Where they are at home they stand together.
  const isRival = !scene.place.lives && resident === scene.all().find((one) => one.player && !isHuman(one))
  const wish = scene.random()
  if (isRival && owners.length && wish < 0.3) return owners[0]!
  if (bosses.length && wish < 0.5) return bosses[0]!
  const monsters = free.filter(isCommon)
  const others = monsters.filter((one) => !scene.humans().some(({ player }) => isWanted(scene, player!, one)))
  const crowd = others.length ? others : monsters
  return anyOf(crowd, scene.random) ?? null
}
