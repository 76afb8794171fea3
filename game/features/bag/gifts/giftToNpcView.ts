/*
 * Shows the people who would like a given item, fondest first, so that the player can pick one.
 * `show` has the table of likings fetched before it opens the box, `fondOf` turns that table into
 * ordered npc ids, and GiftNpcItem draws them. Choosing a person ends in
 * `REMOVE_GIFT_TO_NPC_VIEW`, which takes the view away.
 */
import { getConfig } from '../../../../framework/data/tables'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { List } from '../../../../framework/ui/widgets/lists'
import { checkRes } from '../../../core/activity/activityConfigs'
import { registerGlobal } from '../../../core/util/registerGlobal'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'
import { GiftNpcItem } from './giftNpcItem'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    REMOVE_GIFT_TO_NPC_VIEW: true
  }
}

interface FateRow {
  gift: { propId: number; likeAdd: number; id: number }[]
}

/** Lets the player choose who is to have a gift. */
export class GiftToNpcView extends UIComponent {
  declare list_rgister: List

  static async show(itemId: number): Promise<void> {
    // `onReady` reads this table without waiting, and a table not there yet would count as nobody
    // liking the gift.
    await checkRes('npc_fate_json')
    UIOpen.openBox(new GiftToNpcView(itemId))
  }

  constructor(private readonly itemId: number) {
    super()
    this.skinName = 'PanelGiftChooseSkin'
  }

  override onReady(): void {
    this.list_rgister.itemRenderer = GiftNpcItem
    setListData(
      this.list_rgister,
      fondOf(this.itemId).map((npcId) => ({ npcId })),
    )
    this.on('REMOVE_GIFT_TO_NPC_VIEW', () => UI.remove(this))
  }
}
registerGlobal('GiftToNpcView', GiftToNpcView)

/** Those who take it, whoever likes it most first. */
export function fondOf(itemId: number): number[] {
  const people = Object.values(getConfig<Record<string, FateRow> | null>('npc_fate_json') ?? {})
  return people
    .flatMap(({ gift }) => {
      // Two people with `likeAdd` 5 and 20 for the item come out as the second, then the first.
      // Whoever has no entry for it is dropped.
      const liked = gift.find(({ propId }) => propId === itemId)
      // A match means that `gift` has at least one entry, so `gift[0]` exists. The npc's id is
      // read from that first entry, whichever one matched.
      return liked ? { npcId: gift[0]!.id, likeAdd: liked.likeAdd } : []
    })
    .sort((a, b) => b.likeAdd - a.likeAdd)
    .map(({ npcId }) => npcId)
}
