/*
 * Builds the welfare group for rewards tied to communities, accounts and surveys. A fixed table
 * pairs the page classes with their switches, icons and badge names, and the view hands it to its
 * base class with the tab that the session asks for. That wish is overwritten as soon as it is
 * read, so it holds for one opening.
 */
import type { SwitchName } from '../../../core/const/switches'
import { funOpen } from '../../../core/gates/funOpen'
import { isReply, keepBlock, serverRequest } from '../../../core/net/requests'
import { WelfareType as Tab } from '../../../core/openers/viewTypes'
import { getSessionValue, setSessionValue } from '../../../core/session/sessionValues'
import { withLoading } from '../../../ui/loading/withLoading'
import type { TabName } from '../../../ui/views/tabHost'
import { type GroupTab, TabGroupPage } from '../hub/tabGroupPage'
import { BindAccountView, VerifyView } from './accountRewardView'
import { FBGroupView } from './community/fbGroupView'
import { QQGroupView } from './community/qqGroupView'
import { QuestionView } from './questionView'
import { VipServerView } from './vipServerView'

/** What may have been filled in meanwhile, outside the game. */
async function askForSurveys(): Promise<void> {
  // A failed reply leaves the kept block as it was, and the survey items go on reading the older
  // states.
  const reply = await withLoading(serverRequest('cm.f'))
  if (isReply(reply)) keepBlock('Common.getSurveyList', reply, 'cm.f')
}

const tab = (name: Tab, funKey: SwitchName, icon: string, redName: string): GroupTab => ({
  name,
  funKey,
  icon_up: `icon_${icon}_up_png`,
  icon_down: `icon_${icon}_down_png`,
  redName,
  // Asked at the time of the call: the table is built once, when the module loads, and a stored
  // answer would go stale.
  isOpen: () => funOpen.isOpen(funKey),
})

/** In their order. */
const tabs: GroupTab[] = [
  { ...tab(Tab.QQgroup, 'qqGroup', 'jiaqun', 'qq加群'), type: QQGroupView },
  { ...tab(Tab.FBgroup, 'fbGroup', 'jiazu', 'fb加组'), type: FBGroupView },
  { ...tab(Tab.verify, 'verify', 'shiming', '实名礼包'), type: VerifyView },
  { ...tab(Tab.bindAccount, 'bindAccount', 'bangding', '绑定账号'), type: BindAccountView },
  { ...tab(Tab.question, 'question', 'question', '问卷调查'), type: QuestionView, async: askForSurveys },
  { ...tab(Tab.vipServer, 'vipServer', 'vip_kefu', '专属客服'), type: VipServerView },
]

const WANTED = 'welfateSub1'
/** No page has this name: the next one begins with the first again. */
const NONE = 1

/** What players have for things that they do outside the game. */
export class OtherWelfareView extends TabGroupPage {
  constructor() {
    super(tabs, getSessionValue<TabName>(WANTED))
    // Must follow super, which is handed the wanted tab; the other way round the wish would be
    // lost.
    setSessionValue(WANTED, NONE)
  }
}
