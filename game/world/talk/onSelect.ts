/*
 * Turns the answer given in a dialogue into a deed. `onSelect` is handed to each page as its
 * callback and looks the answer up in two tables: deeds in `overDialogue` run while the page
 * stands, and those in `afterDialogue` run once it is closed. Some deeds open a further page that
 * calls `onSelect` again, so a conversation loops through here until an answer closes it.
 */
import { tr } from '../../../framework/data/locale'
import { errorHandler } from '../../../framework/net/errorHandler'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { TalkAction, type TalkAnswer } from '../../core/flow/talks'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { paidRequest } from '../../core/net/payments'
import { isReply, socketRequest } from '../../core/net/requests'
import { OpenModule } from '../../core/openers/openModule'
import { isNpcId } from '../../core/player/players'
import { getUserField } from '../../core/player/userField'
import { ModuleClickEvent as click, SpotStatEvent } from '../../core/report/statEvents'
import { spotStat, statClick } from '../../core/report/statReport'
import { getGroupNpc, NpcPosition } from '../../core/scenes/sects'
import { GroupTaskModel } from '../../models/quests/groupTaskModel'
import { FunKey } from '../../shared/funKey'
import { SERIES_DONE } from '../../shared/growth/sectSeries'
import type { SectRow } from '../../shared/tables'
import type { NpcRow } from '../../shared/world/rows'
import { startGGoto, startGGotoByKey } from '../../ui/gotoPointer/gotoPointer'
import { closeTalk } from '../../ui/talk/talkPanel'
import { tellSuccess } from '../../ui/widgets/tellSuccess'
import { MissionBossList } from '../bosses/missionBossList'
import { TimedEventList } from '../events/timedEventList'
import { enterTraining } from '../getWayJump'
import { MapTabView } from '../maps/mapTabView'
import { jumpTo } from '../router/jumpTo'
import { joinSect } from './joinSect'
import { talkToNpc } from './talkToNpc'

/** Who spoke: somebody of the tables, or a player by his card. */
type Speaker = Partial<NpcRow> & { uId?: number }
type Deed = (speaker: Speaker, sect: SectRow) => unknown

/** Only people of the tables have a position in their sect. */
const isJunior = (speaker: Speaker): speaker is NpcRow => speaker.position === NpcPosition.XiaoShiDi

/** What is done while the dialogue stands: it may go on, or closes by itself. */
const overDialogue: Record<string, Deed | undefined> = {
  [TalkAction.challenge2]: (_speaker, sect) => OpenModule.openGroupWar('detail', sect.id),
  // Passing `onSelect` along brings the answer to the master's welcome back here.
  [TalkAction.add_group]: (master, sect) => joinSect(master, sect, onSelect),
  // A `uId` that isn't an NPC's wins; otherwise the `id` of the tables is used, and `uId` only
  // where there is no `id`.
  [TalkAction.show_property]: ({ id, uId }) =>
    OpenModule.openMyInfo(uId && !isNpcId(uId) ? uId : (id ?? uId)),
  [TalkAction.show_group_task]: showSectTask,
  [TalkAction.group_task_lottery]: () => OpenModule.openGroupTaskLottery(),
  // The empty deed matters: without this entry the answer would count as unknown and close the
  // dialogue.
  [TalkAction.npc_fate]: () => {},
  quitGroup: (_speaker, sect) => OpenModule.openGroup(sect.id, 'Quit'),
}

/**
 * Answers such as `quit` and `refuse_quest` need no entry, because closing the dialogue is all
 * they do.
 */
const afterDialogue: { readonly [Action in TalkAction]?: Deed } = {
  // The youngest is fought himself, so his row goes along; anybody else leads to the challenge of
  // the brothers.
  [TalkAction.challenge1]: (speaker) =>
    isJunior(speaker) ? OpenModule.goto('NpcFight', speaker) : OpenModule.goto('GroupBrotherChallenge'),
  [TalkAction.shou_tu]: (_speaker, sect) => OpenModule.openGroupAudience(sect.id),
  [TalkAction.group_task_goto]: () => startGGoto(GroupTaskModel.i.c?.goto),
  [TalkAction.accept_quest]: acceptSectTask,
  [TalkAction.personal_boss]: () => OpenModule.openPersonalBoss(),
  [TalkAction.quit_to_group_map]: () => jumpTo('leaveBattle'),
  [TalkAction.teach]: () => OpenModule.openTeach(),
  [TalkAction.arena]: () => OpenModule.openArena(),
  [TalkAction.patrol_brother]: takePatrolGift,
  [TalkAction.bxs_rank]: () => OpenModule.openRank(null, 'svFp', 'svFp'),
  [TalkAction.bxs_jhl]: () => MapTabView.show(),
  [TalkAction.xsd_wlsj]: () => TimedEventList.show(),
  [TalkAction.gua_ji]: () => enterTraining(),
  [TalkAction.escort]: () => OpenModule.openEscort(),
}

/** Does what the player chose. Whatever it doesn't know ends the dialogue, as a tap on the last word does. */
export async function onSelect(answer: TalkAnswer, speaker: Speaker = {}, sect?: SectRow): Promise<void> {
  const over = answer === null ? undefined : overDialogue[answer]
  // Closing comes before the deed, so a page or screen that the deed opens isn't closed with the
  // old one, and a deed that fails still leaves no dialogue behind.
  if (!over) closeTalk()
  try {
    // The cast hides that `sect` can be missing: the brother on patrol passes only himself. A deed
    // that reads `sect` may be offered only by menus that pass one.
    await (over ?? afterDialogue[answer as TalkAction])?.(speaker, sect as SectRow)
  } catch (error) {
    // The error ends here, so callers of `onSelect` don't see a rejection from the deed.
    errorHandler(error)
  }
}

/** What the own master has to do for his disciple today. */
function showSectTask(_speaker: Speaker, sect: SectRow): void {
  if (!FunUnlockManager.i.isOpen(FunKey.groupTask, true)) return
  const { index, c: row } = GroupTaskModel.i
  if (index === SERIES_DONE) {
    tooltipTR('main@GroupTaskComAll')
    closeTalk()
    return
  }
  // The master comes from the player's own group, while `sect` is only handed on to the next
  // answer.
  const master = getGroupNpc(getUserField('group'), NpcPosition.ZhangMen)
  if (!row || !master) return
  statClick(click.menpairenwu)
  // Index 0 means that the task isn't accepted yet, so he may accept or refuse; with index 4, say,
  // he is led to it or leaves.
  const choices = index
    ? [TalkAction.group_task_goto, TalkAction.quit]
    : [TalkAction.accept_quest, TalkAction.refuse_quest]
  talkToNpc({
    info: master,
    talk: `${tr(row.name)}\n${tr(row.desc)}`,
    greenBtns: choices.map((type) => ({ type })),
    redBtns: [],
    callBk: onSelect,
    callBkArg: [master, sect],
  })
}

async function acceptSectTask(): Promise<void> {
  spotStat({ type: SpotStatEvent.acceptGroupTask })
  // The pointer starts only after the server has agreed; a refusal leaves the player where he is.
  if (isReply(await socketRequest('gp.ta'))) startGGotoByKey('guide_task_info_group')
}

async function takePatrolGift(): Promise<void> {
  // Asked again at the tap, because the patrol can end while the dialogue stands.
  if (!MissionBossList.i.curBrotherMissionId) tooltipTR('main@actIsEnd')
  else if (isReply(await paidRequest('gp.ab'))) tellSuccess('main@groupSTTL')
}
