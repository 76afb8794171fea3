import { FightPushType, FightRoleAction, type FightSnapshot, type SkillKind } from '../../game/shared/fight'
import type { ServerClock } from '../clock'
import type { DuelResult } from '../features/ladder'
import { Refusal, Status } from '../refusal'
import type { Player } from '../world/player'
import { whenWritten } from '../world/tracked'
import type { World } from '../world/world'
import { buyCourage, buyReturn } from './bought'
import { bringCarts } from './carts'
import { beginChase, type Chase, checkChase } from './chases'
import { choose, goOnAlone } from './choices'
import { type FightCommand, runCommand } from './commands'
import { coolingOf, isNamed } from './coolings'
import { leaveLevel } from './doors'
import { growFighter, isAlive, playerFighter, roleAt } from './fighters'
import { formUp } from './formations'
import { News } from './news'
import type { Deed, Fighter, Place } from './place'
import { bringOwnMonster } from './quests'
import { bringResident, callResidents, chasedResident, makeWay, residentsFor, sendAway } from './residents'
import { Scene } from './scene'
import { release } from './skills'
import { isBossDead, type PlaceState, stateOf, untouched } from './states'
import { play } from './step'
import { aimAt } from './targets'
import { roleIn, snapshotFor, tell } from './view'

/** How a fight reaches its players. */
export interface Out {
  push(uId: number, type: string, data: object): void
  /** Tells everybody what changed of their own data. */
  changes(): void
}

/** A broken connection may come back for so long; meanwhile the fighter can be hit. */
const LOST = 30_000
/** A client needs so long to build a scene anew. */
const SETTLING = 1000
/** After so long without a blow a fight is over. */
const IN_FIGHT = 5000

/** All scenes of the world and who is in them. Whatever happens by a request reaches the others at once. */
export class Fights {
  private readonly scenes = new Map<string, Scene>()
  private readonly stays = new Map<number, Scene>()
  /** Scenes with players, the only ones in which time passes. */
  private readonly awake = new Set<Scene>()

  constructor(
    readonly world: World,
    private readonly clock: ServerClock,
    private readonly out: Out,
    private readonly random: () => number = Math.random,
  ) {}

  /** Lets everything happen that is due, wherever somebody is. */
  step(now = this.clock.now()): void {
    for (const scene of this.awake) {
      try {
        play(scene, now)
        for (const fighter of scene.humans()) fighter.own.keepUp?.()
        formUp(scene)
        this.tell(scene)
        if (!scene.humans().length) this.sleep(scene)
      } catch (error) {
        // One place's trouble is not everybody's.
        console.error(`${scene.place.key}:`, error)
      }
    }
  }

  /** The player joins, or finds his fighter as it stands. */
  enter(player: Player, place: Place, chase?: Chase): FightSnapshot {
    const { uId } = player.i
    const scene = this.sceneOf(place)
    this.wake(scene, player.i.lv)
    if (chase) this.findChased(scene, player, chase)
    if (this.sceneAt(uId) !== scene) this.leave(player)
    const former = scene.get(uId)
    // The client begins each stay with it switched off; only a broken connection goes on as it was.
    if (!former?.own.lostAt) player.i.pvpSets.auto = 0
    const [fighter] = former ? [former] : scene.bring(playerFighter(this.world, player, place))
    this.stays.set(uId, scene)
    fighter!.own.lostAt = undefined
    tellMissed(scene, fighter!)
    if (!former) {
      fighter!.own.keepUp = whenWritten(() => keepUp(scene, fighter!))
      const role = roleIn(scene, fighter!)
      scene.news.add(FightPushType.role, { action: FightRoleAction.enter, role }, { except: fighter })
    }
    bringOwnMonster(scene, fighter!)
    bringCarts(scene, fighter!)
    makeWay(scene)
    scene.place.script?.came?.(scene, fighter!, !!former)
    if (chase) beginChase(scene, fighter!, chase)
    this.tell(scene)
    return snapshotFor(scene, fighter!)
  }

