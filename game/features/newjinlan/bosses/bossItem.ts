/*
 * Draws one boss in the guild's list and lets the player act on him. Binding a row fills in what
 * stays the same for that boss: picture, power, price, title and awards. What can change while the
 * list is open is redrawn separately by showState(), which the list view calls every second and
 * which binding calls once too. It reads the boss model, the guild's funds and the fights left
 * afresh, and shownBoss() turns them into the flags that show or hide the buttons and marks.
 */
import type { ProgressBar } from '../../../../engine/ui/controls'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { singleton } from '../../../../framework/runtime/singleton'
import type { Button } from '../../../../framework/ui/widgets/button'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { singly } from '../../../core/net/requests'
import { getMonsterPower } from '../../../core/scenes/monsterPower'
import { formatBigNumber } from '../../../core/util/bigNumber'
import { RED } from '../../../core/view/colours'
import { getRoleImage } from '../../../core/view/heads'
import { setHtmlText } from '../../../core/view/richText'
import { JinLanModel } from '../../../models/guild/jinLanModel'
import { PaperPropItem } from '../../../ui/items/propItem'
import { setListData } from '../../../ui/widgets/listData'
import { JinLanBossList, type JinLanBossModel } from './bossModel'
import { meetBoss } from './meetBoss'
import { GuildBossRankingBox } from './rankingBox'
import { shownBoss } from './shownBoss'

const [CREAM, SHORT] = [0xf8efbe, RED]
const MOST_AWARDS = 3

type BadgedButton = Button & { img_red: Image }

export class GuildBossItem extends Item {
  declare img_role: Image
  declare lbl_zhanli: Label
  declare pro_hp: ProgressBar
  declare list_award: List
  declare g_xiaohao: Group
  declare lbl_num: Label
  declare btn_goto: BadgedButton
  declare btn_kaiqi: BadgedButton
  declare btn_rank: Button
  declare img_dead: Image
  declare g_jiesuo: Group
  declare g_unlock: Group
  declare lbl_jiesuo: Label

  override onReady(): void {
    this.list_award.itemRenderer = PaperPropItem
    // Both buttons share this one wrapped function, so a quick second tap does not send a second
    // request. The boss is read from `data` at the moment of the tap, because a row can be bound
    // to another boss later.
    const meet = singly(async () => this.data && (await meetBoss(this.data)))
    this.tap(this.btn_goto, meet)
    this.tap(this.btn_kaiqi, meet)
    this.tap(
      this.btn_rank,
      singly(async () => this.data && (await GuildBossRankingBox.show(this.data))),
    )
  }

  override onDataUpdate(boss: JinLanBossModel | null): void {
    if (!boss) return
    const { monster, row, name } = boss
    this.img_role.source = getRoleImage(monster.icon, 'half')!
    this.lbl_zhanli.text = formatBigNumber(getMonsterPower(row.bossId))
    this.lbl_num.text = String(row.cost)
    const title = `${name}(${tr('main@lv', { lv: monster.lv })})`
    // Matches hpPercent, which counts in thousandths: 250 of 1000 hit points give a bar value of
    // 250, and a living boss never drops below 1.
    this.pro_hp.maximum = 1000
    // The bar carries the boss's name and level in place of its numbers.
    this.pro_hp.labelFunction = () => title
    setListData(this.list_award, row.awards.slice(0, MOST_AWARDS))
    setHtmlText(this.lbl_jiesuo, tr('jinlan@bossOpenLv', { lv: row.lv }))
    this.showState()
  }

  /** With each second, whatever has changed. */
  showState(): void {
    const boss: JinLanBossModel | null = this.data
    // The list's clock may reach a row that has no boss or no skin yet; its labels and buttons
    // cannot be touched then.
    if (!boss || !this.isSetSkin) return
    const { wealth = 0 } = singleton(JinLanModel).p
    const { isGuildLv, isDead, isCur } = boss
    const { cost } = boss.row
    const shown = shownBoss({
      isGuildLv,
      isDead,
      isCur,
      wealth,
      cost,
      isHour: JinLanBossList.i.canFight(),
      isOpen: !boss.isUnlock,
      role: singleton(JinLanModel).myRole,
      left: JinLanBossList.i.numInfo.has,
    })
    this.pro_hp.value = boss.hpPercent
    // Funds equal to the price are enough, the same comparison that open() in meetBoss makes
    // before it asks for confirmation.
    this.lbl_num.textColor = wealth < cost ? SHORT : CREAM
    this.btn_goto.visible = shown.fight
    this.btn_goto.img_red.visible = shown.isFightDue
    this.btn_kaiqi.visible = shown.open
    this.btn_kaiqi.img_red.visible = shown.isOpenDue
    this.g_xiaohao.visible = shown.price
    this.img_dead.visible = shown.dead
    this.btn_rank.visible = shown.rank
    this.g_jiesuo.visible = this.g_unlock.visible = shown.lock
  }
}
