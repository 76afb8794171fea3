/*
 * Holds the two pages of cooking, the kitchen and the banquet hall, and switches between them by
 * tabs. The page to begin with goes from show through the constructor into ViewState, which
 * reports each selection back to onTabSelect. Before the hall opens, the lists of friends and
 * guild mates are asked for. When the panel is covered or uncovered, it tells the kitchen, so that
 * its fire is not heard from behind another screen.
 */
import type { Group } from '../../../engine/ui/group'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { TabBar } from '../../../framework/ui/widgets/lists'
import { cachedRequest } from '../../core/net/requests'
import { ECookMainType } from '../../core/openers/viewTypes'
import { getUserField } from '../../core/player/userField'
import { noteSeenCooking } from '../../models/food'
import { withLoading } from '../../ui/loading/withLoading'
import { releaseFeatureRes } from '../../ui/memory/resourceRelease'
import { FullViewBehavior } from '../../ui/views/fullViewBehavior'
import { ViewState } from '../../ui/views/tabHost'
import { UIOpen } from '../../ui/views/uiOpen'
import { BanquetToEatView } from './hall/banquetToEatView'
import { BanquetManagePanel } from './hosting/banquetManagePanel'
import { InviteBanquetPanel } from './hosting/inviteBanquetPanel'
import { CookingMainView } from './kitchen/cookingMainView'

const { COOKING_MAIN, COOKING_BANQUET } = ECookMainType

const movies = ['cook_1', 'cook_2', 'cook_3', 'cook_4', 'cook_5']

/** The kitchen, or the hall where players invite each other to their dishes. */
export class CookMainPanel extends UIComponent {
  declare grp_container: Group
  declare tab: TabBar
  declare btn_manage: Button
  declare btn_invite: Button

  private pages: ViewState | null = null

  static show(page?: ECookMainType): CookMainPanel {
    // A panel that is already open goes first, so the new one starts on the page asked for.
    UI.remove('CookMainPanel')
    return UIOpen.openBox(new CookMainPanel(page))
  }

  /**
   * When show is called without a page, undefined arrives here and the kitchen is taken.
   */
  constructor(private readonly page = COOKING_MAIN) {
    super()
    this.name = 'CookMainPanel'
    this.skinName = 'CookMainSkin'
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    this.tap(this.btn_invite, () => InviteBanquetPanel.show())
    this.tap(this.btn_manage, () => BanquetManagePanel.show())
    this.pages = new ViewState({
      container: this.grp_container,
      tab: this.tab,
      height: this.height,
      defaultSelectName: this.page,
      customSwitchView: true,
      onSelect: (page) => this.onTabSelect(page as ECookMainType),
      array: [
        { name: COOKING_MAIN, type: CookingMainView },
        { name: COOKING_BANQUET, type: BanquetToEatView, async: () => withLoading(knowPeople()) },
      ],
    })
    this.disposeArr.push(this.pages)
  }

  override onExit(): void {
    // The movies are named one by one here, besides the resources of the feature itself.
    releaseFeatureRes('cook', [], movies)
    releaseFeatureRes('banquet')
  }

  /** Something covers all of it, or no longer does. */
  onVisible(visible: boolean): void {
    // Before onReady there are no pages, and then nobody is told.
    const kitchen = this.pages?.getView(COOKING_MAIN)
    if (visible) kitchen?.onActive()
    else kitchen?.onDeactive()
  }

  private onTabSelect(page: ECookMainType): void {
    // The state of the skin follows the page; coming to the kitchen also counts as having seen
    // what is cooking.
    this.setState(page === COOKING_MAIN ? 'cook' : 'person')
    if (page === COOKING_MAIN) noteSeenCooking()
  }
}

/** Tables of friends and mates come first in the hall; it opens whether they are known or not. */
async function knowPeople(): Promise<void> {
  // The first request is not awaited before the second goes out, so the two run side by side.
  const friends = cachedRequest('f.a', 'Friend.getList')
  // Without a guild this is plain false, which allSettled accepts like a finished request. A
  // request that fails does not reject either, so the hall is not kept shut by it.
  const mates = getUserField('guildId') > 0 && cachedRequest('lg.f', 'GuildMember.getList')
  await Promise.allSettled([friends, mates])
}
