/*
 * Shows one boss who was found in the tomb and leads to the fight with him. A box opens through
 * show, which first needs a row in the tables and a good answer from the server. From then on the
 * box holds only the find itself: its row is looked up in TombData when needed, and the model
 * reads the boss's health there too. A challenge passes several gates and ends in a jump to the
 * scene that the model names.
 */
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import { UI } from '../../../../framework/ui/ui'
import { funOpen } from '../../../core/gates/funOpen'
import { FunUnlockManager } from '../../../core/gates/funUnlock'
import { PropModel } from '../../../core/items/propModel'
import { setShownInLayout } from '../../../core/view/layout'
import { FunKey } from '../../../shared/funKey'
import { PropId } from '../../../shared/propIds'
import type { TombEvent } from '../../../shared/tomb'
import { BossInfoBox } from '../../../ui/bosses/bossInfoBox'
import { UIOpen } from '../../../ui/views/uiOpen'
import { jumpTo } from '../../../world/router/jumpTo'
import { TombData } from '../data/tombData'
import { awardsOf, TombBossPropItem } from '../log/tombAwards'
import { TombBossModel } from './tombBossModel'

type Find = Pick<TombEvent, 'id' | 'cId'>

/** Pictures of the maps, by their numbers among them. */
const places: Record<number, number | undefined> = { 1: 2, 2: 1 }

/** Somebody who was found in the tomb, and the way to him. */
export class TombBossInfoPanel extends BossInfoBox<TombBossModel> {
  declare img_type_place: Image

  /** Only who can still be found shows. */
  static async show(event: Find): Promise<void> {
    // The row is tested first, so a find without one costs no request. The constructor and the row
    // getter rely on this test, as they take the row for granted.
    if (TombData.i.rowOf(event) && (await TombData.i.reqBoss(event.id)))
      UIOpen.openBox(new TombBossInfoPanel(event))
  }

  constructor(private readonly event: Find) {
    super(new TombBossModel(event), {
      skin: 'TombBossInfoSkin',
      title: tr('tomb@bossTitle'),
      tip: tr('tomb@bossTip'),
      ground: 'bg_tomb_fight_jpg',
      awards: awardsOf(TombData.i.rowOf(event)!),
      cell: TombBossPropItem,
      pause: 5000,
      blocks: [],
    })
    this.name = 'TombBossInfoPanel'
  }

  private get row() {
    return TombData.i.rowOf(this.event)!
  }

  override onReady(): void {
    super.onReady()
    // The tens of the activity number choose the picture: 14 gives 1 and so picture 2, 23 gives 2
    // and so picture 1, and 35 finds no entry and falls back to 3.
    const place = places[Math.floor(this.row.activityId / 10)] ?? 3
    this.img_type_place.source = `icon_jianghu_type_${place}_png`
    setShownInLayout(this.timeNode, false)
  }

  /** He does not come back. */
  protected override bindReminder(): void {
    setShownInLayout(this.reborn_check, false)
  }

  protected override async ask(): Promise<void> {
    // After the end of the search nothing is asked and the box stays as it is. While it runs, a
    // refused answer takes the box away.
    if (!funOpen.isOpen(TombData.i.actType)) return
    if (await TombData.i.reqBoss(this.event.id)) this.refresh()
    else UI.remove(this)
  }

  protected override leftFights(): string {
    return `x${this.row.costSpirit}`
  }

  protected override challenge(): void {
    const { boss, row } = this
    if (boss.isDie) return
    // The box can outlast the search, because ask leaves it open then, so the end is tested again
    // at the tap.
    if (!funOpen.isOpen(TombData.i.actType)) {
      tooltipTR('main@actIsEnd')
      return
    }
    if (!FunUnlockManager.i.isOpen(FunKey.tomb, true) || boss.isLock(true)) return
    if (!PropModel.hasEnough(PropId.tili, row.costSpirit ?? 0)) tooltipTR('main@tiliLack')
    void jumpTo(boss.sceneId)
  }
}
