/*
 * Holds the daily and the weekly tasks behind two tabs and keeps just one page on screen. Taps and
 * switch changes both end in select(), which settles the tab, and showPage(), which swaps the
 * page. The view follows the feature switches: a closed feature loses its tab, and if it was the
 * one being shown, the whole view closes with a message. The chosen tab is kept in `type`, the
 * page really shown in `page`.
 */
import type { Group } from '../../../engine/ui/group'
import { RedPointManager } from '../../../framework/data/redPoint/redPointManager'
import { display } from '../../../framework/runtime/display'
import type { RedPointView } from '../../../framework/ui/redPointView'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { RadioButton } from '../../../framework/ui/widgets/toggles'
import { funOpen } from '../../core/gates/funOpen'
import { setShownInLayout } from '../../core/view/layout'
import { releaseFeatureRes } from '../../ui/memory/resourceRelease'
import { FullViewBehavior } from '../../ui/views/fullViewBehavior'
import { UIOpen } from '../../ui/views/uiOpen'
import { DailyTaskView, WeeklyTaskView } from './taskPage'

type TaskType = 'dailyTask' | 'weekTask'

/**
 * The order counts: firstOpen() and the search in select() both take the first match, so the daily
 * tasks come before the weekly ones.
 */
const types: TaskType[] = ['dailyTask', 'weekTask']
/**
 * These are keys of the red point rules, used by the badges on the tabs and by getRule(). They are
 * not display text, so translating them would cut that link.
 */
const badges = { dailyTask: '日常', weekTask: '周常' }
const pages = { dailyTask: DailyTaskView, weekTask: WeeklyTaskView }

/**
 * Undefined when neither feature is open; refresh() then shows no page.
 */
const firstOpen = () => types.find((type) => funOpen.isOpen(type))

/** Tasks of the day and of the week, each behind a tab. */
export class AchievementMainView extends UIComponent {
  declare grp_container: Group
  declare btn_richang: RadioButton & { tip: RedPointView }
  declare btn_zhouchang: RadioButton & { tip: RedPointView }
  private type: TaskType | undefined
  private page: { type: TaskType; view: DailyTaskView | WeeklyTaskView } | null = null

  static show(type?: TaskType): AchievementMainView {
    return UIOpen.openBox(new AchievementMainView(), type)
  }

  constructor() {
    super()
    this.skinName = 'AchievementMainSkin'
    this.addBehavior(new FullViewBehavior('box'))
  }

  /**
   * The type is settled before the watchers are added, because refresh() reads it. No page is
   * opened here directly: the first one comes when a watcher calls refresh().
   */
  override onReady(type?: TaskType): void {
    this.type = type ?? firstOpen()
    for (const each of types) {
      this.tap(this.buttons[each], () => this.select(each))
      this.buttons[each].tip.funName = badges[each]
      this.disposeArr.push(funOpen.watch(each, () => this.refresh()))
    }
  }

  override onExit(): void {
    // Takes the page out before the pictures are released, so that it is no longer shown when they
    // go.
    this.showPage(undefined)
    releaseFeatureRes('achievement', ['bg_achi_1_jpg', 'bg_achievement_zhouchang_1_png'])
  }

  private get buttons() {
    return { dailyTask: this.btn_richang, weekTask: this.btn_zhouchang }
  }

  private refresh(): void {
    // The tabs are set first and for both types, so they are right even when no page can be
    // chosen.
    for (const type of types) setShownInLayout(this.buttons[type], funOpen.isOpen(type))
    if (!this.type) return
    if (funOpen.isOpen(this.type)) {
      this.select(this.type)
      return
    }
    // Both tabs hear of the switches.
    if (!this.isEnter || !this.parent) return
    tooltipTR('main@kickUserTip')
    UI.remove(this)
  }

  /** Of a page that is closed the player gets the one where something waits. */
  private select(wanted: TaskType): void {
    const isLit = (type: TaskType) => funOpen.isOpen(type) && RedPointManager.getRule(badges[type])?.visible
    // Example: the weekly tab is asked for while it is closed. If the daily feature is open and
    // its red point shows, the daily page opens; if no open feature has one, 'dailyTask' is taken
    // as well.
    this.type = funOpen.isOpen(wanted) ? wanted : (types.find(isLit) ?? 'dailyTask')
    this.showPage(this.type)
  }

  private showPage(type: TaskType | undefined): void {
    // Set even when the page stays the same, since select() may have turned the tap into another
    // tab and the buttons must agree with the page.
    if (type) this.buttons[type].selected = true
    // Choosing the current tab again keeps its page and thus its state. This also covers closing
    // with no page, when both sides are undefined.
    if (this.page?.type === type) return
    if (this.page) display.removeFromParent(this.page.view)
    // Pages are not kept for later: going back to a tab builds a new one.
    this.page = type ? { type, view: new pages[type]() } : null
    if (this.page) this.grp_container.addChild(this.page.view)
  }
}
