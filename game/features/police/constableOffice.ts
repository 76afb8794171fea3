/*
 * Leads to the police lists, either at once or through a talk with the constable, whose words are
 * made from the answer of `by.a`. Both ways end in `act`, which the talk gets as its callback. The
 * page that stands is kept in `said`, so that a second call can change its words and `act` can
 * close it.
 */
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { TalkAction, type TalkAnswer, type TalkOptions } from '../../core/flow/talks'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import type { AnswerTo } from '../../core/net/replies'
import { isReply, mergedRequest } from '../../core/net/requests'
import { escapeMarkup } from '../../core/view/richText'
import { FunKey } from '../../shared/funKey'
import { releaseFeatureRes } from '../../ui/memory/resourceRelease'
import { closeTalk, standingPage, talk } from '../../ui/talk/talkPanel'
import { onSelect } from '../../world/talk/onSelect'
import { talkToNpc } from '../../world/talk/talkToNpc'
import { KillerContainerPanel, type PoliceTab } from './killerContainerPanel'

const CONSTABLE = 29

const constable = () => getConfig('npc_json', CONSTABLE)

/** What the constable has said, while it stands there. */
let said: TalkOptions | null = null

/** Straight to the lists, or to the constable who keeps them. */
export async function show(direct = true, tab?: PoliceTab): Promise<void> {
  if (direct) {
    act(TalkAction.police, tab)
    return
  }
  const reply = await mergedRequest('by.a')
  if (!isReply(reply)) return
  const words = newsOf(reply.l)
  // `said` may outlive its page, hence the comparison; without the first check, two nulls would
  // pass for a standing page.
  if (said && standingPage() === said) talk({ talk: words })
  else
    talkToNpc({
      info: constable(),
      talk: words,
      isShowProperty: true,
      greenBtns: [{ type: TalkAction.police }],
      callBk: act,
    })
  said = standingPage()
}

/** Of the worst killer of the area, and who has arrested most of his kind. */
function newsOf({ bounty = '', kill = '' }: AnswerTo<'by.a'>['l']): string {
  // The words are read as markup, so a player called `<b>` must be escaped to appear under that
  // name.
  const names = { name1: escapeMarkup(bounty), name2: escapeMarkup(kill) }
  if (bounty) return tr(kill ? 'police@talk' : 'police@talk1', names)
  return tr(kill ? 'police@talk2' : 'police@talk3', names)
}

function act(answer: TalkAnswer, tab?: PoliceTab): void {
  if (answer !== TalkAction.police) {
    void onSelect(answer, constable() ?? undefined)
    // The panel gives these resources back when it exits; on this way it is not opened, so they
    // are released here.
    releaseFeatureRes('police')
    return
  }
  // Asked before the talk is closed: if the lists are locked, the constable's page stays.
  if (!FunUnlockManager.i.isOpen(FunKey.bukuai, true, tab === 'enemy' ? tr('police@tabenemy') : '')) return
  if (said) closeTalk(said)
  KillerContainerPanel.show(tab)
}
