/*
 * Shows the achievements tied to the weapon's level and lets the player collect the reward of each
 * one reached. Table rows are joined by id with the states cached under one key, and the panel
 * rebuilds its list when that cache entry changes. The items compare the weapon's current level
 * with the one a row asks for and choose between three controls from that. A claim shows the
 * rewards it received but leaves its row alone, so the row turns to taken through a change of the
 * cached states.
 */
import type { ProgressBar } from '../../../engine/ui/controls'
import type { Image } from '../../../engine/ui/image'
import { cache } from '../../../framework/data/cache'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { getBlock } from '../../core/net/getBlock'
import { paidRequest } from '../../core/net/payments'
import { cachedRequest, isReply } from '../../core/net/requests'
import { getUserField } from '../../core/player/userField'
import type { RewardEntry } from '../../core/types/records'
import { tableRows } from '../../models/tableRows'
import { WEAPON_ID } from '../../shared/growth/kinds'
import { type ArmView, showArmView } from '../items/armView'
import { FlyPropItem } from '../items/flyPropItem'
import { PaperPropItem } from '../items/propItem'
import { withLoading } from '../loading/withLoading'
import { setEnabled } from '../widgets/greyed'
import { setListData } from '../widgets/listData'

interface DeedRow {
  id: number
  /** The weapon's level that it takes, as players count it. */
  lv: number
  title: string
  desc: string
  awards: RewardEntry[]
}

/**
 * A deed without such an entry counts as not taken, just like one whose aw is anything but 1.
 */
interface DeedState {
  id: number
  /** 1 once the reward was taken. */
  aw: number
}

/**
 * A table row joined with the player's state for it; p stays undefined when the cached list has no
 * entry with that id.
 */
interface Deed {
  c: DeedRow
  p: DeedState | undefined
}

const states = 'CheckArm.getList'
/**
 * Without the table this gives an empty list, so the panel opens with no rows.
 */
const deedRows = () => getConfig<DeedRow[] | null>('check_achievement_json', '1.detail') ?? []
/**
 * The row for the quality the player's weapon has now, 0 if the field is unset. It can be
 * undefined, which is why callers fall back to level 0.
 */
const weapon = () => tableRows.row('shenbing', WEAPON_ID)?.quality[getUserField('arm') ?? 0]

/** What the player has reached with the weapon, and what there is for it. */
export class ArmAchievementPanel extends UIComponent {
  declare lbl_shenbingLv: Label
  declare list: List
  declare comp_shenbing: ArmView

  static async show(): Promise<void> {
    // The box is created after this request has finished, so that its first refresh can already
    // find the states.
    await withLoading(cachedRequest('ach.a', states))
    UI.openBox(new ArmAchievementPanel())
  }

  constructor() {
    super()
    this.skinName = 'PanelMissionYanbingSkin'
  }

  p(id: number): DeedState | undefined {
    return getBlock(states)?.l?.find((state) => state.id === id)
  }

  override onReady(): void {
    const { showLv = 0, name = '' } = weapon() ?? {}
    this.lbl_shenbingLv.text = tr('main@curShenbing', { lv: showLv, name: tr(name) })
    this.list.itemRenderer = ArmAchievementItem
    // Both this subscription and the picture below go into disposeArr, which ties them to the
    // panel's life.
    cache.onChange(states, this.refreshView, this, this.disposeArr)
    const picture = showArmView(this.comp_shenbing)
    if (picture) this.disposeArr.push(picture)
    this.refreshView()
  }

  /**
   * Taken deeds move to the end while each group keeps the table's order: of deeds 1, 2 and 3 with
   * 1 taken, the list shows 2, 3, 1.
   */
  refreshView(): void {
    const deeds = deedRows().map((c): Deed => ({ c, p: this.p(c.id) }))
    const isTaken = ({ p }: Deed) => p?.aw === 1
    setListData(this.list, [...deeds.filter((deed) => !isTaken(deed)), ...deeds.filter(isTaken)])
  }
}

class ArmAchievementItem extends Item {
  declare lbl_name: Label
  declare lbl_desc: Label
  declare list: List
  declare progreess_yanbing: ProgressBar
  declare btn_no: Button
  declare btn_lingqu: Button
  declare img_finish: Image
  private isClaiming = false

  override onReady(): void {
    setEnabled(this.btn_no, false)
    this.tap(this.btn_lingqu, () => void this.claim())
  }

  override onDataUpdate(deed: Deed | null): void {
    if (!deed) return
    const { c, p } = deed
    const level = weapon()?.showLv ?? 0
    this.lbl_name.text = c.title
    this.lbl_desc.text = c.desc
    this.list.itemRenderer = PaperPropItem
    setListData(this.list, c.awards)
    this.progreess_yanbing.maximum = c.lv
    this.progreess_yanbing.value = level
    // Exactly one of the three shows. For a deed of level 10, a weapon at 9 shows btn_no, at 10
    // btn_lingqu, and img_finish once aw is 1.
    this.btn_no.visible = level < c.lv
    this.img_finish.visible = level >= c.lv && p?.aw === 1
    this.btn_lingqu.visible = level >= c.lv && p?.aw !== 1
  }

  private async claim(): Promise<void> {
    const deed = this.data as Deed | null
    // A second tap during a running request is dropped here, so one claim is sent at a time.
    if (!deed || this.isClaiming) return
    this.isClaiming = true
    const reply = await paidRequest('ach.b', { id: deed.c.id })
    this.isClaiming = false
    if (isReply(reply) && reply.awds) FlyPropItem.show(reply.awds)
  }
}
