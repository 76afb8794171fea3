/*
 * Shows a long list of goods with tabs, a search field, a reverse switch, a progress bar and an
 * animated figure that carries the chosen item. The tab, the search and the switch all lead to
 * fill(), which builds the shown rows anew from the full list and clears the choice. Choosing a
 * row goes through carryChosen(), which updates the figure's picture and the two buttons together.
 * Scrolling leads to showPlace(). Listeners end with disposeArr, while the movie and the tween on
 * the list are ended in onExit().
 */
import { ArrayCollection } from '../../engine/data/arrayCollection'
import { Event } from '../../engine/events/event'
import { type Label, LinkEvent } from '../../engine/text/label'
import { Ease, removeTweens, tween } from '../../engine/time/tween'
import type { ProgressBar } from '../../engine/ui/controls'
import type { Group } from '../../engine/ui/group'
import { Image } from '../../engine/ui/image'
import type { Scroller } from '../../engine/ui/scroller'
import { tr } from '../../framework/data/locale'
import { Movie } from '../../framework/movie/movie'
import type { MoviePlayer } from '../../framework/movie/moviePlayer'
import { UI } from '../../framework/ui/ui'
import { UIComponent } from '../../framework/ui/uiComponent'
import type { Button } from '../../framework/ui/widgets/button'
import type { List, TabBar } from '../../framework/ui/widgets/lists'
import type { TextInput } from '../../framework/ui/widgets/textInput'
import type { CheckBox } from '../../framework/ui/widgets/toggles'
import { addDisposableListener, addItemTapListener } from '../core/util/disposables'
import { callLaterTwice } from '../core/view/delays'
import { setHtmlText } from '../core/view/richText'
import { BGMoHuBehavior } from '../ui/views/bgMoHuBehavior'
import type { Good } from './goods'

/** Tabs by the least and the highest quality that they show. */
const tabs = [
  { label: 'demo@all', from: 0, to: 10 },
  { label: 'demo@common', from: 0, to: 3 },
  { label: 'demo@fine', from: 4, to: 5 },
  { label: 'demo@rare', from: 6, to: 10 },
]

export class DemoBox extends UIComponent {
  constructor() {
    super()
    this.skinName = 'DemoBoxSkin'
    this.addBehavior(new BGMoHuBehavior())
  }

  /**
   * The box has no code of its own for its contents: the skin reads the good's fields from `data`.
   */
  override onReady(good: Good): void {
    this.data = good
  }
}

/** Everything that the engine can do, on one screen: a register of ten thousand goods. */
export class DemoScene extends UIComponent {
  declare grp_hero: Group
  declare lbl_intro: Label
  declare tab: TabBar
  declare txt_search: TextInput
  declare chk_reverse: CheckBox
  declare scroller: Scroller
  declare list: List
  declare progress: ProgressBar
  declare btn_back: Button
  declare btn_drop: Button
  declare btn_show: Button
  private goods: Good[] = []
  private hero: MoviePlayer | null = null
  /** What the hero carries: a live picture in the place of his sword. */
  private readonly burden = new Image()

  constructor() {
    super()
    this.skinName = 'DemoSceneSkin'
    // The anchor is half of 44 both ways, so the picture sits with its middle on the slot's point
    // and turns about it.
    Object.assign(this.burden, { width: 44, height: 44, anchorOffsetX: 22, anchorOffsetY: 22 })
  }

