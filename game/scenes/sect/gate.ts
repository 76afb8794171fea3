/*
 * Settles what happens when a guard stops a player at the gate of a sect. The talk opens with
 * three choices, and the answer comes back through the panel's onLanJieSelect to answerAtGate,
 * together with the guard and the sect. Sneaking past is decided by the server, fighting is handed
 * to the panel, and leaving just closes the talk.
 */
import { getConfig } from '../../../framework/data/tables'
import { tooltipTR } from '../../../framework/ui/tooltip'
import type { Fighter } from '../../battle/fighter'
import { TalkAction, type TalkAnswer, type TalkOptions } from '../../core/flow/talks'
import { isReply, singly, socketRequest } from '../../core/net/requests'
import type { SectRow } from '../../shared/tables'
import { closeTalk, standingPage } from '../../ui/talk/talkPanel'
import { tellSuccess } from '../../ui/widgets/tellSuccess'
import { isInLanJieCd, setLanJieCd } from '../../world/talk/gateCoolDown'
import { talkToNpc } from '../../world/talk/talkToNpc'
import type { GroupPanel } from './groupPanel'

/** One of those who guard the gate asks a stranger what he wants. */
export function askAtGate(panel: GroupPanel, defender: Partial<Fighter>, sect: SectRow): void {
  const row = getConfig('monster_json', defender.cId ?? 0)
  const choices = [TalkAction.qing_gong_duo_bi, TalkAction.zheng_mian_ying_zhan, TalkAction.su_su_li_kai]
  talkToNpc({
    info: Object.assign({}, row),
    talk: sect.stopTalk1,
    greenBtns: choices.map((type) => ({ type })),
    redBtns: [],
    isShowProperty: false,
    callBk: panel.onLanJieSelect,
    callBackContext: panel,
    callBkArg: [defender, sect],
  })
}

export function answerAtGate(
  panel: GroupPanel,
  answer: TalkAnswer,
  defender: Partial<Fighter>,
  sect: SectRow,
): void {
  // This branch does not close the talk itself; only a success in sneakPast does. The page is
  // taken before the request goes out, so the later close aims at this one.
  if (answer === TalkAction.qing_gong_duo_bi) {
    if (!isInLanJieCd(sect.id)) sneakPast(panel, sect.id, standingPage())
    return
  }
  closeTalk()
  if (answer === TalkAction.zheng_mian_ying_zhan) void panel.attack(defender)
}

const sneakPast = singly(async (panel: GroupPanel, sect: number, page: TalkOptions | null) => {
  const reply = await socketRequest('gp.s', { groupId: sect })
  if (!isReply(reply)) return
  // Any result but 1 counts as caught and starts the cooldown that answerAtGate tests before the
  // next try. A request without a proper reply has returned above and starts none.
  if (reply.passRlt !== 1) {
    tooltipTR('main@duoBiFail')
    setLanJieCd(sect)
    return
  }
  tellSuccess('main@duoBiSuccess')
  if (page) closeTalk(page)
  // He may have been taken elsewhere, or inside, before the answer came.
  if (panel.isEnter && panel.isBefore(sect)) void panel.switchScene()
})
