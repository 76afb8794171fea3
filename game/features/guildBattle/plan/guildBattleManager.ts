/*
 * Gathers the calls by which other code opens the battle's plan, goes to one of its maps and comes
 * back. The plan's opening loads the battle data and leaves the score to reach and the guild's
 * name in the shared GuildBattleData. Entering a map reads the list of maps and the group from
 * that same instance, and notes the current map there once visit has called back.
 */
import { tr } from '../../../../framework/data/locale'
import { put } from '../../../../framework/runtime/events'
import { singleton } from '../../../../framework/runtime/singleton'
import { UIEvents } from '../../../core/const/events'
import { whileInSession } from '../../../core/session/onSessionEnd'
import { screens } from '../../../core/session/screens'
import { JinLanModel } from '../../../models/guild/jinLanModel'
import { visit } from '../../../scenes/cross/crossPanel'
import { type BattleId, PEACE_MAP } from '../../../shared/events/guildBattle'
import { closeAllPanels } from '../../../ui/views/topView'
import { gbd } from '../scenes/guildBattleDelegate'
import { GuildBattleFightScene } from '../scenes/guildBattleFightScene'
import { GuildBattlePeaceScene } from '../scenes/guildBattlePeaceScene'
import { GuildBattleData } from './guildBattleData'
import { GuildBattleMainPanel } from './guildBattleMainPanel'
import { jumpto } from './travel'
import { upkeep } from './upkeep'

/** The ways into the battle of guilds. */
export const GuildBattleManager = {
  init: () => upkeep.init(),
  clean: () => upkeep.clean(),
  onExit: () => upkeep.onExit(),
  jumpto,

  /** Opens its plan: of the battle that is named, or the last one again. */
  async begin(id?: BattleId): Promise<void> {
    upkeep.init()
    const data = GuildBattleData.Instance
    if (id) data.actType = id
    if (!(await whileInSession(data.getInitData()))) return
    // Only the first entry of the first row counts. A missing score or one of 0 is taken as the
    // end of the event, and the plan stays shut.
    const score = data.dlConf?.guildScore?.[0]?.guildScore
    if (!score) {
      screens.tooltip(tr('main@actIsEnd'))
      return
    }
    data.endScore = score
    data.guildName = await whileInSession(singleton(JinLanModel).getName())
    GuildBattleMainPanel.show()
  },

  /** Into a map, once its player stands nowhere else. */
  async enter(map: string | number): Promise<void> {
    const data = GuildBattleData.Instance
    const cId = Number(map)
    // The list holds numbers and includes compares strictly, so an id that came as text has to be
    // converted first. An id that is not in the list is dropped without a word.
    if (!data.mapIds.includes(cId)) return
    const groupId = data.serverData?.l[cId]?.gId ?? 0
    // Handed to visit as a callback: until it runs, the panels stay open and curMapId keeps its
    // old value.
    const entered = () => {
      closeAllPanels()
      put(UIEvents.unselect_menu_enter_fight, false, 'guildBattle')
      data.curMapId = cId
    }
    await visit(
      cId === PEACE_MAP ? GuildBattlePeaceScene : GuildBattleFightScene,
      gbd(),
      { cId, groupId },
      entered,
    )
  },

  /** Back from an arena. */
  onLeave: () => GuildBattleMainPanel.show(),
}
