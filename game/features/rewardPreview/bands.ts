/*
 * Loads the reward tables of ranking events and draws their bands as list rows. A caller first
 * awaits loadBands, because bandsOf reads the tables synchronously and turns whatever is absent
 * into an empty array. showBands then marks the final band, and each row picks its plate and
 * wording from its index and that mark.
 */
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { checkRes } from '../../core/activity/activityConfigs'
import type { RewardBand } from '../../shared/growth/rows/brotherReward'
import { PaperPropItem } from '../../ui/items/propItem'
import { withLoading } from '../../ui/loading/withLoading'
import { setListData } from '../../ui/widgets/listData'

/**
 * Types only: this tells the compiler what the rows look like and loads nothing.
 */
declare module '../../../framework/data/tables' {
  interface ConfigTables {
    brother_reward: RewardBand
    defense_of_xiangyang_rank: { rank: Record<string, RewardBand> }
  }
}

const cityWar = 'defense_of_xiangyang_rank_json'
const tables: Record<string, string> = { cityWar, group_bro: 'brother_reward_json' }

/** The tables come when they are first looked at. */
export const loadBands = async (kind: string): Promise<void> => {
  // A kind without a table resolves at once, with no loading.
  if (tables[kind]) await withLoading(checkRes(tables[kind]))
}

/** The bands of a page, the best first. */
export function bandsOf(page: string): RewardBand[] {
  if (page === 'group_bro') return Object.values(getConfig('brother_reward_json') ?? {})
  // Both city war rankings sit in one table, row 1 for the defence page and row 2 for the boss
  // page.
  if (page === 'cityWar_def') return Object.values(getConfig(cityWar, 1)?.rank ?? {})
  if (page === 'cityWar_boss') return Object.values(getConfig(cityWar, 2)?.rank ?? {})
  return []
}

interface Shown {
  band: RewardBand
  isLast: boolean
}

export function showBands(list: List, renderer: typeof RewardPreviewItem, bands: RewardBand[]): void {
  list.itemRenderer = renderer
  // With five bands the one at index 4 is marked; a sole band is first and last at once.
  const rows = bands.map((band, at): Shown => ({ band, isLast: at === bands.length - 1 }))
  setListData(list, rows)
}

const PLATES = 3

/** One band: the first three have plates of their own, and the last is for having taken part. */
export class RewardPreviewItem extends Item {
  declare img_rank_bg: Image
  declare lbl_rank: Label
  declare list_reward: List

  override onDataUpdate(shown: Shown | null): void {
    if (!shown) return
    const { band, isLast } = shown
    const hasPlate = this.itemIndex < PLATES
    // Index 0 takes plate 1 and index 2 plate 3; from index 3 on the rows share plate 4.
    this.img_rank_bg.source = `box_huashan_rank_${hasPlate ? this.itemIndex + 1 : PLATES + 1}_png`
    this.lbl_rank.visible = !hasPlate
    const { rankMin, rankMax } = band
    // A band from 4 to 10 reads "4-10", while one from 1 to 1 reads just 1.
    const places = rankMin === rankMax ? rankMin : `${rankMin}-${rankMax}`
    this.lbl_rank.text = isLast ? tr('rewardPreview@canyu') : tr('rewardPreview@rankIndex', { 0: places })
    this.list_reward.itemRenderer = PaperPropItem
    setListData(this.list_reward, band.awards)
  }
}

export class RewardPreviewListItem extends RewardPreviewItem {}
