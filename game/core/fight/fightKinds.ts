/**
 * A kind of fight is a `Place` on the server (`server/fight/place.ts`). On the screen it is a row below, which says
 * what the home, the menu and the fight's panel make of it, and a `FightDelegate` that answers for its rules; where
 * that is not enough, a class on `FightPanel`, whose members are its table of contents. `battle/panel/testing.ts` opens
 * one without a server. `FightReplayPanel.show` plays a fight that `duel` has recorded.
 */

import { FightType } from '../../shared/fight'
import type { SwitchName } from '../const/switches'
import type { OpenModule } from '../openers/openModule'

/** The map of an event behind its fights, which is there while one of its switches is on. */
export interface EventMap {
  switches: SwitchName[]
  open(openers: typeof OpenModule, toWorld: () => void): Promise<unknown>
}

/** What the menu calls the places of fights. */
export type FightModule =
  | 'wb'
  | 'serverWb'
  | 'city'
  | 'group'
  | 'groupWar'
  | 'guildboss'
  | 'dailyBoss'
  | 'guildDaily'
  | 'practice'
  | 'crossToken'
  | 'heroLand'
  | 'tombBoss'
  | 'visitCapital'
  | 'guildBattle'
  | 'cityWar'

/** What a kind of place is like for its players. What isn't said of it doesn't hold. */
interface FightKind {
  // The home around it

  /** For the menu, and the bars that ask what the player looks at. */
  module?: FightModule
  /** It needs the whole screen: the bars make way. */
  fillsScreen?: true
  tasks?: 'shown' | 'hidden'
  /** Its panel itself says which module it shows. */
  isMarked?: true
  /** The menu moves along when the player arrives. */
  movesMenu?: true
  /** The first place after a login may be one of these: it ends the wait. */
  endsLogin?: true
  /** Where its fights lead back to: the map of the world, a list that comes before the fight goes, or an event's map. */
  exit?: 'world' | { list: string } | EventMap

  // Coming and going

  /** It only shows something, or goes on elsewhere: nobody has to leave it. */
  holdsNobody?: true
  /** It lies over the scene that the player stands in, under a name of its own. */
  above?: { name: string; layer: 'box' | 'panel' }
  /** Its players stay until it is over, or go home by its own door. */
  keepsPlayers?: true
  /** Who goes to his sect is asked whether he gives it up. */
  asksBeforeSect?: true
  /** The server hears that the player leaves, however the fight ended. */
  tellsLeaving?: true
  /** Players above its level may be invited all the same. */
  ignoresLevelLimit?: true

  // The bar with its name

  /** A ticket or key, or nothing; otherwise the experience that it gives. */
  shows?: 'item' | 'nothing'
  countsPeople?: true
  countsPlayers?: true
  /** A mission of the story: what a kill is worth is explained there. */
  isMission?: true
  /** Players fight for a rank; who has one is shown first. */
  isContest?: true

  // Its fights

  /** Heads offer ultimates and manuals. */
  hasSkills?: true
  /** It is told of a new power; 'attributes': the own ones are asked for as well. */
  hearsPower?: 'power' | 'attributes'
  /** Who can be attacked for a boss: the one who has it, with or without his guild. */
  bossOwner?: 'player' | 'guild'
  /** Those of the owner's guild carry its mark, and have nothing to take from him. */
  marksMates?: true
  /** The list of fighters names the owner's guild. */
  listsGuild?: true
  /** The player is named with his server. */
  namesServer?: true
  /** Who is felled by a player waits longer before he may come back; the text says where to. */
  penalty?: string
}

