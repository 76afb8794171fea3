/*
 * Draws one person in the list of GiftToNpcView and starts a talk with them when the cell is
 * tapped. The entry carries just the id, and `npcRow` fetches the rest both for drawing and for
 * the talk.
 */
import type { Label } from '../../../../engine/text/label'
import type { Image } from '../../../../engine/ui/image'
import { getConfig } from '../../../../framework/data/tables'
import { put } from '../../../../framework/runtime/events'
import { Item } from '../../../../framework/ui/widgets/item'
import { type HeadView, setHeadView } from '../../../core/view/heads'
import { randomNpcTalk } from '../../../ui/talk/idleLine'
import { onSelect } from '../../../world/talk/onSelect'
import { talkToNpc } from '../../../world/talk/talkToNpc'

/** Somebody who would like the gift. */
export class GiftNpcItem extends Item {
  declare cmp_roleHead: HeadView
  declare lbl_name: Label
  declare img_tip: Image
  declare lbl_level: Label

  override onReady(): void {
    this.tap(this, this.talk, this)
  }

  override onDataUpdate(entry: { npcId: number } | null): void {
    const npc = entry && npcRow(entry.npcId)
    // An empty entry and an id without a row both leave the cell as it was.
    if (!npc) return
    setHeadView(this.cmp_roleHead, npc)
    this.lbl_name.text = npc.name
    this.lbl_level.text = '0'
    // `fondOf` sorts by liking, so the first cell is the one who likes the gift most, and it alone
    // gets the tip.
    this.img_tip.visible = this.itemIndex === 0
  }

  /** The gift itself changes hands in the dialogue. */
  private talk(): void {
    const npc = npcRow(this.data.npcId)
    if (!npc) return
    talkToNpc({
      info: npc,
      talk: randomNpcTalk(npc.id),
      isShowProperty: true,
      callBk: onSelect,
      callBkArg: [npc],
    })
    // Closes the list by way of the bus once the talk has been started; an unknown npc returns
    // earlier and leaves it open.
    put('REMOVE_GIFT_TO_NPC_VIEW')
  }
}

const npcRow = (id: number) => getConfig('npc_json', id)
