/*
 * Lists the boss kills from which a guild member may still claim a share, and sends the claim for
 * one of them. What differs between kinds of bosses comes in as a `BossChest`, which the box hands
 * on to each row. A row passes its kill to `claim`, which asks the server, shows the awards and
 * notes the kill in the `claims` block. The box follows that block and `kills`, so the list is
 * filled anew from the cache and not by the row itself.
 */
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import type { UIElement } from '../../../engine/ui/uiElement'
import { cache, getCache } from '../../../framework/data/cache'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { paidRequest } from '../../core/net/payments'
import { isReply, singly } from '../../core/net/requests'
import { getRoleImage } from '../../core/view/heads'
import { setShownInLayout } from '../../core/view/layout'
import { escapeMarkup, setHtmlText } from '../../core/view/richText'
import type { GuildKill } from '../../models/bosses/guildKills'
import { BGMoHuBehavior } from '../views/bgMoHuBehavior'
import { followPossessions } from '../views/followPossessions'
import { UIOpen } from '../views/uiOpen'
import { setListData } from '../widgets/listData'
import { DailyBossPropItem } from './bossAwards'
import { awardsOf, GuildBossAwardBox } from './guildBossAwardBox'

/** What one kind of bosses leaves for the members of a guild. */
interface BossChest {
  skin: string
  /** The blocks of what was beaten, and of what the player has claimed. */
  kills: string
  claims: string
  /** What asks for a share. */
  route: string
  unclaimed(): GuildKill[]
  /** How many the player may still claim. */
  left(): number
  /**
   * Called without its object in `claim`, as is `left`: neither may rely on `this`.
   */
  titleOf(bossId: number): string
}

const [enough, none] = [0x3a6b2a, 0xa8321f]

export abstract class BossChestBox extends UIComponent {
  declare list: List
  declare grp_no: UIElement
  declare lbl_times: Label
  declare grp_tips: UIElement

  /**
   * Rows at the last refresh. While the number stays the same the list keeps its position; when a
   * claim takes it from 5 to 4, the list is reset.
   */
  private filled = 0

  constructor(private readonly chest: BossChest) {
    super()
    this.skinName = chest.skin
    this.addBehavior(new BGMoHuBehavior(false))
  }

  override onReady(): void {
    const { chest } = this
    // The list makes its rows itself, so the chest reaches them through a class that closes over
    // it.
    this.list.itemRenderer = class extends BossChestItem {
      protected readonly chest = chest
    }
    this.tap('btn_help', () => {
      this.grp_tips.visible = !this.grp_tips.visible
    })
    followPossessions(this, this.refresh, [chest.kills, chest.claims])
    this.refresh()
  }

  private refresh(): void {
    const kills = this.chest.unclaimed()
    const left = this.chest.left()
    // The list behind asks every two seconds: nobody who scrolls is to be stopped by it.
    setListData(this.list, kills, { donotReset: kills.length === this.filled })
    this.filled = kills.length
    setShownInLayout(this.list, kills.length > 0)
    setShownInLayout(this.grp_no, !kills.length)
    this.lbl_times.text = String(left)
    this.lbl_times.textColor = left > 0 ? enough : none
  }
}

abstract class BossChestItem extends Item {
  declare lbl_desc: Label
  declare lbl_name: Label
  declare list: List
  declare img_guishu: Image
  declare comp_head: Group & { img_head: Image; img_bg: Image }

  protected abstract readonly chest: BossChest

  override onReady(): void {
    this.list.itemRenderer = DailyBossPropItem
    this.tap(
      'btn_lingqu',
      singly(() => claim(this.chest, this.data)),
    )
  }

  override onDataUpdate(kill: GuildKill | null): void {
    if (!kill) return
    const { bossId, first, po } = kill
    // The name was chosen by a player and goes into marked-up text, so it is escaped first.
    const words = { player: escapeMarkup(first), boss: this.chest.titleOf(bossId) }
    setHtmlText(this.lbl_desc, tr('main@guildRewardDesc1', words))
    setListData(this.list, awardsOf(kill))
    // Without `po` the comparison is with undefined and false, which hides the mark just as an
    // empty one does.
    setShownInLayout(this.img_guishu, po?.length > 0)
    const { icon = 0, cShow = 0, name = '' } = getConfig('monster_json', bossId) ?? {}
    this.comp_head.img_head.source = getRoleImage(icon, 'head')!
    this.comp_head.img_bg.source = `head_bg_player_${cShow}_png`
    this.lbl_name.text = tr(name)
  }
}

async function claim({ route, claims, left, titleOf }: BossChest, kill: GuildKill): Promise<void> {
  // Asked before the request, so that nothing is sent when no claims are left.
  if (!left()) {
    tooltipTR('main@noRewardTimes')
    return
  }
  const { bossId, time } = kill
  // Without a proper reply nothing is shown or noted, and the kill stays in the list.
  if (!isReply(await paidRequest(route, { bossId, time }))) return
  UIOpen.openBox(new GuildBossAwardBox(kill, titleOf(bossId)))
  // Read only after the reply, because the block may have changed while the request was under way.
  const claimed = getCache<{ bossId: number; time: number }[]>(claims, 'l', [])
  // One boss can be beaten many times, so only `bossId` and `time` together tell a kill; one that
  // is already noted is not added twice.
  const isKnown = claimed.some((each) => each.bossId === bossId && each.time === time)
  cache.set(claims, { l: isKnown ? claimed : [...claimed, { bossId, time }] })
}
