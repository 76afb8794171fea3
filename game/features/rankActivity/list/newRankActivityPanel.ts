/*
 * Lists the open competitions of one kind as cards. The static show() loads the cards' backgrounds
 * first and then opens the panel with that kind. While open, the panel refills its list on
 * 'rank_activity_list' and 'Activity_Over', and notes each background used so that they can be
 * released on exit.
 */
import { resources } from '../../../../engine/resource/resourceManager'
import type { Image } from '../../../../engine/ui/image'
import { singleton } from '../../../../framework/runtime/singleton'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { List } from '../../../../framework/ui/widgets/lists'
import { setSessionValue } from '../../../core/session/sessionValues'
import { RushTopManager } from '../../../models/rushTop/rushTopManager'
import { withLoading } from '../../../ui/loading/withLoading'
import { isReleaseEnabled, releaseFeatureRes } from '../../../ui/memory/resourceRelease'
import { FullViewBehavior } from '../../../ui/views/fullViewBehavior'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'
import { backgroundOf, RankActivityListItem } from './rankActivityListItem'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    /** A competition is over: lists leave it out. */
    rank_activity_list: true
  }
}

type Kind = 'normal' | 'cross'

/**
 * Asks the manager on each call, so a refresh works with its current list and not with the one
 * from opening.
 */
const listOf = (kind: Kind) => singleton(RushTopManager).getList(kind)

/** The competitions that are open: those of the own server, or those between servers. */
export class NewRankActivityPanel extends UIComponent {
  declare list_top: List
  declare img_wulin: Image
  private kind: Kind = 'normal'
  /** What cards have shown goes with the list. */
  private readonly backgrounds = new Set<string>()

  static async show(kind: Kind = 'normal'): Promise<NewRankActivityPanel> {
    // The set makes a background that several cards share load only once.
    const backgrounds = new Set(listOf(kind).map(backgroundOf))
    // Without one of them a card is poorer, but can still be read.
    await withLoading(Promise.allSettled([...backgrounds].map((name) => resources.load(name))))
    return UIOpen.openBox(new NewRankActivityPanel(), kind)
  }

  constructor() {
    super()
    this.skinName = 'NewRushTopInfaceMainSkin'
    this.setName('NewRankActivityPanel')
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(kind: Kind = 'normal'): void {
    this.kind = kind
    this.img_wulin.source = `title_rushtop_${kind === 'cross' ? 6 : 5}_png`
    this.list_top.itemRenderer = RankActivityListItem
    // Marks the panel as open for the rest of the session's code; onExit must set it back to 0.
    setSessionValue('in_rankAct', 1)
    this.on('rank_activity_list', this.refreshList, this)
    this.on('Activity_Over', this.refreshList, this)
    this.refreshList()
  }

  override onExit(): void {
    super.onExit()
    // The panel's own set is used, not the current list, which may no longer hold a competition
    // whose background was shown.
    if (isReleaseEnabled()) releaseFeatureRes('rankAct', [...this.backgrounds], ['rank_banner_1'])
    setSessionValue('in_rankAct', 0)
  }

  private refreshList(): void {
    const models = listOf(this.kind)
    // Names are only added here, so the background of a competition that has since left the list
    // is still released on exit.
    for (const model of models) this.backgrounds.add(backgroundOf(model))
    setListData(this.list_top, models)
  }
}
