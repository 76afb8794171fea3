/*
 * Shows one of two lists under a tab bar and builds it anew with every choice. `choose` empties
 * the container, waits for the page that `pages` makes, and puts it in if it is still wanted by
 * then.
 */
import { ArrayCollection } from '../../../engine/data/arrayCollection'
import type { Group } from '../../../engine/ui/group'
import { tr } from '../../../framework/data/locale'
import type { Component } from '../../../framework/ui/component'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { BitmapLabel } from '../../../framework/ui/widgets/labels'
import type { TabBar } from '../../../framework/ui/widgets/lists'
import { isReply, socketRequest } from '../../core/net/requests'
import { fetchEnemies } from '../../core/player/relations'
import { KillerTabItem } from '../../ui/feuds/killerTab'
import { releaseFeatureRes } from '../../ui/memory/resourceRelease'
import { FullViewBehavior } from '../../ui/views/fullViewBehavior'
import { UIOpen } from '../../ui/views/uiOpen'
import { EnemyListView } from './enemyListView'
import { KillerListView } from './killerListView'

/**
 * The order counts: the chosen index is looked up here, and the name found selects the page and
 * completes the title's key, as in `police@tabenemy`.
 */
const tabs = ['killer', 'enemy'] as const
export type PoliceTab = (typeof tabs)[number]

/** The constable's lists: whom everybody may arrest, and whom the player may pay back. */
export class KillerContainerPanel extends UIComponent {
  declare tab: TabBar
  declare lbl_title: BitmapLabel
  declare container: Group
  /** Rises with every choice: a list that comes after the next one is not wanted any more. */
  private round = 0

  static show(tab: PoliceTab = 'killer'): KillerContainerPanel {
    return UIOpen.openBox(new KillerContainerPanel(), tab)
  }

  constructor() {
    super()
    this.skinName = 'KillerContainerMainSkin'
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(wanted: PoliceTab): void {
    this.tab.itemRenderer = KillerTabItem
    this.tab.dataProvider = new ArrayCollection(tabs.map((name) => ({ name })))
    // An unknown name gives -1, which becomes 0, the killers; `enemy` gives 1.
    this.tab.selectedIndex = Math.max(0, tabs.indexOf(wanted))
    this.change(this.tab, this.choose, this)
    // The index was set before the listener was added, so the first page is asked for by hand.
    void this.choose()
  }

  override onExit(): void {
    releaseFeatureRes('police')
  }

  private async choose(): Promise<void> {
    const round = ++this.round
    const name = tabs[this.tab.selectedIndex]!
    this.lbl_title.text = tr(`police@tab${name}`)
    // Emptied before the wait, so that the old list does not stand under the new title.
    this.container.removeChildren()
    const page = await pages[name]()
    // If the killers are asked for in round 1 and the enemies in round 2, a late answer to the
    // first finds 1 against 2 and is dropped. A failed request or a panel that was left ends here
    // too.
    if (!page || round !== this.round || !this.isEnter) return
    Object.assign(page, { left: 0, right: 0, top: 0, bottom: 0 })
    this.container.addChild(page)
  }
}

const pages: Record<PoliceTab, () => Promise<Component | null>> = {
  async killer() {
    const reply = await socketRequest('by.c')
    return isReply(reply) ? new KillerListView(reply) : null
  },
  async enemy() {
    // The view reads the cache, so the list has to be there before it is made.
    await fetchEnemies()
    return new EnemyListView()
  },
}
