import {
  FightHeadType,
  type FightOverPush,
  FightPushType,
  type FightRole,
  FightRoleAction,
  isRoleChange,
} from '../../game/shared/fight'
import type { Spawn } from '../../game/shared/world/chapters'
import type { Player } from '../world/player'
import type { World } from '../world/world'
import { aimBlow, healing } from './blows'
import { rise } from './deaths'
import { isAlive, isHuman, reckon, rowFighter } from './fighters'
import { News } from './news'
import type { Blow, Change, Fighter, LevelScene, Place } from './place'
import { hit } from './step'
import { aimAt, letGo } from './targets'
import { Timeline } from './timeline'
import { shown } from './view'

/** Clients look at these one by one: what is taken up opens, and begins to be taken. */
const handled: readonly FightHeadType[] = [FightHeadType.PickMonster, FightHeadType.Alien_Monster]
const single = ['hp', 'cId', 'target', 'nextTime']

/** A place with those who are in it. Empty ones stand still and are brought up to date when somebody comes. */
export class Scene implements LevelScene {
  readonly state: Record<string, unknown> = {}
  readonly line = new Timeline()
  news = new News()
  /** Until when the level's own clock runs. */
  timerEnd = 0
  /** When players are told next what power has been gathered. */
  powerAt = 0
  /** Who may be attacked where not everybody may, as players were last told. */
  open = '0'
  /** Players of the game's own who live here for now, those among them who have fallen too. */
  readonly residents = new Set<Player>()
  private readonly fighters = new Map<number, Fighter>()
  private lastId = 0

  constructor(
    readonly place: Place,
    readonly random: () => number,
    /** Server milliseconds up to which everything has happened. */
    public ms: number,
    /** The world outside; a duel has none. */
    readonly world?: World,
  ) {
    for (const spawn of place.spawns) this.bring(spawn)
  }

  get now(): number {
    return Math.floor(this.ms / 1000)
  }

  all(): Fighter[] {
    return [...this.fighters.values()]
  }

  players(): Fighter[] {
    return this.all().filter((fighter) => fighter.player && isAlive(fighter))
  }

  humans(): Fighter[] {
    return this.all().filter(isHuman)
  }

  get(id: number): Fighter | undefined {
    return this.fighters.get(id)
  }

  find(cId: number): Fighter | undefined {
    const found = this.all().filter((fighter) => fighter.cId === cId)
    return found.find(isAlive) ?? found[0]
  }

  change(fighter: Fighter, fields: Partial<FightRole>): void {
    Object.assign(fighter, fields)
    const { id } = fighter
    const keys = Object.keys(fields)
    if (fighter.player) this.changePlayer(id, fields)
    else if (handled.includes(fighter.type) || keys.some((key) => single.includes(key)))
      this.news.add(FightPushType.monster, { id, nextTime: 0, ...fields })
    else this.news.change(id, fields)
  }

  private changePlayer(id: number, fields: Partial<FightRole>): void {
    const entries = Object.entries(fields)
    const role = entries.filter(([key]) => isRoleChange(key) || key === 'drop')
    const others = entries.filter((entry) => !role.includes(entry))
    if (role.length) {
      const change = { action: FightRoleAction.change, role: { id, ...Object.fromEntries(role) } }
      this.news.add(FightPushType.role, change)
    }
    if (others.length) this.news.add(FightPushType.player, { id, ...Object.fromEntries(others) })
  }

  strengthen(fighter: Fighter, cause: string, change?: Change, seconds?: number): void {
    this.line.drop(fighter.id, `change ${cause}`)
    if (change) fighter.own.changes.set(cause, change)
    else fighter.own.changes.delete(cause)
    const before = fighter.maxHp
    reckon(fighter)
    const { hp, maxHp } = fighter
    if (maxHp !== before) this.change(fighter, { hp, maxHp })
    if (change && seconds)
      this.line.plan(this.ms + seconds * 1000, fighter.id, `change ${cause}`, () =>
        this.strengthen(fighter, cause),
      )
  }

  guard(fighter: Fighter, on: boolean): void {
    fighter.own.guarded = on
    if (on) letGo(this, fighter)
  }

  turn(fighter: Fighter, target: Fighter | null): void {
    aimAt(this, fighter, target)
  }

  revive(fighter: Fighter): void {
    rise(this, fighter)
  }

  add(...who: (Spawn | Fighter)[]): Fighter[] {
    const added = who.flatMap((each) => this.bring(each, 1))
    this.news.add(FightPushType.appear, { ms: added.map(shown) })
    return added
  }

  /** Nobody is told: for the first ones, and for players, who come with a push of their own. */
  bring(who: Spawn | Fighter, least = 0): Fighter[] {
    const added: Fighter[] = []
    if ('own' in who) added.push(who.player ? who : Object.assign(who, { id: ++this.lastId }))
    else
      for (let n = 0; n < Math.max(least, who.count ?? 1); n++)
        added.push(rowFighter(++this.lastId, who.kind, who.cId))
    for (const fighter of added) this.fighters.set(fighter.id, fighter)
    if ('own' in who && who.player && this.world) this.world.scenes[who.id] = this.place.sceneId
    return added
  }

  remove(fighter: Fighter, silently = false): void {
    if (!this.fighters.delete(fighter.id)) return
    this.line.forget(fighter.id)
    letGo(this, fighter)
    const { id, uId } = fighter
    // He may stand elsewhere already.
    if (fighter.player && this.world?.scenes[id] === this.place.sceneId) delete this.world.scenes[id]
    if (!silently) this.news.add(FightPushType.role, { action: FightRoleAction.leave, role: { id, uId } })
  }

  timer(at: number): void {
    this.timerEnd = at
    this.news.add(FightPushType.timer, { timer: at })
  }

  aim(by: Fighter, on: Fighter, factor?: number): Blow {
    return aimBlow(this.random, by, on, factor)
  }

  blow(...blows: Blow[]): void {
    hit(this, blows)
  }

  wave(blows: Blow[]): void {
    if (blows.length) hit(this, blows, true)
  }

  heal(by: Fighter, on: Fighter, share: number): void {
    this.news.logs.push(healing(by, on, share))
  }

  after(seconds: number, step: string): void {
    this.line.plan(this.ms + seconds * 1000, 0, step, () => this.run(step))
  }

  run(step: string): void {
    this.place.script?.steps?.[step]?.(this)
  }

  over(who: Fighter, fields: Partial<FightOverPush>): void {
    this.news.add(FightPushType.over, { id: who.id, ...fields }, { to: who })
  }

  notice(type: string, fields: object): void {
    this.news.add(FightPushType.notice, { type, ...fields })
  }
}
