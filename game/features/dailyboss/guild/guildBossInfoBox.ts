/*
 * Shows one guild boss before the fight and leads into its scene. `show` opens the box through
 * `openInfoBox`, the constructor gives the base its texts, awards and cache blocks, and
 * `challenge` decides whether the player may go. The map behind does not poll while
 * `In_GuildBossinfo` is set, so leaving the box tells it to ask again.
 */
import { tr } from '../../../../framework/data/locale'
import { put } from '../../../../framework/runtime/events'
import { UI } from '../../../../framework/ui/ui'
import type { Button } from '../../../../framework/ui/widgets/button'
import { getUserField } from '../../../core/player/userField'
import { screens } from '../../../core/session/screens'
import { setShownInLayout } from '../../../core/view/layout'
import { GuildBossList } from '../../../models/bosses/guildBossList'
import { getGuildBossAtkLimit, getGuildBossLeft } from '../../../models/bosses/guildKills'
import type { TrialBoss } from '../../../models/bosses/trialBoss'
import { DailyBossPropItem, markedFirst, sortAwards } from '../../../ui/bosses/bossAwards'
import { BossInfoBox, openInfoBox } from '../../../ui/bosses/bossInfoBox'
import { jumpTo } from '../../../world/router/jumpTo'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    /** The map of the guild's bosses is to be looked at anew. */
    guildboss_cache_change: true
  }
}

/** One of the bosses for whom guilds fight. */
export class GuildBossInfoBox extends BossInfoBox {
  declare btn_buy: Button

  static async show(boss: TrialBoss | undefined): Promise<void> {
    // Comes first, so that two boxes never stand together; with no boss the call only closes the
    // old one.
    UI.remove('GuildBossInfoBox')
    if (boss) await openInfoBox(GuildBossList.i, () => new GuildBossInfoBox(boss))
  }

  constructor(boss: TrialBoss) {
    const { c: row } = boss
    super(boss, {
      skin: 'DailyBossInfoSkin',
      title: tr('main@guildDaily_name'),
      levels: tr('dailyBoss@enter_lv', { lv: row.lv }),
      tip: tr('dailyBoss@guildTip'),
      ground: 'bg_dailyGuildboss_battle_1_jpg',
      awards: sortAwards(row.showAwards ?? [], markedFirst),
      cell: DailyBossPropItem,
      pause: 1000,
      blocks: ['GuildBoss.getList', 'GuildBoss.gInfo'],
      flag: 'In_GuildBossinfo',
    })
    this.name = 'GuildBossInfoBox'
  }

  override onReady(): void {
    super.onReady()
    // The daily boss box uses the same skin and sells fights with this button; here it has no
    // handler.
    setShownInLayout(this.btn_buy, false)
    // Only the loss of the guild closes the box; a change that leaves a guild id does not.
    this.on('user_guild_change', () => getUserField('guildId') || UI.remove(this))
  }

  override onExit(): void {
    super.onExit()
    put('guildboss_cache_change')
  }

  protected override ask(): Promise<unknown> {
    return GuildBossList.i.req([this.boss.id])
  }

  protected override leftFights(): string {
    return `${getGuildBossLeft()}/${getGuildBossAtkLimit()}`
  }

  protected override async challenge(): Promise<void> {
    const { boss } = this
    if (boss.isLock(true)) return
    // With nothing left the player may still go in, but only after a yes. The box can close while
    // the question stands, so `isEnter` is read after the answer.
    if (!getGuildBossLeft()) {
      const question = { title: 'common@tip', text: 'dailyBoss@guildNoTimes', showClose: true }
      if ((await screens.confirm(question)) !== 'yes' || !this.isEnter) return
    }
    // A refused jump leaves the box open, and the player can choose again.
    if ((await jumpTo(boss.sceneId)) !== 'refused') UI.remove(this)
  }
}
