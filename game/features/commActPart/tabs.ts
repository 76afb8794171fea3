import { ArrayCollection } from '../../../engine/data/arrayCollection'
import { Event } from '../../../engine/events/event'
import { tr } from '../../../framework/data/locale'
import type { Disposable } from '../../../framework/runtime/disposable'
import type { TabBar } from '../../../framework/ui/widgets/lists'
import { addDisposableListener } from '../../core/util/disposables'
import { setShownInLayout } from '../../core/view/layout'
import { capitalize } from '../../core/view/wording'
import { RankDataCache } from '../../models/rankDataCache'
import type { RankKind } from '../../ui/rankBar/activityRankRow'
import { TextTabItem } from '../../ui/widgets/textTabItem'
import { CommActContext } from './context'

/** "commActPart@btnSv", and so on: each kind of ranking has words of its own. */
export const wordsOf = (words: 'btn' | 'tabDetail' | 'rank', tab: RankKind): string =>
  tr(`commActPart@${words}${capitalize(tab)}`)

export const tabsOf = (activity: string): RankKind[] =>
  RankDataCache.getCommActTabListByType(activity) as RankKind[]

/** The rankings of the event, one tab each; one alone needs no bar. `choose` follows each choice, the first one too. */
export function showTabs(
  bar: TabBar,
  words: 'btn' | 'tabDetail',
  first: number,
  choose: () => void,
): Disposable {
  const tabs = tabsOf(CommActContext.actType)
  bar.itemRenderer = TextTabItem
  bar.dataProvider = new ArrayCollection(tabs.map((tab) => ({ name: tab, text: wordsOf(words, tab) })))
  setShownInLayout(bar, tabs.length > 1)
  const select = () => {
    CommActContext.actTab = tabs[bar.selectedIndex] ?? tabs[0]!
    choose()
  }
  bar.selectedIndex = Math.max(0, first)
  const listener = addDisposableListener(bar, Event.CHANGE, select)
  select()
  return listener
}