const kinds: { readonly [Type in FightType]?: FightKind } = {
  [FightType.worldboss]: {
    module: 'wb',
    fillsScreen: true,
    tasks: 'shown',
    isMarked: true,
    movesMenu: true,
    endsLogin: true,
    exit: 'world',
    asksBeforeSect: true,
    ignoresLevelLimit: true,
    countsPlayers: true,
    isMission: true,
    hearsPower: 'attributes',
    bossOwner: 'player',
    namesServer: true,
  },
  [FightType.worldbossServer]: {
    module: 'serverWb',
    fillsScreen: true,
    tasks: 'shown',
    movesMenu: true,
    exit: 'world',
    asksBeforeSect: true,
    hearsPower: 'attributes',
  },
  [FightType.city]: { module: 'city', tasks: 'shown', hearsPower: 'power' },
  [FightType.peace]: { hearsPower: 'power' },
  [FightType.group]: {
    module: 'group',
    tasks: 'shown',
    endsLogin: true,
    exit: 'world',
    isMission: true,
    hearsPower: 'power',
    bossOwner: 'player',
  },
  [FightType.groupWar]: {
    module: 'groupWar',
    fillsScreen: true,
    tasks: 'hidden',
    movesMenu: true,
    exit: 'world',
    asksBeforeSect: true,
    hearsPower: 'power',
  },
  // Its hall is full of what can be tapped.
  [FightType.guildBoss]: { module: 'guildboss', tasks: 'hidden', asksBeforeSect: true },
  [FightType.dailyBoss]: {
    module: 'dailyBoss',
    fillsScreen: true,
    tasks: 'hidden',
    movesMenu: true,
    endsLogin: true,
    exit: { list: 'dailyBossList' },
    asksBeforeSect: true,
    shows: 'nothing',
    countsPeople: true,
    hasSkills: true,
    hearsPower: 'attributes',
    bossOwner: 'guild',
    marksMates: true,
    penalty: 'main@killer_dailyBoss',
  },
  [FightType.guildDaily]: {
    module: 'guildDaily',
    fillsScreen: true,
    tasks: 'hidden',
    movesMenu: true,
    endsLogin: true,
    exit: { list: 'guildBossList' },
    asksBeforeSect: true,
    tellsLeaving: true,
    ignoresLevelLimit: true,
    shows: 'nothing',
    countsPeople: true,
    hasSkills: true,
    hearsPower: 'attributes',
    bossOwner: 'guild',
    marksMates: true,
    listsGuild: true,
    penalty: 'main@killer_dailyBoss',
  },
  [FightType.bloodBattle]: {
    module: 'practice',
    fillsScreen: true,
    tasks: 'hidden',
    isMarked: true,
    movesMenu: true,
    endsLogin: true,
    exit: {
      switches: ['practice'],
      open: (openers, toWorld) => openers.openBloodyBattle(null, true, toWorld),
    },
    tellsLeaving: true,
    ignoresLevelLimit: true,
    shows: 'item',
    countsPlayers: true,
    hasSkills: true,
    hearsPower: 'attributes',
    bossOwner: 'guild',
    marksMates: true,
    namesServer: true,
    penalty: 'main@killer_bloodBattle',
  },
  [FightType.crossToken]: {
    module: 'crossToken',
    fillsScreen: true,
    tasks: 'hidden',
    isMarked: true,
    movesMenu: true,
    endsLogin: true,
    exit: {
      switches: ['yumenPass'],
      open: (openers, toWorld) => openers.openCrossToken('begin', null, toWorld),
    },
    tellsLeaving: true,
    ignoresLevelLimit: true,
    shows: 'item',
    countsPlayers: true,
    hasSkills: true,
    hearsPower: 'attributes',
    bossOwner: 'guild',
    marksMates: true,
    namesServer: true,
    penalty: 'main@killer_bloodBattle',
  },
  [FightType.heroLand]: {
    module: 'heroLand',
    fillsScreen: true,
    tasks: 'hidden',
    isMarked: true,
    movesMenu: true,
    endsLogin: true,
    exit: { switches: ['heroLand'], open: (openers, toWorld) => openers.openHeroLand(null, true, toWorld) },
    tellsLeaving: true,
    ignoresLevelLimit: true,
    shows: 'nothing',
    countsPeople: true,
    hasSkills: true,
    hearsPower: 'attributes',
    bossOwner: 'guild',
    marksMates: true,
    listsGuild: true,
    namesServer: true,
    penalty: 'main@killer_dailyBoss',
  },
  [FightType.tombBoss]: {
    module: 'tombBoss',
    fillsScreen: true,
    tasks: 'hidden',
    movesMenu: true,
    exit: {
      switches: ['tombAwd', 'crossTombAwd'],
      open: (openers, toWorld) => openers.openTomb(null, toWorld),
    },
    tellsLeaving: true,
    ignoresLevelLimit: true,
    shows: 'item',
    countsPlayers: true,
    hasSkills: true,
    hearsPower: 'power',
    bossOwner: 'guild',
  },
  [FightType.visitCapital]: {
    module: 'visitCapital',
    fillsScreen: true,
    tasks: 'hidden',
    isMarked: true,
    shows: 'nothing',
    keepsPlayers: true,
    countsPlayers: true,
    isContest: true,
    hearsPower: 'power',
    marksMates: true,
    listsGuild: true,
  },
  [FightType.guildBattle]: {
    module: 'guildBattle',
    fillsScreen: true,
    tasks: 'hidden',
    isMarked: true,
    shows: 'nothing',
    exit: 'world',
    keepsPlayers: true,
    tellsLeaving: true,
    countsPlayers: true,
    isContest: true,
    hasSkills: true,
    hearsPower: 'power',
    penalty: 'main@killer_activity',
  },
  [FightType.cityWar]: { module: 'cityWar', tasks: 'hidden', exit: 'world', hearsPower: 'power' },
  [FightType.cityWarBoss]: { module: 'cityWar', tasks: 'hidden', exit: 'world' },
  [FightType.lunjian]: { hasSkills: true, hearsPower: 'attributes' },
  [FightType.tower]: { holdsNobody: true, shows: 'nothing' },
  [FightType.arena]: { holdsNobody: true },
  [FightType.npcDaily]: { holdsNobody: true },
  [FightType.broFight]: { holdsNobody: true },
  [FightType.guide]: { holdsNobody: true },
  [FightType.lanJie]: { holdsNobody: true },
  [FightType.groupSettle]: { holdsNobody: true },
  [FightType.escortRobbing]: { holdsNobody: true },
  [FightType.groupPosition]: { holdsNobody: true },
  [FightType.jinlanBoss]: { holdsNobody: true },
  [FightType.settle]: { holdsNobody: true, shows: 'nothing', above: { name: 'SettlePanel', layer: 'box' } },
  [FightType.selectGroup]: { holdsNobody: true, above: { name: 'SelectGroupFightPanel', layer: 'panel' } },
}

const unremarkable: FightKind = {}

export function kindOf(type: FightType): FightKind {
  return kinds[type] ?? unremarkable
}

const byModule = new Map<string | undefined, FightKind>(
  Object.values(kinds).map((kind) => [kind.module, kind]),
)

export const fightModules: readonly FightModule[] = Object.values(kinds).flatMap(({ module }) => module ?? [])

export function kindOfModule(module: string): FightKind | undefined {
  return byModule.get(module)
}
