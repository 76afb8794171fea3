import { FightHeadType, FightPushType } from '../../game/shared/fight'
import { Refusal, Status } from '../refusal'
import { intervalOf } from './blows'
import { ownerOf, setOwner } from './bosses'
import { isAlive, isBoss, isCommon, isHuman, isPerson } from './fighters'
import type { Body, Fighter } from './place'
import type { Scene } from './scene'
import { strikeBack } from './skills'
import { strike } from './step'

/** From the choice of a target to the first blow. */
const FIRST_BLOW = 300
/** Who hit a player stays open to attack for so long where not everybody is. */
const OPEN = 30_000

/** Never strike back. */
const harmless: readonly FightHeadType[] = [
  FightHeadType.PickMonster,
  FightHeadType.PickItem,
  FightHeadType.TaskItem,
  FightHeadType.Biaoche,
  FightHeadType.No_Attack_Monster,
  FightHeadType.PickCrossThread,
  FightHeadType.Alien_Monster,
]

/** Sets to whom the next blows go; nobody gains a blow by changing targets. */
export function aimAt(scene: Scene, fighter: Body, target: Fighter | null): void {
  const changed = fighter.target !== (target?.id ?? 0)
  // Who taps the same one again and again strikes none the later.
  if (!changed && scene.line.has(fighter.id, 'blow')) return
  fighter.target = target?.id ?? 0
  scene.line.drop(fighter.id, 'blow')
  if (target && isAlive(fighter)) {
    const ready = fighter.own.struckAt + intervalOf(fighter)
    scene.line.plan(Math.max(scene.ms + FIRST_BLOW, ready), fighter.id, 'blow', () => strike(scene, fighter))
  }
  if (changed && isBoss(fighter))
    scene.news.add(FightPushType.monster, { id: fighter.id, target: fighter.target })
  if (changed && fighter.player) markQuestFight(scene, fighter, target)
}

/** Who fights a monster of his own quest is left alone by others. */
function markQuestFight(scene: Scene, fighter: Fighter, target: Fighter | null): void {
  const belongId = target?.belongId ? fighter.uId! : 0
  if ((fighter.belongId ?? 0) !== belongId) scene.change(fighter, { belongId })
}

/** Everybody who fought this one looks for somebody else. */
export function letGo(scene: Scene, gone: Fighter, by?: Fighter | null): void {
  for (const fighter of scene.all()) if (fighter.target === gone.id) goOn(scene, fighter, gone, by)
}

function goOn(scene: Scene, fighter: Fighter, former: Fighter, by?: Fighter | null): void {
  if (isBoss(fighter)) {
    setOwner(scene, fighter, ownerOf(scene, fighter, by))
    return
  }
  const next = fighter.player ? nextFor(scene, fighter, former) : attackerOf(scene, fighter.id)
  if (!next) scene.news.drop(fighter.id)
  aimAt(scene, fighter, next ?? null)
}

/** On their own, players go on with ordinary monsters only. */
function nextFor(scene: Scene, fighter: Fighter, former: Fighter): Fighter | undefined {
  const auto = isHuman(fighter) && fighter.player!.i.pvpSets.auto === 1
  return auto && isCommon(former) ? nextInCrowd(scene) : undefined
}

/** One whom nobody else fights, if there is any. */
export function nextInCrowd(scene: Scene): Fighter | undefined {
  const crowd = scene
    .all()
    .filter((one) => isCommon(one) && isAlive(one) && !one.belongId && !one.own.guarded)
  return crowd.find(({ id }) => !attackerOf(scene, id)) ?? crowd[0]
}

function attackerOf(scene: Scene, id: number): Fighter | undefined {
  return scene.players().find(({ target }) => target === id)
}

/** What somebody does who was struck and lives. */
export function answerBlow(scene: Scene, struck: Fighter, by: Fighter): void {
  if (struck.player) {
    if (by.player && !scene.get(struck.target)?.player) turnOn(scene, struck, by)
  } else if (isBoss(struck)) {
    if (!struck.target) setOwner(scene, struck, ownerOf(scene, struck, by))
  } else if (!struck.target && !harmless.includes(struck.type) && !isPerson(struck)) aimAt(scene, struck, by)
}

/** Players strike back at others if they want to, residents always do. */
function turnOn(scene: Scene, struck: Fighter, by: Fighter): void {
  if (isHuman(struck) && !struck.player!.i.pvpSets.beatBack) return
  if (whyNot(scene, struck, by)) return
  aimAt(scene, struck, by)
  strikeBack(scene, struck)
}

/** Why this one may not hit that one; the client knows these rules as well and seldom asks in vain. */
export function whyNot(scene: Scene, by: Fighter, on: Fighter): Refusal | undefined {
  const refuse = (text: string) => new Refusal(Status.failed, text)
  if (on.own.guarded || on.type === FightHeadType.No_Attack_Monster) return refuse('现在无法攻击')
  if (on.belongId && !on.player && on.belongId !== by.uId) return refuse('这是别人的对手')
  if (!by.player || !on.player) return undefined
  if (by.belongId || on.belongId) return refuse('任务剧情中无法互相攻击')
  const pk = scene.place.pk()
  if (pk === 0) return refuse('当前地图为和平地图')
  if (pk === 2 && !isOpenToAttack(scene, on)) return refuse('当前地图只能攻击归属')
  return spared(scene, by.player.i.pvpSets, by, on) ? refuse('当前模式无法攻击') : undefined
}

type PvpSets = NonNullable<Fighter['player']>['i']['pvpSets']

function spared({ place }: Scene, sets: PvpSets, by: Fighter, on: Fighter): boolean {
  const range = place.cross ? sets.crossAtkRange : sets.atkRange
  const sameServer = by.player!.i.sId === on.player!.i.sId
  if (range === 0) return !!by.guild && by.guild === on.guild && sameServer
  return range === 2 && sameServer
}

/** Where only those may be attacked who are fighting already. */
function isOpenToAttack(scene: Scene, fighter: Fighter): boolean {
  if (scene.ms - fighter.own.hitPlayerAt < OPEN) return true
  return scene.all().some((other) => other.target === fighter.id && isAlive(other))
}

/** Players that clients allow to attack beside those whom they see being somebody's target. */
export function openToAttack(scene: Scene): number[] {
  if (scene.place.pk() !== 2) return []
  return scene.players().flatMap((one) => (scene.ms - one.own.hitPlayerAt < OPEN ? [one.id] : []))
}

/** Who attacks this one, for the marks on their heads: monsters do it all the time and bear none. */
export function attackersOf(scene: Scene, { id }: Fighter): number[] {
  const attackers = scene.all().filter((other) => other.target === id && isAlive(other))
  return attackers.filter((other) => other.player || isPerson(other)).map((other) => other.id)
}
