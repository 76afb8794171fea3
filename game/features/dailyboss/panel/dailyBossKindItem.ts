/*
 * Draws one row of the daily boss list, whose data is just the number of the kind. `onDataUpdate`
 * sets what depends on the kind alone, then `refresh` fills in what changes with the player's
 * level and the boss list. The same `refresh` runs again on the list event and on a new level. A
 * tap sends the kind out as an event, and the row itself opens nothing.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Image } from '../../../../engine/ui/image'
import type { UIElement } from '../../../../engine/ui/uiElement'
import { tr } from '../../../../framework/data/locale'
import { put } from '../../../../framework/runtime/events'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { activityPorts } from '../../../core/activity/activityPorts'
import { PropModel } from '../../../core/items/propModel'
import { checkCondition } from '../../../core/player/conditions'
import { getLowestDailyBoss } from '../../../core/scenes/bosses'
import { setShownInLayout } from '../../../core/view/layout'
import { DailyBossList } from '../../../models/bosses/dailyBossList'
import { setGrey } from '../../../ui/widgets/greyed'
import type { MovieView } from '../../../ui/widgets/movieView'
import { showHeads } from './bossHeads'

/** What each kind is known for. */
const drops: Record<number, number | undefined> = { 1: 109, 2: 172, 3: 175, 4: 81013 }
/**
 * The index is the kind, so kind 2 plays `dailyboss_2_ske_json`.
 */
const movies = ['', 'dailyboss_1', 'dailyboss_2', 'dailyboss_3', 'scanboss_4']

/** One kind of daily bosses: what it is known for, how often it can still be fought, and whom the player has reached. */
export class DailyBossKindItem extends Item {
  declare img_place_1: Image
  declare grp_anim: MovieView
  declare lbl_name: Label
  declare lbl_fall: Label
  declare lbl_type: Label
  declare grp_type: UIElement
  declare scroller: UIElement
  declare list_boss: List
  declare grp_limit: UIElement
  declare gp_buy: UIElement
  declare grp_unlock: UIElement
  declare lbl_tiaojian: Label

  override onReady(): void {
    this.on('refresh_dailyboss_list', this.refresh, this)
    // The unlock condition below is tied to a level, so a new level can open the row without a new
    // list.
    this.on('user_lv_change', this.refresh, this)
    this.on('get_comp_by_name', this.getComp, this)
    for (const part of ['img_place_1', 'img_bg', 'scroller']) this.tap(part, this.enter, this)
    this.tap('btn_buy', () => activityPorts.buyBossFights(this.data))
  }

  override onDataUpdate(kind: number | null): void {
    // A kind beyond the table, such as 5, stops here and the row stays as it was. The lines below
    // rely on this when they use `kind!`.
    if (!movies[kind ?? 0]) return
    this.lbl_name.text = tr(`main@dailyboss_info_${kind}`)
    this.img_place_1.source = `box_item_world_boss_${kind}_png`
    this.grp_anim.file = `${movies[kind!]}_ske_json`
    const drop = drops[kind!]
    // A kind without an entry in `drops` hides the whole group, not just its text.
    setShownInLayout(this.grp_type, !!drop)
    this.lbl_type.text = drop ? PropModel.getName(drop) : ''
    this.refresh()
  }

  private refresh(): void {
    const kind: number = this.data
    const times = DailyBossList.i.getTimeModel(kind)
    const lowest = getLowestDailyBoss(kind)
    // Before the times and the bosses of this kind are known the row keeps its last state; the
    // next `refresh_dailyboss_list` tries again.
    if (!times || !lowest) return
    this.lbl_fall.text = `${times.p.num}/${times.freeNum}`
    showHeads(this.list_boss, DailyBossList.i.getListByType(kind))
    // The lowest boss decides for the whole kind. Once his condition holds, the count and the buy
    // button show; until then the needed level stands in their place.
    const isOpen = checkCondition(lowest, false)
    for (const part of [this.grp_limit, this.gp_buy]) part.visible = isOpen
    this.grp_unlock.visible = !isOpen
    this.lbl_tiaojian.text = tr('main@needLv', { v: lowest.lv })
    setGrey(this, isOpen)
  }

  private enter(): void {
    // The click is reported under the same name that `getComp` answers to for the picture.
    put('btn_click', { name: `guide_btn_wb_${this.data}` })
    put('worldboss_enter_select', this.data)
  }

  /**
   * Gives the widget for a name that belongs to this row and otherwise returns the name unchanged.
   * Row 2 answers `guide_btn_wb_2` with its picture and `guide_btn_wb_time_2` with the buy group.
   * A hidden part counts as not found, so the buy group of a locked kind is not handed out.
   */
  private getComp(name: unknown): unknown {
    const parts: Record<string, DisplayObject> = {
      [`guide_btn_wb_time_${this.data}`]: this.gp_buy,
      [`guide_btn_wb_${this.data}`]: this.img_place_1,
    }
    const part = parts[String(name)]
    return part?.visible ? part : name
  }
}
