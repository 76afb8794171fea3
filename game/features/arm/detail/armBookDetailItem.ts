/*
 * Renders one section of the treasure box: description, attributes with growth, or suit. The list
 * hands over a section that holds an id and a source, not the treasure, so each update resolves
 * the entry afresh and then switches the skin state and fills what belongs to it. The exported
 * showLine and markup write coloured and marked-up text to any label.
 */
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { display } from '../../../../framework/runtime/display'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { setShownInLayout } from '../../../core/view/layout'
import { parseLabelHtml } from '../../../core/view/richText'
import type { ArmBookModel } from '../../../models/arm/armBookModel'
import type { PropItemSource } from '../../../ui/items/propItemData'
import { setListData } from '../../../ui/widgets/listData'
import { asFont, colours, growthText, memberNames, rounded, suitLines } from '../book/texts'
import { ArmBookAttrItem } from './armBookAttrItem'
import { ArmBookTipBox } from './armBookTipBox'
import { growthAt } from './growth'
import { type EntryArg, resolveEntry, type ShownEntry } from './resolveEntry'

/**
 * The values tell the sections apart and do not set their order, which is that of the list the
 * panel builds.
 */
export enum ArmBookDetailSection {
  JianJie = 0,
  ShuXing = 1,
  TaoZhuang = 2,
}

export interface BookSection {
  type: ArmBookDetailSection
  id: EntryArg
  source?: PropItemSource
}

const mark = asFont(colours.reached)

/** A part of what is told of a treasure: what it is, what it gives, and its suit. */
export class ArmBookDetailItem extends Item {
  declare lbl_des: Label
  declare list_shuxing: List
  declare g_next: Group
  declare list_shuxing_next: List
  declare g_effect: Group
  declare img_tip: Image
  declare lbl_effect: Label
  declare g_buff: Group
  declare lbl_now: Label
  declare lbl_buff: Label
  declare lbl_limitup: Label
  declare lbl_suit_name: Label

  override onReady(): void {
    this.list_shuxing.itemRenderer = this.list_shuxing_next.itemRenderer = ArmBookAttrItem
    this.tap(this.img_tip, this.explain, this)
  }

  override onDataUpdate(section: BookSection | null): void {
    const shown = section && resolveEntry(section.id, section.source)
    // Covers both an empty row and an id that resolves to no treasure; the item then keeps what it
    // showed before.
    if (!shown) return
    const { type, id } = section
    if (type === ArmBookDetailSection.JianJie) {
      this.currentState = 'jian_jie'
      this.lbl_des.text = shown.entry.desc
    } else if (type === ArmBookDetailSection.ShuXing) {
      this.currentState = 'shu_xing'
      this.showAttributes(shown)
      this.showGrowth(shown)
    } else {
      this.currentState = 'tao_zhuang'
      // An id given as an object brings its own list of treasures, from which the members of the
      // suit are taken.
      this.showSuit(shown, typeof id === 'object' ? shown.entry.groups(id.sourceList) : shown.entry.groups())
    }
  }

  private showAttributes({ entry, mode, tier }: ShownEntry): void {
    fill(this.list_shuxing, entry.getPropertys(tier, undefined, mode === 'preview'))
    // The next level is compared only for a treasure that the player owns, has activated and can
    // still raise; a preview has none.
    const hasNext = mode === 'own' && entry.isActive() && !entry.isMax()
    setShownInLayout(this.g_next, hasNext)
    if (hasNext) fill(this.list_shuxing_next, entry.getPropertys(tier, entry.lv + 1))
  }

  private showGrowth({ entry, tier }: ShownEntry): void {
    const { skillType, salary } = entry.conf!
    const growth = growthAt(entry, tier)
    // Growth needs a skill or a salary to be told. With neither, or without growth at this tier,
    // the whole group leaves the layout.
    setShownInLayout(this.g_effect, !!growth && !!(skillType || salary))
    if (!growth) return
    setShownInLayout(this.g_buff, !!skillType)
    setShownInLayout(this.lbl_limitup, !!skillType && growth.isFull)
    if (skillType) {
      const { step, cap, now, isFull } = growth
      const attr = tr(`main@${entry.conf!.skill}`)
      // The cap is counted in steps and rounded up, as a last partial step still has to be taken:
      // a cap of 10 with steps of 3 gives 4. An infinite cap is shown as words.
      const limit = Number.isFinite(cap) ? Math.ceil(cap / step) : tr('arm@noLimit')
      markup(this.lbl_effect, growthText(entry, { value: step }))
      markup(this.lbl_now, tr(`arm@${skillType}Add`, { cost: `${entry.getTaskCount() ?? 0}/${limit}`, mark }))
      markup(this.lbl_buff, tr('arm@curAdd', { attr, add: rounded(now), upLimit: '', mark }))
      // Below the highest level a hint is added that raising the treasure lifts the limit.
      if (isFull) this.lbl_limitup.text = tr('arm@upMax') + (entry.isMax() ? '' : `,${tr('arm@upAdd')}`)
    } else if (salary) markup(this.lbl_effect, growthText(entry, { value: growth.written }))
  }

  private showSuit({ entry, tier }: ShownEntry, members: ArmBookModel[]): void {
    markup(this.lbl_suit_name, memberNames(members))
    const lines = suitLines(entry.conf!.type!, members, tier)
    // The skin has the labels lbl_desc1 to lbl_desc3. A suit with fewer lines yields undefined for
    // the rest, which hides them.
    for (const at of [0, 1, 2]) showLine(this.getView(`lbl_desc${at + 1}`), lines[at])
  }

  private explain(): void {
    const { id, source }: BookSection = this.data
    ArmBookTipBox.show({ id, source, position: this.img_tip, parent: display.getUIComponentParent(this) })
  }
}

export function showLine(label: Label, line: { text: string; color: number } | undefined): void {
  setShownInLayout(label, !!line)
  if (line) Object.assign(label, { text: line.text, textColor: line.color })
}

export function markup(label: Label, text: string): void {
  // The text has to be set first, because the parser is given the label and not the string.
  label.text = text
  parseLabelHtml(label)
}

/**
 * An empty list is taken out of the layout, so it leaves no gap.
 */
function fill(list: List, rows: unknown[]): void {
  setShownInLayout(list, rows.length > 0)
  setListData(list, rows)
}
