/*
 * Leads the player to the scene where somebody else is. A word in the scene's key picks the way;
 * the way checks whether he may go there, asks him to confirm if there is a target, and then
 * jumps. Most ways end in jumpTo, which is handed the message that the other one was caught, while
 * the pass opens through a module of its own. Whatever stops the chase comes out as 'refused', at
 * times with a tooltip.
 */
import { escapeMarkup } from '../../../engine/text/htmlTextParser'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { UI } from '../../../framework/ui/ui'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { PropModel } from '../../core/items/propModel'
import { OpenModule } from '../../core/openers/openModule'
import { checkCondition } from '../../core/player/conditions'
import { getUserField } from '../../core/player/userField'
import { getSceneConfig } from '../../core/scenes/sceneKeys'
import { screens } from '../../core/session/screens'
import { FunKey } from '../../shared/funKey'
import { PropId } from '../../shared/propIds'
import type { TrialRow } from '../../shared/tables'
import type { MissionRow } from '../../shared/world/rows'
import { KillConfirmBox } from '../../ui/views/killConfirmBox'
import { standingIn } from '../delegates/standingIn'
import { hasShown } from '../firstView/firstViewMarks'
import { worldPorts } from '../worldPorts'
import type { Outcome } from './journey'
import { jumpTo } from './jumpTo'

/** Regions from here on are the homes of sects. */
const sectRegions = 1000

interface Chase {
  /** Where the other one is, as scenes call themselves. */
  key: string
  /**
   * Without it nobody is hunted: the test for fighting and the question to the player are both
   * left out.
   */
  target?: number
  /** For revenge (1), or to arrest him (2). */
  btype?: 1 | 2
  name?: string
}

type Way = (chase: Chase) => Outcome | Promise<Outcome>

/** By the word that the scene's key begins with. */
const ways: [kind: string, way: Way][] = [
  ['main_', toMission],
  ['mission_', toMission],
  ['dailyFb_', toDailyBoss],
  ['guildFb_', toGuildBoss],
  ['practice_', (chase) => toCrossScene(chase, 'practice')],
  ['yumenPass_', toPass],
  ['heroLand_', (chase) => toCrossScene(chase, 'heroLand')],
]

/** Follows somebody to where he is. It takes a token, and both must be able to fight there. */
export async function chaseTarget(
  key: string,
  target?: number,
  btype?: 1 | 2,
  name?: string,
): Promise<Outcome> {
  // A key without a config row is refused here too, since its pk is not 1 either.
  if (target && getSceneConfig<MissionRow>(key)?.pk !== 1) return refuse('main@chase7')
  // The word may stand anywhere in the key, and the first row that fits wins: main_201 goes to
  // toMission. A key with none of the words is refused without a message.
  const way = ways.find(([kind]) => key.includes(kind))?.[1]
  return way ? way({ key, target, btype, name }) : 'refused'
}

/**
 * Returns the outcome so that a way can tell the reason and end in one expression.
 */
function refuse(text: string): Outcome {
  screens.tooltip(tr(text))
  return 'refused'
}

/**
 * For ways that have nothing to do between the question and the jump. Those that have call
 * isConfirmed and follow themselves.
 */
async function go(chase: Chase, key: string): Promise<Outcome> {
  return (await isConfirmed(chase)) ? follow(chase, key) : 'refused'
}

function follow(chase: Chase, key: string): Promise<Outcome> {
  return jumpTo(key, () => tellCaught(chase.name), chase.target, true, chase.btype)
}

/** The player wants to and can pay; without a target there is nothing to ask. */
async function isConfirmed({ key, target, btype, name = '' }: Chase): Promise<boolean> {
  if (!target) return true
  const answer = await KillConfirmBox.ask(key, name, btype)
  // The tokens are looked at only after a yes; any other answer ends the chase.
  return answer === 'yes' && PropModel.hasEnough(PropId.zhuibuLing, 1, true)
}