  override onReady(goods: Good[]): void {
    // Must be set before fill(), which filters this array.
    this.goods = goods
    setHtmlText(this.lbl_intro, tr('demo@intro'))
    this.tab.dataProvider = new ArrayCollection(tabs)
    this.disposeArr.push(
      addDisposableListener(this.lbl_intro, LinkEvent.LINK, this.showChosen, this),
      addDisposableListener(this.tab, Event.CHANGE, this.fill, this),
      addDisposableListener(this.txt_search, Event.CHANGE, this.fill, this),
      addDisposableListener(this.chk_reverse, Event.CHANGE, this.fill, this),
      addDisposableListener(this.scroller, Event.CHANGE, this.showPlace, this),
      addItemTapListener(this.list, this.carryChosen, this),
    )
    this.tap('btn_back', this.goBack, this)
    this.tap('btn_drop', () => this.choose(-1))
    this.tap('btn_show', this.showChosen, this)
    this.showHero()
    this.fill()
    // Has to follow fill(), which ends with nothing chosen; the other way round the first row
    // would lose its choice at once.
    this.choose(0)
  }

  /**
   * The tween of goBack() and the movie are not in disposeArr, so they are ended by hand.
   * Otherwise the tween could go on writing to a list whose screen is closed.
   */
  override onExit(): void {
    removeTweens(this.list)
    this.hero?.dispose()
    this.hero = null
  }

  private showHero(): void {
    const hero = Movie.create('login_preload_ske_json')
    hero.scaleX = hero.scaleY = 1.7
    // The same Image stays in the slot for the whole visit, so carryChosen() only has to change
    // its source.
    hero.setSlots([{ name: 'sword', display: this.burden }])
    hero.play('1')
    this.grp_hero.addChild(hero)
    this.hero = hero
  }

  /**
   * Both ends of a tab's range count: tab 2 shows qualities 4 and 5. An unknown tab index falls
   * back to the first tab, and an empty search matches every name.
   */
  private fill(): void {
    const { from, to } = tabs[this.tab.selectedIndex] ?? tabs[0]
    const wanted = this.txt_search.text.trim()
    const shown = this.goods.filter(
      ({ name, quality }) => quality >= from && quality <= to && name.includes(wanted),
    )
    // reverse() works in place, which is fine here because filter() has made a new array; `goods`
    // keeps its order.
    if (this.chk_reverse.selected) shown.reverse()
    this.list.dataProvider = new ArrayCollection(shown)
    this.list.scrollV = 0
    // An index chosen earlier would now point at another good, so the choice is cleared along with
    // the rows.
    this.choose(-1)
    // How far it goes is known when the rows are laid out.
    this.disposeArr.push(callLaterTwice(this.showPlace, this))
  }

  /**
   * Turns the scroll position into a number of goods: with 10,000 rows, an end of 5,000 and
   * scrollV at 1,250, the bar shows 2,500. The position is held between 0 and the end, since a
   * list can be pulled past its edges. When all rows fit there is nothing to scroll, and the bar
   * is full.
   */
  private showPlace(): void {
    const { list, progress, btn_back } = this
    const length = list.dataProvider!.length
    const end = list.contentHeight - list.height
    progress.maximum = length
    progress.value = end > 0 ? Math.round((length * Math.min(end, Math.max(0, list.scrollV))) / end) : length
    btn_back.enabled = list.scrollV > 0
  }

  private goBack(): void {
    // The scroller's own movement and an earlier tween from a second tap would both write scrollV
    // against the new tween, so they are stopped first.
    this.scroller.stopAnimation()
    removeTweens(this.list)
    tween(this.list).to({ scrollV: 0 }, 400, Ease.quadOut)
  }

  /**
   * An index of -1 means nothing chosen. carryChosen() is called by hand because the scene listens
   * only for taps on rows, not for a choice made in code.
   */
  private choose(index: number): void {
    this.list.selectedIndex = index
    this.carryChosen()
  }

  private carryChosen(): void {
    const good: Good | undefined = this.list.selectedItem
    this.burden.source = good?.icon ?? null
    this.btn_drop.enabled = this.btn_show.enabled = !!good
  }

  /**
   * The check is needed although btn_show is disabled without a choice: the link in the intro text
   * leads here as well.
   */
  private showChosen(): void {
    const good: Good | undefined = this.list.selectedItem
    if (good) UI.openBox(DemoBox, good)
  }
}
