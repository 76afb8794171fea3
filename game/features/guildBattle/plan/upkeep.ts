/*
 * Makes the battle's one upkeep object, with a check that holds while the main panel is open or
 * the player is in one of its scenes.
 */
import { UI } from '../../../../framework/ui/ui'
import { isInGuildBattleScene } from '../../../core/fight/fightScene'
import { EventUpkeep } from '../../../scenes/event/upkeep'

export const upkeep = new EventUpkeep(
  'guildBattle',
  () => UI.hasUIComponent('GuildBattleMainPanel') || isInGuildBattleScene(),
)