/** Whoever chases somebody has come to where he is. */
export function tellCaught(name?: string): void {
  // A journey without a name was no chase: no message, and open boxes stay.
  if (!name) return
  UI.clearBox()
  // The message is read as markup, so the name is escaped and its special characters show as plain
  // text.
  screens.tellSuccess(tr('main@chase3', { name: escapeMarkup(name) }))
}

function toMission(chase: Chase): Outcome | Promise<Outcome> {
  const mission = getSceneConfig<MissionRow>(chase.key)
  // Tested again because chaseTarget looks at pk only when there is a target.
  if (mission?.pk !== 1) return 'refused'
  const { groupId, id } = mission
  // Region 1003 becomes group_out_3.
  if (groupId > sectRegions) return go(chase, `group_out_${groupId % sectRegions}`)
  const map = getConfig('map_json', groupId)
  // Two things open a map: the condition on its entry quest, and the mark that its first view has
  // been shown.
  const isKnown = checkCondition({ taskId: map?.entTaskId }) && hasShown(groupId)
  // The key is built anew from the row, so one that began with mission_ goes on as main_ with the
  // row's id.
  return isKnown ? go(chase, `main_${id}`) : refuse('main@chapterLock')
}

/** The strong may not hunt among the weak. */
function mayFight(row: TrialRow | null): row is TrialRow {
  // A true answer also tells the compiler that there is a row, which is why the callers may read
  // its id. With a limit of 40, level 40 passes and level 41 is refused with a message. A row
  // without a limit admits any level.
  if (!row) return false
  const isTooStrong = getUserField('lv') > (row.lvLimit ?? Number.POSITIVE_INFINITY)
  if (isTooStrong) refuse('main@dailyFbLvOut')
  return !isTooStrong && checkCondition(row)
}

function toDailyBoss(chase: Chase): Outcome | Promise<Outcome> {
  const row = getSceneConfig<TrialRow>(chase.key)
  const isOpen = FunUnlockManager.i.isOpen(FunKey.dailyBoss, true)
  // The level is looked at only if the function is open, so its message cannot come on top of a
  // closed function. The key for the jump starts with another word than the one that came in.
  return isOpen && mayFight(row) ? go(chase, `dailyBoss_${row.id}`) : 'refused'
}

function toGuildBoss(chase: Chase): Outcome | Promise<Outcome> {
  const row = getSceneConfig<TrialRow>(chase.key)
  // The order decides which reason the player hears: first the function, then the guild, then his
  // level.
  if (!FunUnlockManager.i.isOpen(FunKey.guildBoss, true)) return 'refused'
  if (!getUserField('guildId')) return refuse('main@needGuild')
  return mayFight(row) ? go(chase, `guildFb_${row.id}`) : 'refused'
}

async function toCrossScene(chase: Chase, kind: 'practice' | 'heroLand'): Promise<Outcome> {
  const row = getSceneConfig<TrialRow>(chase.key)
  // The question comes before the list is loaded, so a no costs no request. The last step is
  // follow, as go would ask a second time.
  if (!row || !checkCondition(row) || !(await isConfirmed(chase))) return 'refused'
  // The list knows where the scene's server is.
  await worldPorts.bossLists[kind]?.req([row.id])
  return follow(chase, chase.key)
}

async function toPass(chase: Chase): Promise<Outcome> {
  const { key, target, btype, name } = chase
  const row = getSceneConfig<TrialRow>(key)
  if (!row || !checkCondition(row) || !(await isConfirmed(chase))) return 'refused'
  await OpenModule.openCrossToken('jumpChase', { id: row.id, name, targetId: target, chaseType: btype })
  // The module's answer is not used; whether he arrived is read from the scene he stands in now.
  // The name goes to the module, and tellCaught is not called here.
  return standingIn()?.sceneId() === key ? 'arrived' : 'refused'
}
