/*
 * Draws one reward and adds marks according to its special value, on top of what the ordinary item
 * shows.
 */
import { tr } from '../../../framework/data/locale'
import { mark, show } from '../../ui/items/marks'
import { PaperPropItem } from '../../ui/items/propItem'
import type { ItemParts } from '../../ui/items/propItemData'
import { Special } from './warAwards'

/** A reward of the war: what only its winner gets, and what not everybody gets, says so. */
export class GWNPropItem extends PaperPropItem {
  declare g_num?: ItemParts['g_num']
  declare lbl_num?: ItemParts['lbl_num']

  override onDataUpdate(record: { special?: Special } | null): void {
    // The ordinary drawing runs first and also receives null; the marks need a record.
    super.onDataUpdate(record)
    if (!record) return
    const { special } = record
    const isOwners = special === Special.owner || special === Special.ownerLikely
    mark(this, 'tip_guishu', isOwners)
    mark(this, 'img_guishu', isOwners)
    // ownerLikely is in both groups, so such a reward carries the owner's marks and the chance
    // label together.
    const isChance = !!special && special !== Special.owner
    mark(this, 'tips4', isChance)
    const label = mark(this, 'lbl_pro', isChance)
    if (label) label.text = tr(special === Special.ownerLikely ? 'main@hPro' : 'main@pro')
    // A reward that is only a chance shows the label instead of its number.
    if (isChance) for (const part of [this.g_num, this.lbl_num]) show(part, false)
  }
}
