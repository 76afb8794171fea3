/*
 * Fills the guild's row with a fixed picture, movie and caption once it is ready, and reads the
 * remaining kills and the boss heads anew on each refresh. New item data, two events and both
 * cache signals for the guild home lead to that same refresh, so the row keeps no numbers of its
 * own.
 */
import type { Image } from '../../../../engine/ui/image'
import type { UIElement } from '../../../../engine/ui/uiElement'
import { onCache, onChange } from '../../../../framework/data/cache'
import { tr } from '../../../../framework/data/locale'
import { put } from '../../../../framework/runtime/events'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { GuildBossList } from '../../../models/bosses/guildBossList'
import { getGuildBossAtkLimit, getGuildBossLeft } from '../../../models/bosses/guildKills'
import { guildHomeKey } from '../../../models/guild/guildHome'
import type { MovieView } from '../../../ui/widgets/movieView'
import { showHeads } from './bossHeads'
import { GUILD_FLOOR } from './floors'

/** The bosses of the guild: what they bring, and how many more it may beat today. */
export class GuildBossKindItem extends Item {
  declare img_place_1: Image
  declare grp_anim: MovieView
  declare lbl_type: Label
  declare lbl_guildTimes: Label
  declare list_boss: List
  declare grp_help: UIElement

  override onReady(): void {
    this.on('refresh_guildboss_list', this.refresh, this)
    this.on('user_lv_change', this.refresh, this)
    for (const hear of [onCache, onChange]) hear(guildHomeKey, this.refresh, this, this.disposeArr)
    // The three parts share one handler: a tap on any of them puts floor 999, and DailyBossPanel
    // answers by loading that floor's pictures and opening the guild map.
    for (const part of ['img_place_1', 'img_bg', 'scroller'])
      this.tap(part, () => put('worldboss_enter_select', GUILD_FLOOR))
    this.tap('btn_guildBoss', () => {
      this.grp_help.visible = !this.grp_help.visible
    })
    this.img_place_1.source = 'box_item_guildDaliyboss_1_png'
    this.grp_anim.file = 'scanboss_1_ske_json'
    this.lbl_type.text = tr('dailyBoss@guildDrop')
  }

  override onDataUpdate(): void {
    this.refresh()
  }

  private refresh(): void {
    // What is left comes first, then the limit: 2 left of 5 reads 2/5.
    this.lbl_guildTimes.text = `${getGuildBossLeft()}/${getGuildBossAtkLimit()}`
    showHeads(this.list_boss, GuildBossList.i.getList())
  }
}
