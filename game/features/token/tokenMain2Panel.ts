/*
 * Shows the visible tokens in a strip, the chosen one large, its effects and the button to wear
 * it. The choice changes through choose, which stores the id, starts the slide and calls refresh
 * to rebuild the tabs and texts. A changed token list or player level runs refresh as well, so a
 * newly worn token shows once the cached list changes, not on the tap itself. Scrolling and the
 * badge rules both end in updateArrows.
 */
import { PropertyEvent } from '../../../engine/events/event'
import { removeTweens, tween } from '../../../engine/time/tween'
import type { ProgressBar } from '../../../engine/ui/controls'
import type { Group } from '../../../engine/ui/group'
import type { Scroller } from '../../../engine/ui/scroller'
import { cache } from '../../../framework/data/cache'
import { tr } from '../../../framework/data/locale'
import { RedPointManager } from '../../../framework/data/redPoint/redPointManager'
import { getConfig } from '../../../framework/data/tables'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List, TabBar } from '../../../framework/ui/widgets/lists'
import { socketRequest } from '../../core/net/requests'
import { getUserField } from '../../core/player/userField'
import { setSessionValue } from '../../core/session/sessionValues'
import { callLaterTwice } from '../../core/view/delays'
import { parseLabelHtml } from '../../core/view/richText'
import { TokenItemModel } from '../../models/token/tokenItemModel'
import type { BadgeButton } from '../../ui/details/badgeButton'
import { releaseFeatureRes } from '../../ui/memory/resourceRelease'
import { FullViewBehavior } from '../../ui/views/fullViewBehavior'
import { type TabName, ViewState } from '../../ui/views/tabHost'
import { UIOpen } from '../../ui/views/uiOpen'
import { setListData } from '../../ui/widgets/listData'
import { leafByArrows } from '../../ui/widgets/scrollerHelpers'
import { SELECTED, TokenBigItem, TokenTabItem, tokenOf } from './tokenItems'
import { tokenLines, totalLines } from './tokenTexts'

/** From one token of the strip to the next. */
const pitch = 152
/**
 * The big list scrolls by this much between its two pages, so it has to match the width of one
 * page.
 */
const bigWidth = 750
const slideMs = 100

/** In the order of the strip. */
const visibleIds = (): number[] =>
  Object.values(getConfig('token_json') ?? {})
    .filter(({ hide }) => !hide)
    .sort((a, b) => a.quality - b.quality)
    .map(({ id }) => id)

/** All tokens in a strip, and what the chosen one does for ultimates. */
export class TokenMain2Panel extends UIComponent {
  declare scr_tokenList: Scroller
  declare tab: TabBar
  declare btn_left: BadgeButton
  declare btn_right: BadgeButton
  declare src_bigToken: Scroller
  declare list_bigToken: List
  declare pro_naijiu: ProgressBar & { txt_value: Label }
  declare btn_on: Button
  declare grp_require: Group
  declare lbl_require: Label
  declare lbl_tInfo0: Label
  declare lbl_tInfo1: Label
  declare lbl_tInfo2: Label
  declare lbl_info0: Label
  declare lbl_info1: Label
  declare lbl_info2: Label
  /**
   * Read once for each panel. Tokens of equal quality keep the order of the table, as the sort is
   * stable, and a missing table gives an empty strip.
   */
  private readonly ids = visibleIds()
  /**
   * 0 means that nothing is chosen yet, which makes refresh pick a token by itself.
   */
  private selected = 0
  private host: ViewState | null = null
  private isPlaced = false
  /** Places in the strip that carry a badge. */
  private badged: number[] = []

  static show(): TokenMain2Panel {
    return UIOpen.openBox(new TokenMain2Panel())
  }

  constructor() {
    super()
    this.skinName = 'TokenMainSkin'
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    this.tab.itemRenderer = TokenTabItem
    this.list_bigToken.itemRenderer = TokenBigItem
    // The id is read at the moment of the tap, so the request is for the token then chosen.
    this.tap(this.btn_on, () => socketRequest('t.c', { tId: this.selected }))
    this.disposeArr.push(leafByArrows(this.scr_tokenList, this.btn_left, this.btn_right))
    const { viewport } = this.scr_tokenList
    viewport?.addEventListener(PropertyEvent.PROPERTY_CHANGE, this.updateArrows, this)
    this.disposeArr.push({
      dispose: () => viewport?.removeEventListener(PropertyEvent.PROPERTY_CHANGE, this.updateArrows, this),
    })
    this.disposeArr.push(cache.onChange('Token.getList', this.refresh, this))
    this.on('user_lv_change', this.refresh, this)
    this.refresh()
    for (const id of this.ids) this.followBadge(`令牌|${id}`)
  }

  override onExit(): void {
    removeTweens(this.src_bigToken.viewport!)
    this.host?.dispose()
    this.host = null
    // Back to 0, so that a later refresh would start from the worn token and not from the one last
    // looked at.
    this.selected = 0
    setSessionValue(SELECTED, null)
    releaseFeatureRes('token')
  }

