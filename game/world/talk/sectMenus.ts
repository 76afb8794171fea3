/*
 * Builds the dialogues of a sect's people: who speaks, what he says and which buttons he offers.
 * Each `talkTo` function first finds the speaker and stops without one, then gathers buttons from
 * the player's sect, the unlocked functions and the state of tasks or events, and hands all of it
 * to `speak`. The answers go to `onSelect`, together with the speaker and mostly his sect.
 */
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { openScene } from '../../core/fight/fightScene'
import { TalkAction, type TalkButton, type TalkOption } from '../../core/flow/talks'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { checkDayChange } from '../../core/player/dayChange'
import { getUserField } from '../../core/player/userField'
import { getGroupNpc, NpcPosition } from '../../core/scenes/sects'
import { GroupTaskModel } from '../../models/quests/groupTaskModel'
import { FunKey } from '../../shared/funKey'
import { SERIES_DRAW } from '../../shared/growth/sectSeries'
import type { SectRow } from '../../shared/tables'
import type { NpcRow } from '../../shared/world/rows'
import { randomNpcTalk } from '../../ui/talk/idleLine'
import type { TalkPanel } from '../../ui/talk/talkPanel'
import { MissionBossList } from '../bosses/missionBossList'
import { getEventInfo } from '../events/eventSchedule'
import { eventsOnPanel } from '../events/timedEventList'
import { onSelect } from './onSelect'
import { talkToNpc } from './talkToNpc'

const isOpen = (key: FunKey) => FunUnlockManager.i.isOpen(key)
const isOwn = (sect: SectRow) => sect.id === getUserField('group')

/** Nothing, and the player knows why: the day has turned, or there is no such sect. */
function sectToTalkTo(id: number): SectRow | null {
  // The day is checked first, so that no menu is built from yesterday's state.
  if (checkDayChange()) return null
  // Id 0, the default for a player without a sect, skips the table and ends in the tip.
  const sect = id ? getConfig('group_json', id) : null
  if (!sect) tooltipTR('main@AttendGroupFirst')
  return sect
}

function speak(
  speaker: object,
  talk: string | undefined,
  greenBtns: TalkButton[],
  about: unknown[],
  optionBtns: TalkOption[] = [],
): TalkPanel {
  // `about` is spread after the answer when `onSelect` is called, so its order must stay speaker,
  // then sect.
  return talkToNpc({
    info: speaker,
    talk,
    greenBtns,
    redBtns: [],
    optionBtns,
    isShowProperty: true,
    callBk: onSelect,
    callBkArg: about,
  })
}

/**
 * Gives a list of one or none, so that menus can spread it and keep their order of buttons.
 */
const offer = (type: TalkAction, isOffered = true): TalkButton[] => (isOffered ? [{ type }] : [])

/** The master: has work for his own disciples, and takes in who has no sect yet. */
export function talkToZhangMen(id = getUserField('group'), npc?: NpcRow | null): void {
  const sect = sectToTalkTo(id)
  const master = sect && (npc ?? getGroupNpc(sect.id, NpcPosition.ZhangMen))
  if (!master) return
  const idle = randomNpcTalk(master.id)
  if (isOwn(sect)) {
    const series = isOpen(FunKey.groupTask) ? GroupTaskModel.getCurrent() : undefined
    // `quitGroup` is a plain string, not a `TalkAction`; it must match the key of the same name in
    // `onSelect`.
    const options = [{ type: 'quitGroup', label: 'main@quitGroup' }]
    // When only the draw is left, it replaces the idle words, the other buttons and the option to
    // quit the sect.
    if (series?.cId === SERIES_DRAW)
      speak(master, tr(series.c?.desc ?? ''), offer(TalkAction.group_task_lottery), [master, sect])
    else {
      const work = offer(TalkAction.show_group_task, isOpen(FunKey.groupTask))
      const teaching = offer(TalkAction.teach, isOpen(FunKey.teach))
      speak(master, idle, [...work, ...teaching], [master, sect], options)
    }
    return
  }
  const isFree = !getUserField('group')
  const chosen = getUserField('preGroup') ?? 0
  // A player who has chosen a sect beforehand is taken in only there: with `preGroup` 2, the
  // master of sect 4 offers just the way back to the map.
  const joining = offer(TalkAction.add_group, !chosen || chosen === sect.id)
  const buttons = isFree && isOpen(FunKey.group) ? [...joining, ...offer(TalkAction.quit_to_group_map)] : []
  const panel = speak(master, idle, buttons, [master, sect])
  // Details of the sect are shown to whoever has none, even where joining is locked or not
  // offered.
  if (isFree) panel.showGroupInfo(sect)
}

/** The first disciple; a player who holds the title speaks the words of the one whose place he took. */
export function talkToDaShiXiong(id = getUserField('group'), player?: object | null): void {
  const sect = sectToTalkTo(id)
  const brother = sect && getGroupNpc(sect.id, NpcPosition.DaShiXiong)
  if (!brother) return
  // The idle words below go by `brother.id` even when a player speaks, while the answer goes to
  // that player.
  const speaker = player ?? brother
  const buttons = [
    ...offer(TalkAction.challenge2),
    ...offer(TalkAction.shou_tu, isOwn(sect)),
    ...offer(TalkAction.challenge1, isOwn(sect) && isOpen(FunKey.dsxFight)),
  ]
  speak(speaker, randomNpcTalk(brother.id), buttons, [speaker, sect])
}

/** The youngest: knows the way to the training room and what is going on in the world. */
export async function talkToXiaoShiDi(id = getUserField('group'), npc?: NpcRow | null): Promise<void> {
  const sect = sectToTalkTo(id)
  const youngest = sect && (npc ?? getGroupNpc(sect.id, NpcPosition.XiaoShiDi))
  if (!youngest) return
  // Without the schedule he only has less to tell.
  const scene = openScene()
  // A failed request becomes an empty schedule, so the other buttons still appear.
  const schedule = await getEventInfo().catch(() => ({}))
  // The player may have changed scenes during the wait; then the youngest stays silent instead of
  // speaking in the wrong place.
  if (openScene() !== scene) return
  const buttons = [
    ...offer(TalkAction.gua_ji, isOwn(sect) && isOpen(FunKey.guaji)),
    ...offer(TalkAction.xsd_wlsj, eventsOnPanel(schedule).length > 0),
    ...offer(TalkAction.challenge1, isOwn(sect)),
  ]
  speak(youngest, randomNpcTalk(youngest.id), buttons, [youngest, sect])
}

/** The first disciple on his way through the world, who looks after his own. */
export function talkToPatrolBrother(npc: number): void {
  const brother = getConfig('npc_json', npc)
  if (!brother || checkDayChange()) return
  // The gift is offered while the count is 0; from 1 on he only talks.
  const gift = offer(TalkAction.patrol_brother, !MissionBossList.i.curBrotherCount)
  // No sect goes along here, so `onSelect` gets `undefined` for it.
  speak(brother, 'main@firstDisciplePhyDesc', gift, [brother])
}
