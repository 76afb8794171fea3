/*
 * Shows how far the player's courage has risen in this fight and opens the purchase of the next
 * step. The level is not stored here but read from the fight's state through scene() at each use,
 * so refresh has to run whenever that state, the player's money or the number of inspire items
 * changes. A tap first asks lacksBoss, then whether the top level is reached, before the purchase
 * panel opens.
 */
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { Movie } from '../../../framework/movie/movie'
import type { MoviePlayer } from '../../../framework/movie/moviePlayer'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Label } from '../../../framework/ui/widgets/labels'
import { cheerRows, getCheerAtkPer } from '../../core/fight/cheer'
import { PropModel } from '../../core/items/propModel'
import { screens } from '../../core/session/screens'
import { disposeNull } from '../../core/view/delays'
import { setShownInLayout } from '../../core/view/layout'
import { setHtmlText } from '../../core/view/richText'
import { FightHeadType, FightType } from '../../shared/fight'
import { PropId } from '../../shared/propIds'
import { CommonBuyCountPanel } from '../../ui/shop/commonBuyCountPanel'
import type { Fighter, FightState } from '../fighter'

/** Tells the player when there is nobody to be brave against. In a duel there always is. */
export function lacksBoss(type: FightType, ms: readonly Fighter[] = []): boolean {
  if (type === FightType.lunjian) return false
  const bosses = ms.filter(({ type }) => type === FightHeadType.Boss)
  // One living boss is enough; a boss without hp counts as dead.
  if (bosses.some(({ hp = 0 }) => hp > 0)) return false
  const [first] = bosses
  // The tip needs the name of a fallen boss. If the fight has none at all, the result is true
  // without a tip.
  if (first)
    screens.tooltip(
      tr('main@inspire_bossDead', { name: tr(getConfig('monster_json', `${first.cId}.name`, '')) }),
    )
  return true
}

/** How brave the player is, and the way to more. */
export class InspireButton extends UIComponent {
  declare g_ani: Group
  declare lbl_now: Label
  declare lbl_next: Label
  declare img_next: Image
  private flames: MoviePlayer | null = null

  constructor(
    private readonly scene: () => FightState,
    private readonly kind: number,
    private readonly type: FightType,
  ) {
    super()
    this.skinName = 'ItemDailyBossInspireSkin'
  }

  private get level(): number {
    return this.scene().inspire ?? 0
  }

  override onReady(): void {
    this.tap(this, this.onInspireTap, this)
    for (const event of ['user_sc_change', 'user_gc_change', 'fight_inspore_refresh'] as const)
      this.on(event, this.refresh, this)
    this.disposeArr.push(PropModel.watchNum(PropId.inspireItem, () => this.refresh()))
    this.refresh()
  }

  private refresh(): void {
    const { level, kind, lbl_now, lbl_next, img_next } = this
    // Each level has one row: with 5 rows, level 5 is the most, level 2 offers the figure of level
    // 3, and level 0 takes the text for no courage yet.
    const isMost = level >= cheerRows(kind).length
    const text = isMost ? 'main@inspire_max' : level ? 'main@inspire_add' : 'main@inspire_no'
    setHtmlText(lbl_next, tr(text, { num: getCheerAtkPer(kind, level + 1) }))
    setHtmlText(lbl_now, tr('main@inspire_now', { num: getCheerAtkPer(kind, level) }))
    for (const part of [lbl_now, img_next]) setShownInLayout(part, level > 0)
    // refresh runs often, so flames that burn already are kept rather than started anew. Back at
    // level 0 they are disposed of, and a later rise creates new ones.
    if (level > 0) this.flames ??= this.addFlames()
    else this.flames = disposeNull(this.flames)
  }

  private addFlames(): MoviePlayer {
    const flames = Movie.create('dailyboss_inspire_ske_json', true)
    // Four fifths of 24, that is 19.2 frames a second.
    flames.frameRate = 24 * 0.8
    this.g_ani.addChild(flames)
    flames.play('1', 0)
    return flames
  }

  private onInspireTap(): void {
    const { level, kind, type } = this
    if (lacksBoss(type, this.scene().ms)) return
    // At the top level there is no next row to buy, so a tip takes the place of the panel.
    if (level >= cheerRows(kind).length) screens.tooltip(tr('main@inspire_out'))
    else CommonBuyCountPanel.show({ type: 'inspire', val: [level, kind, type] })
  }

  override onExit(): void {
    this.flames = disposeNull(this.flames)
  }
}
