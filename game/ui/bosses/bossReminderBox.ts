/*
 * Lists the bosses of one event that the player's level reaches, each with a mark that a tap turns
 * over. The kind given to show() picks a getter, onReady filters its bosses into the list, and
 * each row then works on the boss it holds as data. A tap sends the opposite of the present mark,
 * and the picture is drawn from the boss afterwards, so a refused change shows the old state
 * again.
 */
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { getCache } from '../../../framework/data/cache'
import { tr } from '../../../framework/data/locale'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { singly } from '../../core/net/requests'
import { getUserField } from '../../core/player/userField'
import { getRoleImage } from '../../core/view/heads'
import { setShownInLayout } from '../../core/view/layout'
import { HeroLandBossList } from '../../models/bosses/heroLandBossList'
import { PracticeBossList } from '../../models/bosses/practiceBossList'
import type { TrialBoss } from '../../models/bosses/trialBoss'
import { BGMoHuBehavior } from '../views/bgMoHuBehavior'
import { UIOpen } from '../views/uiOpen'
import { setListData } from '../widgets/listData'

/** The bosses of each event between servers, by its name. */
const bossesOf = {
  // Functions, not lists, so that the bosses are looked up when the box opens and not when the
  // module loads.
  practice: () => PracticeBossList.i.getList(),
  heroLand: () => HeroLandBossList.i.getList(),
  // With nothing in the cache the fallback {} gives an empty list, and the box shows grp_no.
  yumenPass: () => Object.values(getCache<Record<string, TrialBoss>>('CrossToken.getList', 'l', {})),
}

type Kind = keyof typeof bossesOf

/** Whose return the player wants to hear of, in one event. Whoever opens it has loaded the marks. */
export class BossReminderBox extends UIComponent {
  declare list: List
  declare grp_no: Group

  static show(kind: Kind): void {
    UIOpen.openBox(new BossReminderBox(kind))
  }

  constructor(private readonly kind: Kind) {
    super()
    this.name = 'BossReminderBox'
    this.skinName = 'PanelBloodybattleRemindSkin'
    this.addBehavior(new BGMoHuBehavior(false))
  }

  override onReady(): void {
    // A boss of exactly the player's level is kept: at level 60 one with c.lv 60 is listed, at 59
    // it is not.
    const bosses = bossesOf[this.kind]().filter(({ c }) => c.lv <= getUserField('lv'))
    this.list.itemRenderer = BossReminderItem
    setListData(this.list, bosses)
    setShownInLayout(this.grp_no, !bosses.length)
  }
}

class BossReminderItem extends Item {
  declare head: Group & { img_head: Image; img_bg: Image }
  declare lbl_place: Label
  declare lbl_name: Label
  declare img_check: Image

  override onReady(): void {
    this.tap(
      'img_check',
      singly(async () => {
        // Taken before the wait, so the request concerns the boss that was tapped even if the row
        // changes meanwhile.
        const boss: TrialBoss = this.data
        await boss.changeRevive(boss.isSign ? 0 : 1)
        // The row may have gone on to another boss.
        this.showMark()
      }),
    )
  }

  override onDataUpdate(boss: TrialBoss | null): void {
    if (!boss) return
    this.head.img_head.source = getRoleImage(boss.monsterIcon, 'head')!
    this.head.img_bg.source = `head_bg_player_${boss.cShow}_png`
    this.lbl_place.text = tr(`main@${boss.bossType}`)
    this.lbl_name.text = `${tr(boss.name)}(${tr('main@lv', { lv: boss.monsterLv })})`
    this.showMark()
  }

  private showMark(): void {
    // After the wait the row may hold no boss at all; the empty object then leads to the unmarked
    // picture instead of an error.
    const { isSign } = (this.data as TrialBoss | null) ?? {}
    this.img_check.source = isSign ? 'checkbtn_bag_over_png' : 'checkbtn_bag_png'
  }
}
