/*
 * Shows one attribute in a list row: its picture, its name or an explanation behind a button, and
 * its value. An update runs from onDataUpdate through showName and showValue, which tint the
 * labels and then replace their text by a flow of styled pieces. The colours that the skin gave
 * the labels are kept in one map for the whole module, so a row that is used again does not
 * inherit the tint of the attribute before.
 */
import type { TextElement, TextStyle } from '../../../engine/text/textElement'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import type { Button } from '../../../framework/ui/widgets/button'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import { formatPropertyValue, type PropertyRowData } from '../../core/attributes/propertyRows'
import { itemPorts } from '../../core/items/itemPorts'
import { getHtmlParser } from '../../core/view/richText'

/** What the skin gave labels that a row has coloured since: rows are used again for others. */
const skinColours = new WeakMap<Label, number>()

/**
 * The label's own colour is read from the label only while the map has no entry, since a tinted
 * label no longer shows it. A label of 0xffffff that gets 0xff0000 and then undefined is back at
 * 0xffffff, with its entry gone.
 */
function colour(label: Label, wanted: number | undefined): void {
  const own = skinColours.get(label) ?? label.textColor
  if (wanted === undefined) skinColours.delete(label)
  else skinColours.set(label, own)
  // Black, which is 0, counts as a wanted colour; only a missing one falls back.
  label.textColor = wanted ?? own
}

/** One attribute with its icon, name and value. Skins may leave out any part. */
export class PropertyRowItem extends Item {
  declare img_icon?: Image
  /** Explains the attribute when it is tapped. */
  declare btn_icon?: Button & { img_icon?: Image }
  declare lbl_icon_name?: Label
  declare lbl_icon_num?: Label
  declare lbl_plus?: Label

  override onDataUpdate(row: PropertyRowData | null, _key: string): void {
    if (!row) return
    for (const image of [this.img_icon, this.btn_icon?.img_icon])
      if (image) image.source = `icon_${row.key}_png`
    this.showName(row)
    if (this.lbl_icon_num) this.showValue(row, this.lbl_icon_num)
  }

  private showName({ key, custom, opts = {} }: PropertyRowData): void {
    const name = tr(custom?.name ?? `main@${key}`)
    const { lbl_icon_name: label, btn_icon: button } = this
    // The tap explanation is attached only in skins without a name label.
    if (label) {
      colour(label, opts.textColor)
      setFlow(label, getHtmlParser().parser(opts.addColonSign ? `${name}:` : name))
    } else if (button) {
      const tip = itemPorts.addTapTip(button, `${name}:${tr(`main@${key}Desc`)}`)
      // The handle goes to opts.innerSkin where the data names one, otherwise to this row.
      if (tip) (opts.innerSkin ?? this).disposeArr.push(tip)
    }
  }

  private showValue(row: PropertyRowData, label: Label): void {
    const { textColor, addPlusSign } = row.opts ?? {}
    for (const each of [label, this.lbl_plus]) if (each) colour(each, textColor)
    const value = valueFlow(row)
    setFlow(label, addPlusSign ? [{ text: '+', style: style({ textColor }) }, ...value] : value)
  }
}

function valueFlow({ key, num, specStr, opts = {} }: PropertyRowData): TextElement[] {
  const { showPercent, nextValue, nextTextColor, nextStrokeColor } = opts
  const text = formatPropertyValue(num, showPercent, key)
  // A next value of 0 is still shown, and specStr is ignored in this case. Formatted values of 120
  // and 150 give the pieces "120" and "(+150)".
  if (nextValue != null) {
    const next = formatPropertyValue(nextValue, showPercent, key, true)
    const look = style({ textColor: nextTextColor, strokeColor: nextStrokeColor, stroke: 0 })
    return [{ text }, { text: `(+${next})`, style: look }]
  }
  return [{ text: specStr ? tr(specStr) : text }]
}

/** What is not given stays as the label has it. */
function style(wanted: TextStyle): TextStyle {
  // Only undefined is dropped, so a stroke of 0 stays in the style.
  return Object.fromEntries(Object.entries(wanted).filter(([, value]) => value !== undefined))
}

function setFlow(label: Label, flow: TextElement[]): void {
  // Labels take their fonts with a plain text.
  label.text = ''
  label.textFlow = flow
}
