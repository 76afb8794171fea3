/*
 * Draws one costume as a tile and reports a tap on it as the new choice. The choice is not kept
 * here: a tap sends fushionItemSelect, every tile hears it and compares the id with its own, and a
 * tile that gets new data asks for the current id through fushionItemPull. In this way the old
 * tile loses its mark without knowing the new one.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { ProgressBar } from '../../../../engine/ui/controls'
import type { Image } from '../../../../engine/ui/image'
import { pull, put } from '../../../../framework/runtime/events'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { setPaperColor } from '../../../core/view/format'
import type { FashionModel } from '../../../models/role/fashionModel'
import { FashionType } from '../../../shared/growth/kinds'
import { setGrey } from '../../../ui/widgets/greyed'
import { showDurability } from '../durability'
import { asksToBeSeen, fitsSex } from './fashionLists'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    /** A costume was chosen; 0 for none. */
    fushionItemSelect: true
    /**
     * Asks for the id chosen at present; tiles fall back on 0, which marks none.
     */
    fushionItemPull: true
  }
}

/** Frames are coloured by the grade. */
const frames = [0, 10, 8, 6, 4]

export class FashionItem extends Item {
  declare img_frame: Image
  declare img_icon: Image
  declare lbl_name: Label
  declare img_time_limit: DisplayObject
  declare img_activity_limit: DisplayObject
  declare img_type: Image
  declare img_wear: DisplayObject
  declare img_gray: DisplayObject
  declare img_jihuo: DisplayObject
  declare redPoint: DisplayObject
  declare choose: DisplayObject
  declare pro_naijiu: ProgressBar

  override onReady(): void {
    this.tap(this, this.select, this)
    this.on('fushionItemSelect', this.showChoice, this)
  }

  override onDataUpdate(costume: FashionModel | null): void {
    const row = costume?.c
    if (!row) return
    const { isActive, quality } = costume
    this.lbl_name.text = row.name
    setPaperColor(this.lbl_name, quality)
    // Grade 1 gives box_fashion_quality_big_10_png and grade 4 gives
    // box_fashion_quality_big_4_png; a new grade needs an entry in frames.
    this.img_frame.source = `box_fashion_quality_big_${frames[row.grade]}_png`
    this.img_icon.source = `icon_fashion_${row.id}_png`
    this.img_time_limit.visible = !!row.time
    this.img_activity_limit.visible = !!row.limitScene
    this.img_type.visible = !!row.label
    if (row.label) this.img_type.source = `img_arm_type_${row.label}_png`
    this.img_wear.visible = costume.isWear()
    this.img_gray.visible = !isActive
    this.img_jihuo.visible = costume.canActive
    this.redPoint.visible = asksToBeSeen(costume)
    // The bar is for active clothes only; a missing record counts as durability 0.
    const wearsOut = isActive && row.type === FashionType.CLOTHES
    this.pro_naijiu.visible = wearsOut
    if (wearsOut) showDurability(this.pro_naijiu, costume.p?.durability ?? 0, row.count)
    setGrey(this, fitsSex(costume))
    // A tile can be given another costume after the last choice was sent, so its mark has to be
    // worked out again.
    this.showChoice()
  }

  /**
   * The event passes the id; a call without one pulls it.
   */
  private showChoice(id: number = pull('fushionItemPull', 0)): void {
    this.choose.visible = !!id && this.data?.id === id
  }

  private select(): void {
    const costume: FashionModel = this.data
    // A costume for the other sex only brings a message, and the former choice stays.
    if (fitsSex(costume)) put('fushionItemSelect', costume.id)
    else tooltipTR('main@sexInvalid')
  }
}
