/*
 * Shows the player's active guide entries, one tab per task type, with the chosen type's entries
 * in a sliding list. The chosen type is the one piece of state; refresh rebuilds tabs and rows
 * from the models around it. Tab changes, the button and changes of the book all end in refresh,
 * and the list works out by itself what has moved.
 */
import type { Group } from '../../../../engine/ui/group'
import type { Scroller } from '../../../../engine/ui/scroller'
import type { RedPointView } from '../../../../framework/ui/redPointView'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import { TabItem } from '../../../../framework/ui/widgets/item'
import type { TabBar } from '../../../../framework/ui/widgets/lists'
import { ArmBookModel } from '../../../models/arm/armBookModel'
import { BootyGuideTasks, BootyGuideType } from '../../../models/arm/bootyGuideTasks'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'
import { tellSuccess } from '../../../ui/widgets/tellSuccess'
import { useArmPictures } from '../armPictures'
import { watchBook } from '../book/watchBook'
import { GuideList } from './guideList'

interface GuideTab {
  /** The type of its tasks. */
  name: number
  /**
   * A text key made from the type, such as main@armGroup2 for type 2.
   */
  label: string
  /** Something can be claimed. */
  data: boolean
}

class ArmGuideTabItem extends TabItem {
  declare tip: RedPointView

  override onDataUpdate(tab: GuideTab | null, key: string): void {
    super.onDataUpdate(tab, key)
    // The red point follows the tab's data flag, which refresh works out anew each time.
    if (tab) this.tip.visible = tab.data
  }
}

/** Treasures that grow by what their owner does. */
export class ArmBookGuidePanel extends UIComponent {
  declare tab_quality: TabBar
  declare scr: Scroller
  declare grp: Group
  declare btn_all: Button

  private list!: GuideList
  private type: number | undefined

  static show(taskId?: number): ArmBookGuidePanel {
    return UIOpen.openBox(new ArmBookGuidePanel(), taskId)
  }

  constructor() {
    super()
    this.skinName = 'PanelBookGuideSkin'
  }

  override onReady(taskId?: number): void {
    this.tab_quality.itemRenderer = ArmGuideTabItem
    // Needs parts of the skin, so it is made here, and before the first refresh, which already
    // uses it.
    this.list = new GuideList(this.scr, this.grp)
    this.disposeArr.push(this.list, useArmPictures())
    this.change(this.tab_quality, this.chooseTab, this)
    this.tap(this.btn_all, () => {
      this.refresh()
      tellSuccess('main@refreshDone')
    })
    watchBook(this, () => this.refresh())
    // Opens on the tab that holds the given task. When no tab has it, type stays undefined and
    // refresh takes the first group.
    this.type = tasksByType().find(({ tasks }) => tasks.includes(taskId ?? 0))?.type
    this.refresh()
  }

  private chooseTab(): void {
    this.type = (this.tab_quality.selectedItem as GuideTab | null)?.name
    // Emptied first, so the new tab's rows appear from the top instead of sliding out of the old
    // tab's places.
    this.list.clear()
    this.refresh()
  }

  private refresh(): void {
    const groups = tasksByType()
    this.type ??= groups[0]?.type
    const tabs = groups.map(({ type, entries }): GuideTab => {
      return { name: type, label: `main@armGroup${type}`, data: entries.some((entry) => entry.canGet()) }
    })
    setListData(this.tab_quality, tabs)
    // Looked up by type on each refresh, since a type drops out while nothing of it is active and
    // the places of the others shift.
    this.tab_quality.selectedIndex = tabs.findIndex(({ name }) => name === this.type)
    const { entries = [] } = groups.find(({ type }) => type === this.type) ?? {}
    this.list.update(entries.toSorted((a, b) => placeOf(a) - placeOf(b)).map(({ id }) => id))
  }
}

/**
 * Entries without sort come last. Two of them give Infinity minus Infinity, which is NaN; sorting
 * takes that as equal, so they keep their order.
 */
const placeOf = ({ sort }: ArmBookModel) => sort ?? Number.POSITIVE_INFINITY

/** Of what the player has. Types without anything of it are left out. */
function tasksByType(): { type: number; tasks: number[]; entries: ArmBookModel[] }[] {
  return Object.values(BootyGuideType).flatMap((type) => {
    const active = (BootyGuideTasks.getTaskByType(type) ?? []).flatMap((task) => {
      const entry = ArmBookModel.get(BootyGuideTasks.getConf(task)?.booty ?? 0)
      return entry?.isActive() ? { task, entry } : []
    })
    if (!active.length) return []
    // Entries with a salary are not listed and raise no red point, yet their tasks still count
    // towards the tab and can open it.
    const entries = active.map(({ entry }) => entry).filter(({ conf }) => !conf?.salary)
    return { type, tasks: active.map(({ task }) => task), entries }
  })
}
