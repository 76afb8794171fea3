import type { DisplayContainer } from '../../../engine/display/displayContainer'
import { removeTweens, type Tween, tween } from '../../../engine/time/tween'
import type { Group } from '../../../engine/ui/group'
import { tr } from '../../../framework/data/locale'
import type { MoviePlayer } from '../../../framework/movie/moviePlayer'
import { display } from '../../../framework/runtime/display'
import { getItemRow } from '../../core/items/itemTables'
import { ArmBookModel } from '../../models/arm/armBookModel'
import type { MovieView } from '../widgets/movieView'
import { conversionOf } from './flyLine'
import { FlyPropItem } from './flyPropItem'
import { markOf } from './marks'
import { PropItem } from './propItem'
import type { PropItemData } from './propItemData'

const size = (scale: number) => ({ scaleX: scale, scaleY: scale })

/**
 * A reward that pops up when its turn comes, and then turns into what it was changed into. How far it has come stands in
 * its record: a list may show that in another cell by then.
 */
export class CRPPropItem extends PropItem {
  declare grp_main?: Group
  /** The effect that the panel around it plays on the cell. */
  mv?: MoviePlayer | null
  /** Where `grp_main` belongs. */
  private home: { horizontalCenter: number; y: number; index: number } | null = null

  private get gleam(): MovieView | undefined {
    return markOf(this, 'mv_quality')
  }

  private get record(): PropItemData {
    return this.data ?? {}
  }

  canTrans(): boolean {
    return !!this.record.toId
  }

  canAuto(): unknown {
    return this.record.auto
  }

  override onDataUpdate(record: PropItemData | null): void {
    if (!record) return
    super.onDataUpdate(shownPart(record))
    const { grp_main: group } = this
    if (!group) return
    const { horizontalCenter, y } = group
    this.home ??= { horizontalCenter, y, index: this.getChildIndex(group) }
    if (record.showEffect) removeTweens(group)
    Object.assign(group, size(record.showEffect ? 1 : 0))
  }

  /** Shows what the reward was changed into, and tells it once. */
  trans(): void {
    const { record } = this
    const { toId, toNum = 0, tranNum = 0 } = record
    if (!record.hasTrans && (toId || (toNum > 0 && tranNum > 0))) {
      record.hasTrans = true
      FlyPropItem.show(conversionOf(record) ?? record)
    }
    this.onDataUpdate(record)
  }

  /** Treasures that were put into the collection at once say so. */
  auto(): void {
    const { auto, propId = 0 } = this.record
    const treasure = auto ? ArmBookModel.get(propId) : null
    if (!treasure) return
    const { qualityColor: color, name } = treasure
    FlyPropItem.show({ custom: true, name: tr('main@bookAuto', { color, name }) })
  }

  showEffect(): void {
    const { grp_main: group, record } = this
    if (!group || record.showEffect !== undefined) return
    record.showEffect = false
    removeTweens(group)
    if (getItemRow(record.propId ?? 0)?.hEffect) this.showHighEffect()
    else tween(group).to(size(1.25), 200).to(size(1), 100)
  }

  /** Shown off in the middle of the screen, and thrown into its cell from there. */
  showHighEffect(): Tween | undefined {
    const { grp_main: group, home } = this
    if (!group || !home) return undefined
    const landing = this.toGlobal(this.width / 2 + (home.horizontalCenter || 0), home.y)
    group.horizontalCenter = NaN
    group.x = display.stageW / 2
    group.y = display.stageH / 2
    ;(display.stage as DisplayContainer).addChild(group)
    return tween(group)
      .to(size(1.5), 160)
      .wait(200)
      .to({ x: landing.x, y: landing.y, ...size(0) }, 120)
      .call(() => this.mv?.play('1', 1))
      .to(size(1.25), 200)
      .to(size(1), 100)
      .call(this.putBack, this)
  }

  /** Wherever it is on its way, the reward itself stands in its cell now. */
  land(): void {
    const { grp_main: group } = this
    if (group) {
      removeTweens(group)
      Object.assign(group, size(1))
    }
    this.record.showEffect = true
    this.putBack()
  }

  stopEffect(): void {
    this.land()
    this.trans()
  }

  override showMv(): void {
    super.showMv()
    // On its way through the screen it leaves the stage for a moment.
    const { gleam } = this
    if (gleam) gleam.autoRemove = 0
  }

  override onExit(): void {
    this.gleam?.dispose()
    if (this.grp_main) removeTweens(this.grp_main)
    this.putBack()
    super.onExit()
  }

  private putBack(): void {
    const { grp_main: group, home } = this
    if (!group || !home) return
    if (group.parent !== this) this.addChildAt(group, home.index)
    group.horizontalCenter = home.horizontalCenter
    group.y = home.y
  }
}

/** Before the change the reward itself, afterwards what has become of it. */
function shownPart(record: PropItemData): PropItemData {
  const { propId, num, double, isNew, toId, toNum, hasTrans } = record
  if (hasTrans && toId) return { propId: toId, num: toNum, double }
  // Equipment shows more than its number.
  if (Object.hasOwn(record, 'coe')) return record
  return hasTrans ? { propId, num, double } : { propId, num, double, isNew }
}
