/*
 * Runs the friends window: a tab choice loads its list into the cache, then shows the page that
 * draws from there. Friends, enemies and blocked players share one page, while killers have their
 * own. The chosen name goes into FriendTabState, which the pages and rows read, so it must be set
 * before a page is shown. Pages are built on first use and kept, and a counter drops choices that
 * were overtaken while loading.
 */
import { ArrayCollection } from '../../../engine/data/arrayCollection'
import type { Group } from '../../../engine/ui/group'
import { tr } from '../../../framework/data/locale'
import { errorHandler } from '../../../framework/net/errorHandler'
import type { Component } from '../../../framework/ui/component'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { BitmapLabel } from '../../../framework/ui/widgets/labels'
import type { TabBar } from '../../../framework/ui/widgets/lists'
import { requestAndCache } from '../../core/net/requests'
import { KillerTabItem } from '../../ui/feuds/killerTab'
import { isReleaseEnabled, releaseFeatureRes } from '../../ui/memory/resourceRelease'
import { closeOnSwitchOff } from '../../ui/views/closeOnSwitchOff'
import { FullViewBehavior } from '../../ui/views/fullViewBehavior'
import { UIOpen } from '../../ui/views/uiOpen'
import { NewFriendMemberView } from './memberView'
import { NewFriendPoliceView } from './policeView'
import { type FriendTab, FriendTabState, lists } from './tabs'

type Page = Component & { onUpDateTab(): void }

/** Whoever comes from a fight wants to see his foes alone. */
const foes: FriendTab[] = ['killer', 'enemy']
const everybody: FriendTab[] = ['friend', 'enemy', 'killer', 'blacklist']

/** Friends and foes: four lists of other players, each with what can be done about them. */
export class NewFriendMainPanel extends UIComponent {
  declare tab: TabBar
  declare lbl_title: BitmapLabel
  declare container: Group

  private tabs = everybody
  private readonly loaded = new Set<FriendTab>()
  private readonly pages = new Map<new () => Page, Page>()
  private round = 0

  static show(tab?: FriendTab): NewFriendMainPanel {
    return UIOpen.openBox(new NewFriendMainPanel(), tab)
  }

  constructor() {
    super()
    this.skinName = 'NewFriendContainerMainSkin'
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(wanted?: FriendTab): void {
    if (wanted && foes.includes(wanted)) this.tabs = foes
    this.tab.itemRenderer = KillerTabItem
    this.tab.dataProvider = new ArrayCollection(this.tabs.map((name) => ({ name })))
    // For 'enemy' the tabs are the foes, which gives index 1; a name not found gives -1, raised to
    // 0.
    this.tab.selectedIndex = Math.max(0, this.tabs.indexOf(wanted ?? 'friend'))
    this.change(this.tab, this.choose, this)
    this.disposeArr.push(closeOnSwitchOff('friend', this))
    void this.choose()
  }

  override onExit(): void {
    // Makes a load still under way stale, so that it does not touch the closed panel.
    this.round++
    if (isReleaseEnabled()) releaseFeatureRes('newfriend')
    super.onExit()
  }

  /** The former list stays until the new one is there: its rows act as that list's do. */
  private async choose(): Promise<void> {
    const round = ++this.round
    const name = this.tabs[this.tab.selectedIndex]!
    try {
      await this.load(name)
    } catch (error) {
      errorHandler(error)
      // Only the latest choice may move the tab, or an old failure would undo a newer pick.
      if (round === this.round) this.goBack()
      return
    }
    if (round !== this.round) return
    FriendTabState.curSelTab = name
    this.lbl_title.text = tr(`newfriend@tab${name}`)
    this.show(name === 'killer' ? NewFriendPoliceView : NewFriendMemberView)
  }

  private async load(name: FriendTab): Promise<void> {
    if (this.loaded.has(name)) return
    const { route, key } = lists[name]
    await requestAndCache(route, key)
    // Entered after success, so a failed list is asked for again; killers are never entered and
    // load on every visit.
    if (name !== 'killer') this.loaded.add(name)
  }

  private goBack(): void {
    // curSelTab still names the list on the screen, as it changes only after a successful load. If
    // the very first load fails, there is no page to return to.
    if (this.pages.size) this.tab.selectedIndex = this.tabs.indexOf(FriendTabState.curSelTab)
  }

  private show(Kind: new () => Page): void {
    for (const [kind, page] of this.pages) page.visible = kind === Kind
    const known = this.pages.get(Kind)
    // A new page draws itself from its own onReady, so onUpDateTab is called here for known pages
    // alone.
    if (known) {
      known.onUpDateTab()
      return
    }
    const page = new Kind()
    Object.assign(page, { left: 0, right: 0, top: 0, bottom: 0 })
    this.pages.set(Kind, this.container.addChild(page))
  }
}
