/*
 * Draws one map row of DropListBox: the map's name, and the name, level and head of one monster on
 * it. The button jumps to the map's group and then tells the box over the bus to close.
 */
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { getConfig } from '../../../../framework/data/tables'
import { put } from '../../../../framework/runtime/events'
import type { Component } from '../../../../framework/ui/component'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { OpenModule } from '../../../core/openers/openModule'
import { getRoleImage } from '../../../core/view/heads'
import { setImageSource } from '../../../core/view/layout'
import type { MissionRow } from '../../../shared/world/rows'

/** Stands where a map has no monsters of its own. */
const anybody = 168

/** A map where an item is found, with the one who has it. */
export class DropMissionItem extends Item {
  declare lbl_name: Label
  declare lbl_place: Label
  declare head: Component & { img_head: Image; img_bg: Image }

  override onReady(): void {
    this.tap('btn_goto', this.go, this)
  }

  override onDataUpdate(mission: MissionRow | null): void {
    if (!mission) return
    // `monsterId` may name several monsters parted by commas, and the first stands for the map:
    // '12,15' gives 12. A missing, zero or unreadable id ends as `anybody`.
    const [first] = String(mission.monsterId ?? '').split(',')
    const monster = getConfig('monster_json', Number(first) || anybody)
    this.lbl_place.text = mission.name
    // The map's name is written before this check, so it appears even when no monster row is
    // found.
    if (!monster) return
    const { name, lv, icon, cShow } = monster
    this.lbl_name.text = `${name}（${tr('main@lv', { lv })}）`
    setImageSource(this.head.img_head, getRoleImage(icon, 'head')!, true)
    this.head.img_bg.source = `head_bg_player_${cShow}_png`
  }

  private go(): void {
    const { groupId }: MissionRow = this.data
    // The jump isn't waited for; the box is told to close at once.
    void OpenModule.jumptoMap(groupId)
    put('close_getway_map')
  }
}
