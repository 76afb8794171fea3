import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import type { UIElement } from '../../../../engine/ui/uiElement'
import { cache, getCache } from '../../../../framework/data/cache'
import { tr } from '../../../../framework/data/locale'
import { getConfig } from '../../../../framework/data/tables'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { paidRequest } from '../../../core/net/payments'
import { isReply, singly } from '../../../core/net/requests'
import { getRoleImage } from '../../../core/view/heads'
import { setShownInLayout } from '../../../core/view/layout'
import { escapeMarkup, setHtmlText } from '../../../core/view/richText'
import { getGuildBossTitle } from '../../../models/bosses/guildBossList'
import {
  type GuildKill,
  getGuildBossPersonalLeft,
  getUnclaimedGuildBossAwards,
} from '../../../models/bosses/guildKills'
import { DailyBossPropItem } from '../../../ui/bosses/bossAwards'
import { awardsOf, GuildBossAwardBox } from '../../../ui/bosses/guildBossAwardBox'
import { BGMoHuBehavior } from '../../../ui/views/bgMoHuBehavior'
import { followPossessions } from '../../../ui/views/followPossessions'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'

const [enough, none] = [0x3a6b2a, 0xa8321f]

/** The chest of the guild: what its bosses have left for each member. */
export class GuildBossAwardListBox extends UIComponent {
  declare list: List
  declare grp_no: UIElement
  declare lbl_times: Label
  declare grp_tips: UIElement

  private filled = 0

  constructor() {
    super()
    this.name = 'GuildBossAwardListBox'
    this.skinName = 'PanelGuildDailybossBoxSkin'
    this.addBehavior(new BGMoHuBehavior(false))
  }

  override onReady(): void {
    this.list.itemRenderer = GuildBossAwardItem
    this.tap('btn_help', () => {
      this.grp_tips.visible = !this.grp_tips.visible
    })
    followPossessions(this, this.refresh, ['GuildBoss.gInfo', 'GuildBoss.uInfo'])
    this.refresh()
  }

  private refresh(): void {
    const kills = getUnclaimedGuildBossAwards()
    const left = getGuildBossPersonalLeft()
    // The list behind asks every two seconds: nobody who scrolls is to be stopped by it.
    setListData(this.list, kills, { donotReset: kills.length === this.filled })
    this.filled = kills.length
    setShownInLayout(this.list, kills.length > 0)
    setShownInLayout(this.grp_no, !kills.length)
    this.lbl_times.text = String(left)
    this.lbl_times.textColor = left > 0 ? enough : none
  }
}

class GuildBossAwardItem extends Item {
  declare lbl_desc: Label
  declare lbl_name: Label
  declare list: List
  declare img_guishu: Image
  declare comp_head: Group & { img_head: Image; img_bg: Image }

  override onReady(): void {
    this.list.itemRenderer = DailyBossPropItem
    this.tap(
      'btn_lingqu',
      singly(() => claim(this.data)),
    )
  }

  override onDataUpdate(kill: GuildKill | null): void {
    if (!kill) return
    const { bossId, first, po } = kill
    const words = { player: escapeMarkup(first), boss: getGuildBossTitle(bossId) }
    setHtmlText(this.lbl_desc, tr('dailyBoss@guildRewardDesc1', words))
    setListData(this.list, awardsOf(kill))
    setShownInLayout(this.img_guishu, po.length > 0)
    const { icon = 0, cShow = 0, name = '' } = getConfig('monster_json', bossId) ?? {}
    this.comp_head.img_head.source = getRoleImage(icon, 'head')!
    this.comp_head.img_bg.source = `head_bg_player_${cShow}_png`
    this.lbl_name.text = tr(name)
  }
}

async function claim(kill: GuildKill): Promise<void> {
  if (!getGuildBossPersonalLeft()) {
    tooltipTR('dailyBoss@noRewardTimes')
    return
  }
  const { bossId, time } = kill
  if (!isReply(await paidRequest('lge.b', { bossId, time }))) return
  UIOpen.openBox(new GuildBossAwardBox(kill, getGuildBossTitle(bossId)))
  const claimed = getCache<{ bossId: number; time: number }[]>('GuildBoss.uInfo', 'l', [])
  const isKnown = claimed.some((each) => each.bossId === bossId && each.time === time)
  cache.set('GuildBoss.uInfo', { l: isKnown ? claimed : [...claimed, { bossId, time }] })
}
