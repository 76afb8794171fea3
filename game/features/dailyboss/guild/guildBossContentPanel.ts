/*
 * Fills a `BossMap` with the guild's bosses by handing it the list, the way to open a boss and the
 * request as functions. While the map stands, the session value `In_GuildBossMain` is 1, and the
 * list panel's timer leaves the asking to it.
 */
import { onCache } from '../../../../framework/data/cache'
import { put } from '../../../../framework/runtime/events'
import { openScene } from '../../../core/fight/fightScene'
import { getSessionValue, setSessionValue } from '../../../core/session/sessionValues'
import { GuildBossList } from '../../../models/bosses/guildBossList'
import type { TrialBoss } from '../../../models/bosses/trialBoss'
import { FightType } from '../../../shared/fight'
import { BossMap } from '../../../ui/bosses/bossMap'
import { GuildBossInfoBox } from './guildBossInfoBox'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    guildboss_view_init: true
  }
}

/** The wide map on which the guild's bosses stand. */
export class GuildBossContentPanel extends BossMap<TrialBoss> {
  constructor() {
    // A function and not an array, so that each use reads the list as it is at that moment.
    const bosses = () => GuildBossList.i.getList()
    super(
      'GuilddailybossChapter1Skin',
      bosses,
      (boss) => void GuildBossInfoBox.show(boss),
      () => GuildBossList.i.req(bosses().map(({ bossId }) => bossId)),
    )
  }

  override isResting = () => openScene()?.fightType() === FightType.guildDaily

  override onReady(): void {
    super.onReady()
    onCache('GuildBoss.getList', this.refresh, this, this.disposeArr)
    // The info box sends this as it closes, so the map catches up on what it did not ask for
    // meanwhile.
    this.on('guildboss_cache_change', () => this.poll(true))
    setSessionValue('In_GuildBossMain', 1)
    this.poll(true)
    put('guildboss_view_init')
  }

  override onExit(): void {
    super.onExit()
    setSessionValue('In_GuildBossMain', 0)
  }

  /** An open box asks for its boss by itself. */
  override poll(isForced = false): void {
    if (!getSessionValue('In_GuildBossinfo')) super.poll(isForced)
  }
}
