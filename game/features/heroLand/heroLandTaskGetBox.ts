/*
 * Shows one task that the guild has reached: its text, its awards and the heads of the members who
 * did it. All of it comes in through the constructor and is laid out once, when the box is ready.
 * The row of heads is as wide as its members need, up to a limit.
 */
import type { Scroller } from '../../../engine/ui/scroller'
import { tr } from '../../../framework/data/locale'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import type { FightHeadBase } from '../../battle/heads/fightHeadBase'
import '../../battle/heads/fightHead'
import type { FightRole } from '../../shared/fight'
import type { AchievementRow, MemberTask } from '../../shared/goals'
import { PropItem } from '../../ui/items/propItem'
import { BGMoHuBehavior } from '../../ui/views/bgMoHuBehavior'
import { setListData } from '../../ui/widgets/listData'

/** Something that the guild has reached, with those who have done it. */
export interface ReachedTask {
  type: MemberTask
  id: number
  l: FightRole[]
}

/** Heads overlap a little; more than these are scrolled. */
const [HEAD, OVERLAP, SEEN] = [276, 47, 5]

export class HeroLandTaskGetBox extends UIComponent {
  declare lbl_desc: Label
  declare list_item: List
  declare scr: Scroller
  declare head: List

  constructor(
    private readonly task: AchievementRow,
    private readonly members: readonly FightRole[],
  ) {
    super()
    this.name = 'HeroLandTaskGetBox'
    this.skinName = 'PanelHeroLandGetSkin'
    this.addBehavior(new BGMoHuBehavior(false))
  }

  override onReady(): void {
    const { task, members } = this
    const { tip = '', desc = '', awards = [] } = task
    this.lbl_desc.text = `【${tr(tip)}】:${tr(desc)}`
    this.list_item.itemRenderer = PropItem
    setListData(this.list_item, awards)
    const seen = Math.min(members.length, SEEN)
    // Three heads take 276 * 3 - 47 * 2 = 734. Seven are cut to five, 1380 - 188 = 1192, and the
    // rest is scrolled. With nobody, `Math.max` keeps the overlap from turning negative and the
    // width is 0.
    this.scr.width = HEAD * seen - OVERLAP * Math.max(0, seen - 1)
    this.head.itemRenderer = HeroLandGetHeadItem
    setListData(this.head, members)
  }
}

class HeroLandGetHeadItem extends Item {
  declare comp_head: FightHeadBase

  override onDataUpdate(member: FightRole | null): void {
    // The fixed values stand after the member's own and so replace them: each head shows full
    // health, whatever the data says.
    if (member) this.comp_head.setUserInfo({ ...member, _canJuexue: false, _canMiJi: false, hp: 1, maxHp: 1 })
  }
}
