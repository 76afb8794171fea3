/*
 * Opens a small box beside a given object or point, with one text line per star row of an entry.
 * The box starts hidden. onReady resolves the entry and fills the labels, place then puts it on
 * the stage and makes it visible, and only from then on does a touch outside remove it. lineOf
 * builds each line from the resolved entry and the star's table row.
 */
import type { DisplayContainer } from '../../../../engine/display/displayContainer'
import type { DisplayObject } from '../../../../engine/display/displayObject'
import { TouchEvent } from '../../../../engine/display/touch'
import type { Group } from '../../../../engine/ui/group'
import { tr } from '../../../../framework/data/locale'
import { display } from '../../../../framework/runtime/display'
import { Component } from '../../../../framework/ui/component'
import { Label } from '../../../../framework/ui/widgets/labels'
import { addDisposableListener } from '../../../core/util/disposables'
import { GREEN } from '../../../core/view/colours'
import { callLaterTwice } from '../../../core/view/delays'
import { colorHtml } from '../../../core/view/format'
import { isDescendantOf } from '../../../core/view/layout'
import { ArmBookModel } from '../../../models/arm/armBookModel'
import { growthValue } from '../../../shared/growth/book'
import type { BootyStarRow } from '../../../shared/growth/rows/booty'
import type { PropItemSource } from '../../../ui/items/propItemData'
import { asFont, growthText } from '../book/texts'
import { markup } from './armBookDetailItem'
import { type EntryArg, resolveEntry, type ShownEntry } from './resolveEntry'

interface TipOptions {
  id: EntryArg
  source?: PropItemSource
  /**
   * An object is measured from its own origin. A bare point is read in the coordinates of the
   * box's parent, which is the stage unless parent was given.
   */
  position: DisplayObject | { x: number; y: number }
  parent?: DisplayContainer
}

const colours = { reached: GREEN, missing: 0x5f585f }

/** What a treasure's growth is worth at each of its stars. */
export class ArmBookTipBox extends Component {
  declare g_desc: Group

  static show({ parent = display.stage, ...options }: TipOptions): ArmBookTipBox {
    return parent.addChild(new ArmBookTipBox(options))
  }

  constructor(private readonly options: Omit<TipOptions, 'parent'>) {
    super()
    this.visible = false
    this.skinName = 'ItemListBookDetailTipSkin'
  }

  override onReady(): void {
    const { id, source } = this.options
    const shown = resolveEntry(id, source)
    const [first] = this.g_desc.children as Label[]
    const labels = [...(this.g_desc.children as Label[])]
    this.g_desc.removeChildren()
    for (const [at, star] of (shown?.entry.conf?.lv ?? []).entries()) {
      // The skin's own labels are reused in order. Stars beyond them get a new label with the
      // first one's size, so the skin needs at least one label.
      const label = labels[at] ?? Object.assign(new Label(), { size: first!.size })
      markup(label, lineOf(shown!, star))
      this.g_desc.addChild(label)
    }
    // place reads width and height, which depend on the labels just added, so it has to wait;
    // until then the box stays hidden.
    this.disposeArr.push(callLaterTwice(this.place, this))
  }

  private place(): void {
    const { position } = this.options
    const { stageW, stage } = display
    // A bare point is one of the stage.
    const { x, y } =
      'toGlobal' in position
        ? position.toGlobal(0, 0)
        : (this.parent ?? stage).toGlobal(position.x, position.y)
    // With a width of 400 on a stage of 640, x = 100 gives 20, while x = 600 would give 520 and is
    // held at 240. A box wider than the stage starts at 0.
    const left = Math.max(0, Math.min(x - this.width / 2 + 120, stageW - this.width))
    Object.assign(this, this.parent!.toLocal(left, Math.max(0, y - this.height + 10)))
    this.visible = true
    // The touch that has opened it must not close it.
    this.disposeArr.push(addDisposableListener(stage, TouchEvent.BEGIN, this.closeBeside, this))
  }

  private closeBeside({ target }: TouchEvent): void {
    const part = target as DisplayObject
    if (part !== this && !isDescendantOf(part, this)) display.removeFromParent(this)
  }
}

function lineOf({ entry, tier }: ShownEntry, star: BootyStarRow): string {
  const { skill, skillType, lv: stars } = entry.conf!
  const color = entry.lv >= star.lv ? colours.reached : colours.missing
  const start = tr('arm@tip19', { num: star.lv })
  const bold = (text: string) => `<b>${colorHtml(text, color)}</b>`
  if (!skillType) return bold(start + growthText(entry, { value: star.value, mark: asFont(color) }))
  const { step } = growthValue(star)
  // Mastery raises the step: a step of 10 with a factor of 0.2 reads 12. Without a skill the
  // table's step stays as it is.
  const value = step * (skill ? 1 + ArmBookModel.getArmFactor(tier, skill) : 1)
  // Where steps stay as large, the star makes room for more of them.
  const raisesCap = star.lv > 1 && stars.every((each) => growthValue(each).step === step)
  // Steps of 5, 5, 5 add this text to stars 2 and 3 but not to star 1; steps of 5, 6, 7 add it
  // nowhere.
  const upLimit = raisesCap ? tr('arm@andMaxUp') : ''
  return bold(start + growthText(entry, { value, upLimit, mark: asFont(color) }))
}
