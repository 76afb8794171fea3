/*
 * Says, for each first word of a key, how to recognise the place, whether the player may go there
 * and how he enters. jumpTo looks the word up in the table at the end, gets a Road made from the
 * parts of the key, runs its check and leaves the rest to travel. The makers of roads keep what is
 * common to a family of scenes, and the table supplies type, panel or opener. Parts are strings
 * and become numbers only where a scene is opened.
 */
import { getConfig } from '../../../framework/data/tables'
import { pull, put } from '../../../framework/runtime/events'
import { CrossSocketType, crossAddress } from '../../boot/session/crossTarget'
import { tellMissing } from '../../core/openers/bundles'
import { OpenModule } from '../../core/openers/openModule'
import { checkCondition } from '../../core/player/conditions'
import { getUserField } from '../../core/player/userField'
import { getGroupMissionId } from '../../core/scenes/sects'
import type { Condition } from '../../core/types/records'
import { FightType } from '../../shared/fight'
import { lockTouchFor } from '../../ui/views/touchLock'
import type { FightDelegate } from '../delegates/fightDelegate'
import { groupSceneDelegate } from '../delegates/groupSceneDelegate'
import { missionRoad } from './missionRoad'
import type { Jump, Road } from './road'

/**
 * Compared as text: cId 5 matches the part '5' but not '05'. A key without an id matches no scene,
 * since String never gives undefined.
 */
const isScene = (type: FightType, cId: string | undefined) => (now: FightDelegate) =>
  now.fightType() === type && String(now.cId) === cId

/** Scenes that several servers share; the second number is the group of servers. */
const crossRoad =
  (type: FightType, panel: string, server: number) =>
  ({ parts: [cId, group], target, btype, done }: Jump): Road => ({
    scenes: 'cross',
    // Nobody leaves his place for one whose server is unknown.
    check() {
      // jumpTo runs the check before travel compares places, so it also applies to a player who is
      // there already.
      const isKnown = !!crossAddress({ type: server, cId: Number(cId) })
      if (!isKnown) tellMissing()
      return isKnown
    },
    isHere: isScene(type, cId),
    enter: (scenes) =>
      scenes[panel].enter(Number(cId), Number(group), target, btype, target ? done : undefined),
  })

/**
 * These roads name no scenes: travel has nothing to load and OpenModule does the opening.
 */
const instanceRoad =
  (type: FightType, table: string, open: 'openDailyBossFight' | 'openGuildBossFight') =>
  ({ parts: [id], target, btype, done }: Jump): Road => ({
    check: () => {
      // A key without an id does not reach the table, and an id without a row is refused like an
      // unmet condition.
      const row = id ? getConfig<Condition | null>(table, id) : null
      return !!row && checkCondition(row)
    },
    isHere: isScene(type, id),
    enter: () => OpenModule[open](Number(id), target, btype, done),
  })

/** There is nobody to be chased. */
const eventRoad =
  (type: FightType, open: 'openVisitCapital' | 'openGuildBattle') =>
  ({ parts: [id] }: Jump): Road => ({
    isHere: isScene(type, id),
    // Left out, travel would fall back to engage and attack a target named in the jump.
    stay: () => {},
    enter: () => OpenModule[open]('jump', id),
  })

const tombRoad = ({ parts, target, btype, done }: Jump): Road => ({
  isHere: isScene(FightType.tombBoss, parts[0]),
  // The parts go on behind the first word: tombBoss_3_2 gives tombBoss, 3, 2. Only the 3 is
  // compared with the present scene.
  enter: () => OpenModule.openTombFight(['tombBoss', ...parts], target, btype, done),
})

const cityRoad = ({ done }: Jump): Road => ({
  scenes: 'city',
  // The type alone is not enough: he may stand in the city for the server only, with no panel
  // open, and then has to enter.
  isHere: (now) => now.fightType() === FightType.city && pull('in_city') === true,
  // engage would not call done when there is no target, so it is called here.
  stay: () => done?.(),
  enter: ({ CityPanel }) => CityPanel.enter(done),
})

/** Who has no sect goes to the city. */
function sectRoad(jump: Jump): Road {
  const { parts, target, btype, done } = jump
  // group_in_5 means sect 5, inner part. A second part that is missing, 0 or no number falls back
  // to the player's own sect.
  const sect = Number(parts[1]) || getUserField('group')
  const isInner = parts[0] === 'in'
  if (!sect) return cityRoad(jump)
  return {
    scenes: 'sect',
    // Nobody leaves his place for one where he is not let in yet.
    check() {
      // The map of the sects would take further taps until the scene is there.
      lockTouchFor(500)
      return !groupSceneDelegate.cding(getGroupMissionId(sect, isInner))
    },
    isHere: (now) =>
      now.fightType() === FightType.group &&
      now.groupId === sect &&
      now.isIn() === isInner &&
      pull<unknown>('in_group_scene', -1) === true,
    // The attack is not waited for, and show_group goes out with or without a target.
    stay: (now) => {
      if (target) void now.fightTarget(target, btype)
      put('show_group', sect)
    },
    enter: async ({ GroupPanel }) => {
      const entry = GroupPanel.enter1(sect, isInner, target, btype, target ? done : undefined)
      done?.()
      await entry
    },
  }
}

/**
 * One road for two words of the table, dailyBoss and dailyFb.
 */
const dailyRoad = instanceRoad(FightType.dailyBoss, 'mission_daily_json', 'openDailyBossFight')

/** By the first word of the key. */
export const roads: Record<string, (jump: Jump) => Road | undefined> = {
  main: missionRoad,
  group: sectRoad,
  city: cityRoad,
  practice: crossRoad(FightType.bloodBattle, 'PracticePanel', CrossSocketType.bloodBattle),
  yumenPass: crossRoad(FightType.crossToken, 'YumenPassPanel', CrossSocketType.crossToken),
  heroLand: crossRoad(FightType.heroLand, 'HeroLandPanel', CrossSocketType.heroLand),
  dailyBoss: dailyRoad,
  dailyFb: dailyRoad,
  guildFb: instanceRoad(FightType.guildDaily, 'faction_daily_json', 'openGuildBossFight'),
  tombBoss: tombRoad,
  visitCapital: eventRoad(FightType.visitCapital, 'openVisitCapital'),
  guildBattle: eventRoad(FightType.guildBattle, 'openGuildBattle'),
}