  /** Whoever is refused stays where he is, and nobody has come to this scene. */
  private findChased(scene: Scene, player: Player, chase: Chase): void {
    const comes = chasedResident(scene, chase.fUid, this.isBusy)
    try {
      checkChase(scene, player, chase, comes)
      if (comes) bringResident(scene, comes)
    } catch (refusal) {
      if (!scene.humans().length) this.sleep(scene)
      throw refusal
    }
  }

  /** Never refused, and the same however often it is asked. With a name only out of that place. */
  leave(player: Player, name?: string): { cd: number } & Partial<DuelResult> {
    const { uId } = player.i
    const scene = this.sceneAt(uId)
    const fighter = scene?.get(uId)
    if (!scene || !fighter || (name && !isNamed(scene.place.sceneId, name)))
      return { cd: name ? coolingOf(player, name) : 0 }
    this.stays.delete(uId)
    const { lostAt = scene.ms, busyAt } = fighter.own
    // Whoever was cut off for so long has not fled.
    const isFleeing = isAlive(fighter) && scene.ms - lostAt < LOST && scene.ms - busyAt < IN_FIGHT
    const answer = scene.place.script?.left?.(scene, fighter, isFleeing) ?? {}
    if (scene.place.missionId) leaveLevel(player, scene.place, scene.now, isFleeing)
    player.i.cardSkVal = Math.floor(fighter.own.power)
    // Where nobody returns, clients have taken the dead away themselves.
    scene.remove(fighter, !isAlive(fighter) && !scene.place.reborns)
    this.tell(scene)
    if (!scene.humans().length) this.sleep(scene)
    return { cd: coolingOf(player, scene.place.sceneId), ...answer }
  }

  /** The connection broke: the fighter stays for a while and can be hit. */
  lost(uId: number): void {
    const scene = this.sceneAt(uId)
    const fighter = scene?.get(uId)
    if (!scene || !fighter) return
    fighter.own.lostAt = scene.ms
    scene.line.plan(scene.ms + LOST, uId, 'lost', () => {
      if (fighter.own.lostAt) this.leave(fighter.player!)
    })
  }

  /** What a player does where he is; the others there hear of it at once. */
  private act<T>(player: Player, deed: (scene: Scene, fighter: Fighter) => T): T {
    const scene = this.sceneAt(player.i.uId)
    const fighter = scene?.get(player.i.uId)
    if (!scene || !fighter) throw new Refusal(Status.failed, '侠士不在战斗中')
    const answer = deed(scene, fighter)
    this.tell(scene)
    return answer
  }

  select(player: Player, id: number): Deed {
    return this.act(player, (scene, fighter) => choose(scene, fighter, id))
  }

  /** Answers until when the skill runs. */
  skill(player: Player, kind: SkillKind): number {
    return this.act(player, (scene, fighter) => release(scene, fighter, kind))
  }

  /** After somebody who is in the same scene. */
  chase(player: Player, chase: Chase): void {
    this.act(player, (scene, fighter) => {
      this.findChased(scene, player, chase)
      beginChase(scene, fighter, chase)
    })
  }

  reborn(player: Player): void {
    this.act(player, buyReturn)
  }

  inspire(player: Player, times: number, pay: 1 | 2): number {
    return this.act(player, (scene, fighter) => buyCourage(scene, fighter, times, pay))
  }

  /** The player's growth and clothes reach his fighter. They do so by themselves; this is for who cannot wait. */
  refresh(player: Player): void {
    this.act(player, keepUp)
  }

  goOn(player: Player): void {
    this.act(player, goOnAlone)
  }

  /** How a place stands, whoever is there. */
  state(place: Place): PlaceState {
    const scene = this.scenes.get(place.key)
    if (scene && this.awake.has(scene)) return stateOf(scene)
    if (scene) this.catchUp(scene)
    const state = scene ? stateOf(scene) : untouched(place)
    return { ...state, onNum: residentsFor(place, this.world, this.isBusy).length }
  }

  isBossDead(place: Place): boolean {
    const scene = this.scenes.get(place.key)
    if (scene) this.catchUp(scene)
    return !!scene && isBossDead(scene)
  }

