/**
 * A kind of fight is a `Place`, put into `places` under its name. What is special about it is its `SceneScript`;
 * `TestFights` plays it without connections. `game/core/fight/fightKinds.ts` says what it is on the screen.
 */

import type { Random } from '../../game/shared/chance'
import type { FightOverPush, FightRole, FightType } from '../../game/shared/fight'
import type { AwardRow, WonRow } from '../../game/shared/tables'
import type { Spawn } from '../../game/shared/world/chapters'
import type { DuelResult } from '../features/ladder'
import type { Call } from '../routes/route'
import type { Player } from '../world/player'
import type { World } from '../world/world'
import type { FighterState } from './fighters'

/**
 * Where fights take place: who is there from the start, who may hit whom, what is won. Scenes of all kinds are made
 * from this; what is special about one stands in its script.
 */
export interface Place {
  /** Who gives the same key meets here. */
  key: string
  /** What clients call it; their pushes carry it. */
  sceneId: string
  type: FightType
  /** The number by which requests name it. */
  cId: number
  /** Players of all areas meet: they show their server in place of their level. */
  cross?: true
  /** Which areas' players, for those that only some of them share. */
  group?: number
  /** The area it lies in, where it is not for all. */
  sId?: number
  /** The level it is, for maps of the world: the same number. */
  missionId?: number
  /** What its fighters are made for. */
  lv: number
  /**
   * Refuses who may not be here by level, guild or round; whoever is here already is not asked. `isLed`: he need not find
   * the door open, as somebody on a chase.
   */
  admits?(player: Player, now: number, isLed: boolean): void
  /** Players may attack: 0 nobody, 1 everybody, 2 only who is fighting already. */
  pk(): 0 | 1 | 2
  /** How often one may buy a return to life during a stay. */
  reborns: number
  /**
   * Where nobody returns to life the dead are out after a moment; or they stay until they leave. After so many seconds they
   * rise again by themselves, whether a return can be bought or not.
   */
  dead?: 'stays' | number
  /** Seconds until a fallen boss is back, and with him all who stood beside him; without it he is gone for good. */
  revive?: number
  /** Players who asked for it hear of his return ahead, by this kind and number; without one he goes by his own. */
  reminds?: { type: string; bId?: number }
  /** Nobody recovers between two fights. */
  wounded?: true
  /** Seconds that bosses keep their wounds when nobody fights them any more, where that is long. */
  rest?: number
  /** Blows among players have no consequences outside: nobody is held, hated or hunted for them. */
  contest?: true
  /** What everybody sees of a player in place of his own looks. */
  guise?(player: Player): Partial<FightRole>
  /** What ordinary monsters give here, in place of the usual spoils. */
  crowd?(by: Fighter, fallen: Fighter): AwardRow[]
  /** Which price list for courage before a boss holds here, if any. */
  inspire?: 1 | 2
  /** Forgotten when the last player has gone; all others go on as they were left. */
  passing?: true
  /** How many of the area's residents are called here. */
  residents?: number
  /** Who of them belongs here, in place of those whom its level fits. */
  lives?(resident: Player): boolean
  /** Those of these levels come, the nearest to the first player's first. */
  levels?: readonly [least: number, most: number]
  /** Whose residents and players have to do with it, where that is not its own area alone, or all. */
  areas?: readonly number[]
  spawns: (Spawn | Fighter)[]
  /** What everybody gets for a boss's fall. */
  shares(kill: BossKill): Share[]
  script?: SceneScript
}

/** By the name that requests give for a kind of scene; maps of the world have none. Later kinds add theirs. */
export const places: Record<string, (call: Call, cId: number) => Place> = {}

/** Somebody in a fight: what clients are shown, and what the server alone knows. Who changes it has to tell them: scenes do. */
export interface Fighter extends Readonly<FightRole> {
  readonly id: number
  readonly hp: number
  readonly maxHp: number
  readonly target: number
  /** Who plays him; residents are players too. */
  readonly player?: Player
  readonly own: FighterState
}

/** The same for the rules of all fights, which tell of blows, targets and returns in ways of their own. */
export type Body = { -readonly [Field in keyof Fighter]: Fighter[Field] }

/** Before it goes out it may be changed: damage, whom it strikes, whether it misses. */
export interface Blow {
  /** Nobody when the place itself strikes. */
  by: Fighter | null
  on: Fighter
  damage: number
  miss?: boolean
  critical?: boolean
  /** Level of the ultimate it belongs to. */
  ultimate?: number
  /** The secret manual it belongs to. */
  manual?: number
}

