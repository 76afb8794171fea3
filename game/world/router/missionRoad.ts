/*
 * Turns a key such as main_201 into a way to one map of a chapter. The model found for the key
 * serves both the comparison with the present scene and the entry. Entering goes from the story of
 * the chapter through its background image to the server's answer, and the journey is asked again
 * after the slow steps, because the player may want something else by then. A delegate and a
 * snapshot come back together and are handed to the panel; without them he is sent to the city.
 */
import { resources } from '../../../engine/resource/resourceManager'
import { getConfig } from '../../../framework/data/tables'
import { errorHandler } from '../../../framework/net/errorHandler'
import { put } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { UI } from '../../../framework/ui/ui'
import { UIEvents } from '../../core/const/events'
import { patientRequest, socketRequest } from '../../core/net/requests'
import type { Exports } from '../../core/openers/openerPorts'
import { getUserField } from '../../core/player/userField'
import { UserInfoService } from '../../core/player/userInfoService'
import { setSessionValue } from '../../core/session/sessionValues'
import { type FightSnapshot, FightType } from '../../shared/fight'
import { MissionBossList } from '../bosses/missionBossList'
import type { MissionModel } from '../bosses/missionModel'
import { learnWhereMapsLie, tellUnlessMoved } from '../bosses/movedMaps'
import { crossMissionDelegate } from '../delegates/crossMissionDelegate'
import { sharedMissionDelegate, type WorldBossMapDelegate } from '../delegates/missionMapDelegate'
import { FirstViewMissionEntrance } from '../firstView/firstViewMissionEntrance'
import { goToCity } from './idleScene'
import type { Journey } from './journey'
import { engage, type Jump, type Road } from './road'

/** The chapter without a first view. */
const withoutView = 24

/**
 * Undefined for an id without a model: jumpTo then refuses before a journey begins.
 */
export function missionRoad(jump: Jump): Road | undefined {
  const model = MissionBossList.i.getModel(jump.parts[0] ?? '')
  if (!model) return undefined
  const { c } = model
  return {
    scenes: 'chapters',
    // The level is not compared. Whoever stands at 201 is here for 202 as well, both being in
    // chapter 2, so travel calls stay and not enter.
    isHere: (now) =>
      now.fightType() === FightType.worldboss && now.groupId === c.groupId && now.isCross() === model.isCross,
    stay: (now) => {
      // Not awaited, and stay returns nothing: travel reports an arrival before the outcome of the
      // attack is known.
      if (now.cId === c.id) void engage(now, jump)
      else if (jump.target) {
        // Both fields are set before the event goes out, so that its listeners find them on the
        // delegate.
        now.target = jump.target
        now.btype = jump.btype
        put(UIEvents.cmd_switch_scene)
      }
    },
    enter: (chapters, journey) => enterMission(model, jump, chapters, journey),
  }
}

async function enterMission(
  model: MissionModel,
  jump: Jump,
  chapters: Exports,
  journey: Journey,
): Promise<void> {
  const { c } = model
  const { target, done } = jump
  if (!target && c.groupId !== withoutView && !FirstViewMissionEntrance.hasShow(c.groupId)) {
    await FirstViewMissionEntrance.show(c)
    // Reached only when the story has ended without an error; otherwise it stays unmarked.
    FirstViewMissionEntrance.setShown(c.groupId)
  }
  // Nothing may be slow between the answer and the scene: pushes of that time would be lost.
  await resources.load(`bg_mission_${c.id}_jpg`).catch(() => {})
  // An overtaken journey stops here, before it has asked the server for anything.
  if (!journey.isWanted()) return
  try {
    const arrival = await enterWhereItLies(model, jump, journey)
    // Checked before fail as well, which would drag a player to the city who is already on his way
    // elsewhere.
    if (!journey.isWanted()) return
    if (!arrival) return fail()
    done?.()
    arrive(c.groupId, arrival, chapters)
  } catch (error) {
    if (!journey.isWanted()) return
    errorHandler(error)
    if (!target) done?.()
    fail()
  }
}

async function enterWhereItLies(
  model: MissionModel,
  jump: Jump,
  journey: Journey,
): Promise<Arrival | undefined> {
  // Kept from before the first try, as the model may say otherwise after learnWhereMapsLie; enter
  // reads the model anew.
  const { isCross } = model
  const enter = () => (model.isCross ? enterCross(model, jump, journey) : enterOwn(model.c.id, jump, journey))
  try {
    // Without await a rejection would slip past the catch below.
    return await enter()
  } catch (error) {
    if (!(await learnWhereMapsLie(error))) throw error
    if (isCross) await crossMissionDelegate.leave()
    // The second try is the last: its error goes on to enterMission.
    return enter()
  }
}

interface Arrival {
  delegate: WorldBossMapDelegate
  snapshot: FightSnapshot
}

/** The delegate speaks for the new place only once the player is there. */
async function enterOwn(
  cId: number,
  { target, btype }: Jump,
  journey: Journey,
): Promise<Arrival | undefined> {
  // Without a target both fields are missing from the request, not sent empty.
  const chase = target ? { fUid: target, btype } : {}
  const ask = () => patientRequest('m.a', { cId, ...chase }).catch(tellUnlessMoved)
  // The second function takes the entry back. If the answer for 201 comes after a newer wish, m.b
  // is sent for 201 before the next place is asked for.
  const snapshot = await journey.enter(ask, () => socketRequest('m.b', { cId }))
  if (!snapshot) return undefined
  const delegate = sharedMissionDelegate
  delegate.cId = cId
  delegate.target_clone = target
  return { delegate, snapshot }
}

/** Nothing when the servers that carry maps now do not know of this one. */
async function enterCross(
  model: MissionModel,
  { target, btype }: Jump,
  journey: Journey,
): Promise<Arrival | undefined> {
  const { id: cId, groupId } = model.c
  // The other level is reached from there without a further question.
  const region = getConfig('mission_region_json', groupId)
  if (!model.pData && region) await MissionBossList.i.reqByMission(region)
  if (!model.pData) return undefined
  const delegate = crossMissionDelegate
  const ask = () => {
    // The delegate is shared, so it is filled in only at the moment of asking, right before
    // reconnect.
    Object.assign(delegate, { cId, gId: model.gId, target, btype })
    return delegate.reconnect(true)
  }
  const snapshot = await journey.enter(ask, () => delegate.leave())
  return snapshot && { delegate, snapshot }
}

function arrive(group: number, { delegate, snapshot }: Arrival, chapters: Exports): void {
  setSessionValue('wb_fp', getUserField('fp'))
  put(UIEvents.unselect_menu_enter_fight, false, 'wb')
  put('SHOW_TASK_COMP')
  put(UIEvents.show_hide_top_bottom, true)
  UI.clearBox()
  chapters.showMainFightPanel(group, snapshot, delegate)
  singleton(UserInfoService).groupTop = snapshot.groupTop
}

function fail(): void {
  put('leave_fight', FightType.worldboss)
  void goToCity()
}
