import { checkRes } from '../../../core/activity/activityConfigs'
import type { SwitchName } from '../../../core/const/switches'
import { funOpen } from '../../../core/gates/funOpen'
import { WelfareType as Tab } from '../../../core/openers/viewTypes'
import { ModuleClickEvent as click } from '../../../core/report/statEvents'
import { preloadRes } from '../../../core/view/loading'
import { withLoading } from '../../../ui/loading/withLoading'
import type { PictureTab } from '../../../ui/views/pictureTab'
import { FreeBuyView } from '../freeBuy/freeBuyView'
import { SignInGroupView } from '../signs/signInGroupView'

/**
 * A page of the hub. It is made without arguments when it is first chosen, fills the whole panel, also below the bars, and
 * lasts until other tabs come or go. What it waits for each time is `async`.
 */
export interface WelfareTab extends PictureTab {
  name: Tab
  isOpen(): unknown
  /** Whatever may change the answer besides its rounds. */
  switches: readonly SwitchName[]
}

const pictures = (icon: string, caption = icon) => ({
  icon_up: `icon_${icon}_png`,
  tip_up: `tip_${caption}_up_png`,
  tip_down: `tip_${caption}_down_png`,
})

const boards = ['lingyuangou_1_ske_json', 'lingyuangou_1_tex_png', 'lingyuangou_1_tex_json']

/** In their order. */
const tabs: WelfareTab[] = [
  {
    name: Tab.sunView2,
    isOpen: () => funOpen.isOpen1('sevenDayLogin') || funOpen.isOpen1('sign'),
    switches: ['sevenDayLogin', 'sevenDayLoginOnoff', 'sign', 'signOnoff'],
    type: SignInGroupView,
    ...pictures('qiandao'),
    redName: '福利分组2',
  },
  {
    name: Tab.freeBuy,
    isOpen: () => funOpen.isOpen1('freeBuy'),
    switches: ['freeBuy', 'freeBuyOnoff'],
    type: FreeBuyView,
    ...pictures('lingyuangou', 'lingyuan'),
    redName: '0元购',
    funKey: 'freeBuy',
    clickStat: click.lingyuangou,
    async: () => withLoading([checkRes('free_buy_json'), preloadRes(boards)]),
  },
]

export const openTabs = (): WelfareTab[] => tabs.filter((tab) => tab.isOpen())
export const allSwitches = (): SwitchName[] => tabs.flatMap(({ switches }) => switches)
