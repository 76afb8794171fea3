/*
 * Holds the table of the hub's tabs: the page class of each, its pictures, its red point and the
 * condition under which it is open. The hub takes the tabs to show from openTabs and watches the
 * names from allSwitches, asking again when one of them changes. Conditions are evaluated at each
 * call and nothing is remembered here. Some entries also load what their page needs through
 * `async`.
 */
import { checkRes } from '../../../core/activity/activityConfigs'
import type { SwitchName } from '../../../core/const/switches'
import { funOpen } from '../../../core/gates/funOpen'
import { FunUnlockManager } from '../../../core/gates/funUnlock'
import { cachedRequest } from '../../../core/net/requests'
import { WelfareType as Tab } from '../../../core/openers/viewTypes'
import { ModuleClickEvent as click } from '../../../core/report/statEvents'
import { preloadRes } from '../../../core/view/loading'
import { FunKey } from '../../../shared/funKey'
import { withLoading } from '../../../ui/loading/withLoading'
import type { PictureTab } from '../../../ui/views/pictureTab'
import { tabPictures } from '../../../ui/views/pictureTab'
import { OtherWelfareView } from '../accounts/otherWelfareView'
import { FreeBuyView } from '../freeBuy/freeBuyView'
import { LeagueAssembleView } from '../guild/leagueAssembleView'
import { LeagueRenameView } from '../guild/leagueRenameView'
import { loadPrefix } from '../guild/prefix'
import { LevelGiftView, levelGiftsKey } from '../levels/levelGiftView'
import { PatrolBrotherView } from '../patrol/patrolBrotherView'
import { SignInGroupView } from '../signs/signInGroupView'

/**
 * A page of the hub. It is made without arguments when it is first chosen, fills the whole panel, also below the bars, and
 * lasts until other tabs come or go. What it waits for each time is `async`.
 */
interface WelfareTab extends PictureTab {
  /**
   * Also the identity of the tab: the hub compares lists of names to see whether the tabs have
   * changed, so each entry needs its own.
   */
  name: Tab
  isOpen(): unknown
  /** Whatever may change the answer besides its rounds. */
  switches: readonly SwitchName[]
}

const boards = ['lingyuangou_1_ske_json', 'lingyuangou_1_tex_png', 'lingyuangou_1_tex_json']

/** What is done outside the game. */
const outside = ['qqGroup', 'fbGroup', 'verify', 'bindAccount', 'question', 'vipServer'] as const

/** In their order. */
const tabs: WelfareTab[] = [
  {
    name: Tab.sunView2,
    // Either part is enough, so the tab stays while just one of the two is open. The switches of
    // both are therefore watched.
    isOpen: () => funOpen.isOpen1('sevenDayLogin') || funOpen.isOpen1('sign'),
    switches: ['sevenDayLogin', 'sevenDayLoginOnoff', 'sign', 'signOnoff'],
    type: SignInGroupView,
    ...tabPictures('qiandao'),
    redName: '福利分组2',
  },
  {
    name: Tab.freeBuy,
    isOpen: () => funOpen.isOpen1('freeBuy'),
    switches: ['freeBuy', 'freeBuyOnoff'],
    type: FreeBuyView,
    ...tabPictures('lingyuangou', 'lingyuan'),
    redName: '0元购',
    funKey: 'freeBuy',
    clickStat: click.lingyuangou,
    // The table and the files in `boards` are requested together, not one after the other.
    async: () => withLoading([checkRes('free_buy_json'), preloadRes(boards)]),
  },
  {
    name: Tab.leagueAssemble,
    isOpen: () => funOpen.isOpen('leagueAssemble'),
    switches: ['leagueAssemble'],
    type: LeagueAssembleView,
    ...tabPictures('jijie'),
    redName: '帮会集结',
  },
  {
    name: Tab.leagueRename,
    isOpen: () => funOpen.isOpen('leagueRename'),
    switches: ['leagueRename'],
    type: LeagueRenameView,
    ...tabPictures('touming'),
    redName: '帮会投名',
    async: loadPrefix,
  },
  {
    name: Tab.levelGift,
    isOpen: () => funOpen.isOpen('levelGift'),
    switches: ['levelGift'],
    type: LevelGiftView,
    icon_up: 'levelaward_icon_1_png',
    tip_up: 'levelaward_tip_gift_4_png',
    tip_down: 'levelaward_tip_gift_3_png',
    redName: '等级礼包',
    funKey: 'levelGift',
    clickStat: click.chongjifuli,
    // The reply is cached under the key that LevelGiftView reads. Without it the page would show
    // every gift as untaken and none as gone.
    async: () => cachedRequest('kg.a', levelGiftsKey),
  },
  {
    name: Tab.patrolBrother,
    // The feature must be unlocked and its switch open. The unlock is not among `switches`,
    // because the hub also decides anew on `module_unlock`.
    isOpen: () => FunUnlockManager.i.isOpen(FunKey.patrolBrother) && funOpen.isOpen('patrolBrother'),
    switches: ['patrolBrother'],
    type: PatrolBrotherView,
    ...tabPictures('shoutu'),
    redName: '大师兄领体力',
    funKey: 'patrolBrother',
    clickStat: click.shoutuchuxun,
  },
  {
    name: Tab.subView1,
    // One open entry suffices: with only `question` open the tab is there. The same list serves as
    // `switches`, so a name added to it is both tested and watched.
    isOpen: () => outside.some((name) => funOpen.isOpen(name)),
    switches: outside,
    type: OtherWelfareView,
    ...tabPictures('qita'),
    redName: '福利分组1',
  },
]

/**
 * The filter keeps the order of the table, so the same open tabs give the same list. The hub
 * relies on this when it compares the names as one string.
 */
export const openTabs = (): WelfareTab[] => tabs.filter((tab) => tab.isOpen())
/**
 * Closed tabs are included on purpose of being watched: otherwise the hub would not hear of the
 * switch that opens one of them.
 */
export const allSwitches = (): SwitchName[] => tabs.flatMap(({ switches }) => switches)