  private refresh(): void {
    const { ids } = this
    // The first pass only picks a token: choose sets selected and calls refresh again, and that
    // second pass builds the tabs. A worn token that the strip hides gives way to the first one.
    // With an empty strip choose gets undefined and returns, so nothing is drawn.
    if (!this.selected) {
      const worn = TokenItemModel.getUseToken()?.cId
      this.choose(worn && ids.includes(worn) ? worn : ids[0])
      return
    }
    // Each refresh makes a new state, so the old one is disposed first and the panel holds one at
    // a time.
    this.host?.dispose()
    this.host = new ViewState({
      tab: this.tab,
      array: ids.map((name) => ({ name })),
      defaultSelectName: this.selected,
      onSelect: this.choose,
      context: this,
    })
    if (!this.isPlaced) this.placeStrip(ids.indexOf(this.selected))
    this.showToken()
  }

  /** Brings the chosen token to the middle, once the strip has its tokens. */
  private placeStrip(index: number): void {
    const { viewport, width } = this.scr_tokenList
    // Until the strip has been laid out there is no width to scroll in, so the call puts itself
    // off and tries again.
    if (!viewport?.contentWidth) {
      this.disposeArr.push(callLaterTwice(() => this.placeStrip(index)))
      return
    }
    this.isPlaced = true
    const target = 126.35 * index + 72.675 - width / 2
    // Keeps the target within the strip. With a width of 600, index 0 gives 72.675 - 300 =
    // -227.325 and ends at 0. The outer Math.max also covers a strip narrower than its scroller,
    // where the upper limit is negative.
    viewport.scrollH = Math.max(0, Math.min(target, viewport.contentWidth - width))
    this.updateArrows()
  }

  private choose(name: TabName): void {
    const id = Number(name)
    const before = this.selected
    // An undefined name becomes NaN and stops here. So does the id already chosen, which keeps
    // choose and refresh from calling each other in a circle when the tabs report their default.
    if (!id || id === before) return
    const token = tokenOf(id)
    if (token.isHas && token.isNew()) token.setIsNew(false)
    // Has to come before refresh: with selected still at 0, refresh would call choose again
    // without end.
    this.selected = id
    // The strip's entries read this while they are drawn, so it must be set before refresh gives
    // them new data.
    setSessionValue(SELECTED, id)
    this.slide(before, id)
    this.refresh()
  }

  private slide(before: number, id: number): void {
    // The lower id lies on the left. Going from 81001 to 81000, the list is [81000, 81001] and
    // slides from 750 to 0; the other way round it slides from 0 to 750. The first choice has a
    // single page and no slide.
    setListData(this.list_bigToken, before ? [before, id].sort((a, b) => a - b) : [id])
    const viewport = this.src_bigToken.viewport!
    // A slide that is still running would go on moving the viewport against the new start
    // position.
    removeTweens(viewport)
    const toLeft = id < before
    viewport.scrollH = before && toLeft ? bigWidth : 0
    if (before) tween(viewport).to({ scrollH: toLeft ? 0 : bigWidth }, slideMs)
  }

  private showToken(): void {
    const token = tokenOf(this.selected)
    this.pro_naijiu.maximum = 100
    this.pro_naijiu.value = token.du
    this.pro_naijiu.txt_value.text = `${tr('main@naijiu')}:${token.du}`
    const labels = [
      this.lbl_tInfo0,
      this.lbl_tInfo1,
      this.lbl_tInfo2,
      this.lbl_info0,
      this.lbl_info1,
      this.lbl_info2,
    ]
    // Lines and labels are matched by position: three for the totals, then three for the token. A
    // further line needs a further label at the same place.
    for (const [i, line] of [...totalLines(), ...tokenLines(token)].entries()) {
      labels[i].text = line
      parseLabelHtml(labels[i])
    }
    // Only an owned token can be too early, so a missing one shows no level notice but still has
    // its button disabled.
    const tooEarly = token.isHas && token.needLv > getUserField('lv')
    this.grp_require.visible = tooEarly
    this.lbl_require.text = tr('token@ware_req', { 0: token.needLv })
    this.btn_on.enabled = token.isHas && !tooEarly && !token.isUse
    this.btn_on.whyNot = token.isUse ? '' : tooEarly ? 'main@equipLvLack' : 'main@btnUnActivite'
    this.btn_on.label = tr(token.isUse ? 'token@hasWare' : 'token@ware')
  }

  private followBadge(name: string): void {
    const rule = RedPointManager.getRule(name)
    rule?.addCallback(this.updateBadges, this)
    // Removal needs the same function and context that were added, and a name without a rule is
    // passed over.
    this.disposeArr.push({ dispose: () => rule?.removeCallback(this.updateBadges, this) })
  }

  private updateBadges(): void {
    const isLit = (id: number) => RedPointManager.getRule(`令牌|${id}`)?.visible
    // Built anew for the whole strip, whichever rule has changed. If the tokens at index 0 and 2
    // are lit, the places are [0, 304].
    this.badged = this.ids.flatMap((id, i) => (isLit(id) ? [pitch * i] : []))
    this.updateArrows()
  }

  private updateArrows(): void {
    const { viewport, width } = this.scr_tokenList
    const { scrollH = 0, contentWidth = 0 } = viewport ?? {}
    this.btn_left.visible = scrollH > 0
    this.btn_right.visible = scrollH < contentWidth - width
    // On the left a token counts once it is scrolled out by its full pitch: the one at 152 needs a
    // scrollH above 304.
    this.btn_left.tip.visible = this.badged.some((x) => scrollH > x + pitch)
    // On the right it counts while less than 19 of it is in view. With scrollH 0 and width 600, a
    // token at 608 counts, since 627 > 600, and one at 456 does not.
    this.btn_right.tip.visible = this.badged.some((x) => x + 19 > scrollH + width)
  }
}
