import { tr } from '../../../../framework/data/locale'
import { getConfig } from '../../../../framework/data/tables'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { setShownInLayout } from '../../../core/view/layout'
import type { SpecialAward } from '../../../shared/tables'
import { TombFind, type TombRow } from '../../../shared/tomb'
import { awardItem, sortAwards } from '../../../ui/bosses/bossAwards'
import { setListData } from '../../../ui/widgets/listData'

/** What the tomb gives: some of it only to the owner of a boss, some only with luck. */
export const TombBossPropItem = awardItem({
  1: { isOwners: true },
  2: { isOwners: true, chance: 'main@pro' },
  3: { isOwners: true, chance: 'main@hPro' },
  4: { chance: 'main@pro' },
  5: { chance: 'main@hPro' },
})

export const monsterOf = ({ bossId = 0 }: Pick<TombRow, 'bossId'>) => getConfig('monster_json', bossId)

const sorted = new WeakMap<TombRow, SpecialAward[]>()

/** Those of the owner first. A row's awards never change. */
export function awardsOf(row: TombRow): SpecialAward[] {
  const known = sorted.get(row) ?? sortAwards(row.showAwards ?? [], [2, 1, 3, 4, 5, undefined])
  sorted.set(row, known)
  return known
}

/** What a box or a boss of this tomb can give. */
export class TombAwardDetailItem extends Item {
  declare lbl_name: Label
  declare lbl_level: Label
  declare list_reward: List

  override onReady(): void {
    this.list_reward.itemRenderer = TombBossPropItem
  }

  override onDataUpdate(row: TombRow | null): void {
    if (!row) return
    const isBoss = row.type === TombFind.boss
    this.lbl_name.text = tr(row.name)
    if (isBoss) this.lbl_level.text = tr('main@lv1', { lv: monsterOf(row)?.lv ?? 1 })
    setShownInLayout(this.lbl_level, isBoss)
    setListData(this.list_reward, awardsOf(row))
  }
}
