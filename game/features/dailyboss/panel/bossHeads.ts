import type { Image } from '../../../../engine/ui/image'
import { Item } from '../../../../framework/ui/widgets/item'
import type { List } from '../../../../framework/ui/widgets/lists'
import { getRoleImage } from '../../../core/view/heads'
import { isDailyBossLvOut } from '../../../models/bosses/dailyBossList'
import type { TrialBoss } from '../../../models/bosses/trialBoss'
import { setGrey } from '../../../ui/widgets/greyed'
import { setListData } from '../../../ui/widgets/listData'

/** Fewer of them stand at the right end of the row. */
const PLACES = 6

/** In a row of heads: one of the bosses that the player has reached, or an empty place. */
class BossHeadItem extends Item {
  declare img_bg: Image
  declare img_head: Image

  override onDataUpdate(boss: TrialBoss | 1 | null): void {
    this.visible = !!boss && boss !== 1
    if (!boss || boss === 1) return
    this.img_bg.source = `head_bg_player_${boss.cShow}_png`
    this.img_head.source = getRoleImage(boss.monsterIcon, 'head')!
    setGrey(this.img_head, !boss.isDie && !isDailyBossLvOut(boss.c))
  }
}

export function showHeads(list: List, bosses: TrialBoss[]): void {
  const open = bosses.filter((boss) => !boss.isLock())
  const empty = Array<1>(Math.max(0, PLACES - open.length)).fill(1)
  if (list.itemRenderer !== BossHeadItem) list.itemRenderer = BossHeadItem
  setListData(list, [...empty, ...open], { donotReset: true })
}
