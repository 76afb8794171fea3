/*
 * Draws one gain of a journey, either a person or a thing. A person who brings threads of fate is
 * shown first and turns into their number after a while, and a set shared by all cells remembers
 * which gains have already turned. Every new gain and the exit first stop the running timer and
 * movie, since both belong to the gain shown before.
 */
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { getConfig } from '../../../../framework/data/tables'
import type { Disposable } from '../../../../framework/runtime/disposable'
import { setTimeout } from '../../../../framework/runtime/timers'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { disposeNull } from '../../../core/view/delays'
import { getQualityColor } from '../../../core/view/format'
import { getRoleImage } from '../../../core/view/heads'
import { PropId } from '../../../shared/propIds'
import { PropItem } from '../../../ui/items/propItem'
import { playMovie } from '../../../ui/widgets/playMovie'
import { isNewcomer, type TravelGain } from './gains'

/** How long it is to be seen what has become threads of fate. */
const before = 1500

/** Gains that have become what they are worth: a list may draw them anew. */
const converted = new WeakSet<TravelGain>()

/** Somebody or something that a journey brought. */
export class FateFindAwardItem extends PropItem {
  declare grp_main: Group
  declare g_head: Group
  declare img_bg: Image
  declare img_head: Image
  declare img_new: Image
  declare lbl_add: Label
  declare lbl_partner: Label

  private timer: Disposable | null = null
  private movie: Disposable | null = null

  override onDataUpdate(gain: TravelGain | null): void {
    // Comes before the check for null, so an emptied cell is also stopped. A timer left running
    // would turn the cell into threads of a gain it no longer shows.
    this.stop()
    if (!gain) return
    // Asked before npc, because a converted gain still carries its person and would otherwise
    // start the change all over again.
    if (gain.toHc && converted.has(gain)) this.showThreads(gain)
    else if (gain.npc) this.showPerson(gain)
    else this.showItem(gain)
  }

  override onExit(): void {
    this.stop()
    super.onExit()
  }

  private stop(): void {
    this.timer = disposeNull(this.timer)
    this.movie = disposeNull(this.movie)
  }

  private showItem(item: { propId?: number; num?: number }): void {
    this.grp_main.visible = true
    this.g_head.visible = false
    // Goes to the parent's drawing, as this class's own onDataUpdate would look for a gain.
    super.onDataUpdate({ propId: item.propId, num: item.num })
  }

  private showThreads({ toHc }: TravelGain): void {
    this.showItem({ propId: PropId.fateCoin, num: toHc })
  }

  private showPerson(gain: TravelGain): void {
    const row = getConfig('npc_json', gain.npc!)!
    const { quality = 0, disposition } = row
    const isNew = isNewcomer(gain)
    this.grp_main.visible = false
    this.g_head.visible = true
    this.img_bg.source = `box_bg_${quality}_png`
    this.img_head.source = getRoleImage(row.icon, 'head')!
    this.lbl_partner.text = row.name
    this.lbl_partner.textColor = getQualityColor(quality)
    this.img_new.visible = isNew
    this.lbl_add.visible = !isNew
    // Without a number of its own the gain shows the disposition from the person's row; a number
    // of 0 is kept and shows +0.
    this.lbl_add.text = `+${gain.num ?? disposition}`
    if (isNew) this.play('icon_flash_ske_json', 76, 60, 0)
    if (gain.toHc) this.timer = setTimeout(() => this.convert(gain), null, before)
  }

  private convert(gain: TravelGain): void {
    // The object itself is remembered, not its id, so another gain of the same person still has
    // its own change.
    converted.add(gain)
    this.showThreads(gain)
    this.play('icon_lvup_ske_json', 74, 70, 1)
  }

  private play(movie: string, x: number, y: number, playTimes: number): void {
    // Beneath the mark of somebody new, and above all else.
    const depth = playTimes ? 0 : this.g_head.getChildIndex(this.img_new)
    // The change plays once on the cell itself, because g_head is hidden by then and would hide
    // the movie with it. The flash for somebody new belongs to the head and goes when the head
    // goes.
    const parent = playTimes ? this : this.g_head
    this.movie = playMovie({ movie, parent, x, y, playTimes, depth, pool: false })
  }
}
