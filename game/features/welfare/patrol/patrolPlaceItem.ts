/*
 * Fills one row of a list of patrol places with the patroller's head, the place's name from the
 * mission table and a text colour that sets the player's own group apart.
 */
import { getConfig } from '../../../../framework/data/tables'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { getUserField } from '../../../core/player/userField'
import { GREEN } from '../../../core/view/colours'
import { type HeadView, setHeadView } from '../../../core/view/heads'

export interface PatrolPlace {
  /** The sect, the level shown, and who patrols there. */
  gId: number
  cId: number
  nId: number
}

const own = { textColor: GREEN, strokeColor: 0x192e2c }
const others = { textColor: 0xf8efbe, strokeColor: 0x3d2c20 }

export class PatrolPlaceItem extends Item {
  declare cop_npc_1: HeadView
  declare lbl_place: Label

  override onDataUpdate(place: PatrolPlace | null): void {
    if (!place) return
    const npc = getConfig('npc_json', place.nId)
    // Without a row in npc_json the head stays as it was, while the label falls back to an empty
    // text.
    if (npc) setHeadView(this.cop_npc_1, npc)
    this.lbl_place.text = getConfig('mission_json', place.cId)?.name ?? ''
    // Both sets name the same two properties, so new data fully replaces the colours of the place
    // shown before.
    Object.assign(this.lbl_place, place.gId === getUserField('group') ? own : others)
  }
}
