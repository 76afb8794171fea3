import { tr } from '../../../../framework/data/locale'
import { errorHandler } from '../../../../framework/net/errorHandler'
import { singleton } from '../../../../framework/runtime/singleton'
import { tellMissing } from '../../../core/openers/bundles'
import { whileInSession } from '../../../core/session/onSessionEnd'
import { JinLanModel } from '../../../models/guild/jinLanModel'
import type { BattleId } from '../../../shared/events/guildBattle'
import { GuildBattleData } from './guildBattleData'
import { GuildBattleMainPanel } from './guildBattleMainPanel'
import { jumpto } from './travel'
import { clean, init, onExit } from './upkeep'

/** The ways into the battle of guilds. */
export const GuildBattleManager = {
  init,
  clean,
  jumpto,
  onExit,

  /** Opens its plan: of the battle that is named, or the last one again. */
  async begin(id?: BattleId): Promise<void> {
    init()
    const data = GuildBattleData.Instance
    if (id) data.actType = id
    if (!(await whileInSession(data.getInitData()))) return
    const score = data.dlConf?.guildScore?.[0]?.guildScore
    if (!score) {
      errorHandler(tr('main@actIsEnd'))
      return
    }
    data.endScore = score
    data.guildName = await whileInSession(singleton(JinLanModel).getName())
    GuildBattleMainPanel.show()
  },

  async enter(_map: string): Promise<void> {
    tellMissing()
  },

  /** Back from an arena. */
  onLeave: () => GuildBattleMainPanel.show(),
}
