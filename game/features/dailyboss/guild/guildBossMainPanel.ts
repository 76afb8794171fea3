/*
 * Frames the guild's boss map as a full-screen view, sets where it starts to scroll and handles
 * the two ways out. Closing clears the remembered map and announces the exit, while losing the
 * guild jumps away.
 */
import type { Group } from '../../../../engine/ui/group'
import type { Scroller } from '../../../../engine/ui/scroller'
import { put } from '../../../../framework/runtime/events'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import { getUserField } from '../../../core/player/userField'
import { setSessionValue } from '../../../core/session/sessionValues'
import { spreadMap } from '../../../ui/bosses/eventBossMap'
import { FullViewBehavior } from '../../../ui/views/fullViewBehavior'
import { jumpTo } from '../../../world/router/jumpTo'
import { GuildBossContentPanel } from './guildBossContentPanel'

/** The map begins with its middle. */
const START = 220

/** The map of the guild's bosses, over the whole screen. */
export class GuildBossMainPanel extends UIComponent {
  declare commonBg: Scroller
  declare grp: Group
  declare btn_left: Button
  declare btn_right: Button

  constructor() {
    super()
    this.name = 'GuildBossMainPanel'
    this.skinName = 'FullguildDailybossSkin'
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    const map = new GuildBossContentPanel()
    // The map sends this event at the end of its own `onReady`, so `spreadMap` gets the name
    // before the map is added.
    spreadMap(this, map, 'guildboss_view_init')
    this.on('user_guild_change', () => getUserField('guildId') || void jumpTo('none'))
    this.tap('btn_close', this.close, this)
    this.grp.addChild(map)
    this.commonBg.viewport!.scrollH = START
  }

  private close(): void {
    // `GuildBossFightPanel` stores its floor under this key; 0 clears it before the exit is
    // announced.
    setSessionValue('guildDailyFight', 0)
    put('worldboss_exit_select')
  }
}
