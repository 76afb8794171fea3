import type { Group } from '../../../engine/ui/group'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { TabBar } from '../../../framework/ui/widgets/lists'
import { tellMissing } from '../../core/openers/bundles'
import { ECookMainType } from '../../core/openers/viewTypes'
import { noteSeenCooking } from '../../models/food'
import { releaseFeatureRes } from '../../ui/memory/resourceRelease'
import { FullViewBehavior } from '../../ui/views/fullViewBehavior'
import { ViewState } from '../../ui/views/tabHost'
import { UIOpen } from '../../ui/views/uiOpen'
import { CookingMainView } from './kitchen/cookingMainView'

const { COOKING_MAIN } = ECookMainType

/** The kitchen, or the hall where players invite each other to their dishes. */
export class CookMainPanel extends UIComponent {
  declare grp_container: Group
  declare tab: TabBar

  private pages: ViewState | null = null

  static show(page?: ECookMainType, ...args: unknown[]): CookMainPanel | undefined {
    if (page) return void tellMissing()
    UI.remove('CookMainPanel')
    return UIOpen.openBox(new CookMainPanel(page), ...args)
  }

  constructor(private readonly page = COOKING_MAIN) {
    super()
    this.name = 'CookMainPanel'
    this.skinName = 'CookMainSkin'
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    this.pages = new ViewState({
      container: this.grp_container,
      tab: this.tab,
      height: this.height,
      defaultSelectName: this.page,
      customSwitchView: true,
      onSelect: (page) => this.onTabSelect(page as ECookMainType),
      array: [{ name: COOKING_MAIN, type: CookingMainView }],
    })
    this.disposeArr.push(this.pages)
  }

  override onExit(): void {
    for (const group of ['cook', 'banquet']) releaseFeatureRes(group)
  }

  /** Something covers all of it, or no longer does. */
  onVisible(visible: boolean): void {
    const kitchen = this.page === COOKING_MAIN ? this.pages?.getView(COOKING_MAIN) : undefined
    if (visible) kitchen?.onActive()
    else kitchen?.onDeactive()
  }

  private onTabSelect(page: ECookMainType): void {
    this.setState(page === COOKING_MAIN ? 'cook' : 'person')
    if (page === COOKING_MAIN) noteSeenCooking()
  }
}