export interface BossKill {
  scene: LevelScene
  boss: Fighter
  owner: Fighter | undefined
  /** What everybody took from the boss, as shares of all damage. */
  hurt: ReadonlyMap<Fighter, number>
}

export interface Share {
  to: Fighter
  awards: AwardRow[]
  /** What only the owner gets, told to everybody. */
  extra?: AwardRow[]
  /** What lies in the boss's chest, which he opens afterwards. */
  chest?: AwardRow[]
  /** What it costs. Too little, or an answer of false: nothing is won. */
  price?: AwardRow | ((player: Player) => boolean)
  /** What follows from it, once it is paid for. */
  won?(player: Player, awards: readonly AwardRow[]): void
}

/** How much stronger somebody is for a while, as shares: -0.15 is 15 % less. */
export interface Change {
  atk?: number
  def?: number
  hp?: number
  /** Of the damage done and taken. */
  dealt?: number
  taken?: number
}

/** What a player hears of what he has done to a place, or to who stands there. */
export interface Deed {
  success?: number
  status?: number
  /** Until when it lasts. */
  ts?: number
  awds?: WonRow[]
}

/** The rules of one place: plain functions over the scene, which keeps their state. */
export interface SceneScript {
  /** Before the first one comes, and when a boss is back. */
  wake?(scene: LevelScene, back?: Fighter): void
  /** Also after a broken connection: the client knows then only what the snapshot says. */
  came?(scene: LevelScene, who: Fighter, again: boolean): void
  /** In the middle of a fight, or in peace. What it answers joins the answer to the leaving. */
  left?(scene: LevelScene, who: Fighter, isFleeing: boolean): Partial<DuelResult> | void
  /** What a player does to the place itself, as a target below 0. It refuses where nothing is to be done. */
  action?(scene: LevelScene, who: Fighter, id: number): Deed
  /** For who is picked up or talked to; without an answer the common rules go on. */
  chosen?(scene: LevelScene, who: Fighter, target: Fighter): Deed | undefined
  struck?(scene: LevelScene, blow: Blow): void
  fell?(scene: LevelScene, dead: Fighter, by: Fighter | null): void
  /** Every so many seconds the boss strikes at all who fight him, which they see coming. */
  sweep?: number
  /** To whom a boss belongs, in place of the common rule. */
  owner?(scene: LevelScene, boss: Fighter): number
  /** Joins this player's snapshot and pushes: rankings. */
  extra?(scene: LevelScene, who: Fighter): object
  /** What `after` brings on; test commands run them too. */
  steps?: Record<string, (scene: LevelScene) => void>
}

/** A scene as its script sees it. Which push tells what is the scene's business. */
export interface LevelScene {
  readonly place: Place
  /** The world outside; a duel has none. */
  readonly world?: World
  /** Server seconds, and the same in milliseconds. */
  readonly now: number
  readonly ms: number
  /** Until when the level's own clock runs. */
  readonly timerEnd: number
  readonly state: Record<string, unknown>
  readonly random: Random

  all(): Fighter[]
  /** Living players, also those whose connection is broken. */
  players(): Fighter[]
  get(id: number): Fighter | undefined
  /** Living ones first. */
  find(cId: number): Fighter | undefined

  change(fighter: Fighter, fields: Partial<FightRole>): void
  /** Raises or lowers strength; a new change for the same cause takes the old one's place, an empty one ends it. */
  strengthen(fighter: Fighter, cause: string, change?: Change, seconds?: number): void
  /** Nobody can be hit who is hidden or guarded. */
  guard(fighter: Fighter, on: boolean): void
  turn(fighter: Fighter, target: Fighter | null): void
  revive(fighter: Fighter): void
  add(...who: (Spawn | Fighter)[]): Fighter[]
  /** Silently where clients take him away by themselves. */
  remove(fighter: Fighter, silently?: boolean): void
  timer(at: number): void

  /** An ordinary blow of this strength, ready to be struck. */
  aim(by: Fighter, on: Fighter, factor?: number): Blow
  /** Several at once are one blow on a whole group. */
  blow(...blows: Blow[]): void
  /** One on a whole group, however few they are. */
  wave(blows: Blow[]): void
  /** Gives back this share of all health. */
  heal(by: Fighter, on: Fighter, share: number): void
  /** Runs one of the script's steps, now or later; a step is waiting once at most. */
  run(step: string): void
  after(seconds: number, step: string): void

  /** Ends the fight for one player, at any time, won or lost. */
  over(who: Fighter, fields: Partial<FightOverPush>): void
  /** A notice of the scene, to everybody: "tip", "box", "bossTalk". */
  notice(type: string, fields: object): void
}