  /** The scene that the player is in, as clients name it; nothing when he is nowhere. */
  where(uId: number): string {
    return this.sceneAt(uId)?.place.sceneId ?? ''
  }

  /** A resident comes to a player who has asked for him; too late if nobody is there any more. */
  follow(resident: Player, place: Place): void {
    const scene = this.scenes.get(place.key)
    if (!scene || !this.awake.has(scene) || scene.get(resident.i.uId)) return
    for (const former of this.awake) if (former.residents.has(resident)) sendAway(former, resident.i.uId)
    bringResident(scene, resident)
  }

  /** The scene as it stands, if anybody has been there. */
  find(key: string): Scene | undefined {
    return this.scenes.get(key)
  }

  /** The scene, also where nobody has been yet. */
  open(place: Place): Scene {
    const scene = this.sceneOf(place)
    this.catchUp(scene)
    return scene
  }

  private sceneOf(place: Place): Scene {
    let scene = this.scenes.get(place.key)
    if (!scene) {
      scene = new Scene(place, this.random, this.clock.now(), this.world)
      place.script?.wake?.(scene)
      this.scenes.set(place.key, scene)
    }
    return scene
  }

  /** For tests. */
  command(command: FightCommand): void {
    const scene = this.sceneAt(command.uId)
    if (!scene) throw new Error(`player ${command.uId} is in no scene`)
    runCommand(scene, command, this.world)
    this.tell(scene)
  }

  private sceneAt(uId: number): Scene | undefined {
    const scene = this.stays.get(uId)
    return scene?.get(uId) && scene
  }

  /** Nobody is in two places, and who has just fallen comes back where he fell. */
  private readonly isBusy = (player: Player): boolean =>
    [...this.awake].some(({ residents }) => residents.has(player)) || !!this.sceneAt(player.i.uId)

  /** An empty scene stood still: what was due meanwhile happens now. */
  private wake(scene: Scene, lv: number): void {
    if (this.awake.has(scene)) return
    this.catchUp(scene)
    callResidents(scene, this.isBusy, lv)
    scene.news = new News()
    this.awake.add(scene)
  }

  private catchUp(scene: Scene): void {
    if (this.awake.has(scene)) return
    play(scene, this.clock.now())
    scene.news = new News()
  }

  /** The last player has gone: everybody rests, and the residents go where others are. */
  private sleep(scene: Scene): void {
    this.awake.delete(scene)
    scene.residents.clear()
    if (scene.place.passing) this.scenes.delete(scene.place.key)
    for (const fighter of scene.all())
      if (fighter.player) scene.remove(fighter, true)
      else aimAt(scene, fighter, null)
  }

  private tell(scene: Scene): void {
    tell(scene, (uId, type, data) => this.out.push(uId, type, data))
    // Clients see the blow before what it pays.
    this.out.changes()
  }
}

/** What a fight brought while the connection was broken, once the scene stands before the player again. */
function tellMissed(scene: Scene, fighter: Fighter): void {
  const { missed = [] } = fighter.own
  fighter.own.missed = undefined
  const tell = () => {
    for (const result of missed) scene.news.add(FightPushType.over, result, { to: fighter })
  }
  if (missed.length) scene.line.plan(scene.ms + SETTLING, fighter.id, 'missed', tell)
}

function keepUp(scene: Scene, fighter: Fighter): void {
  const seen = roleAt(scene.world!, fighter.player!, scene.place)
  const { cardSkillVal: _power, skill: _skill, belongId: _quest, ...role } = seen
  const { hp, maxHp } = fighter
  growFighter(fighter, fighter.player!)
  const changed = Object.entries(role).filter(
    ([key, value]) => JSON.stringify(value) !== JSON.stringify(fighter[key as keyof Fighter]),
  )
  // He came as the best of a sect that he has left since.
  if (fighter.groupTop && !role.group) changed.push(['groupTop', 0])
  if (hp !== fighter.hp || maxHp !== fighter.maxHp) changed.push(['hp', fighter.hp], ['maxHp', fighter.maxHp])
  if (changed.length) scene.change(fighter, Object.fromEntries(changed))
}
