import { tr } from '../../../../framework/data/locale'
import { pull } from '../../../../framework/runtime/events'
import { screens } from '../../../core/session/screens'
import { leftSeconds } from '../../../core/time/gameDay'
import { travel } from '../../../scenes/event/travel'
import { FightType } from '../../../shared/fight'
import { GuildBattleData } from './guildBattleData'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    /** The own health, where the player stands in a battle of guilds. */
    get_my_hp: number
  }
}

const isDead = () => (pull('get_my_hp') ?? 1) <= 0

/** Why the player cannot go to a map now. The first one takes the dead as well. */
function whyNot(index: number): string | undefined {
  const data = GuildBattleData.Instance
  if (index !== 0 && isDead()) return tr('guildBattle@tip8')
  if (!data.guildName) return tr('main@needGuild')
  const time = leftSeconds(data.mapCd(data.mapIds[index]!))
  return time > 0 ? tr('main@cding', { time }) : undefined
}

/** To one of the battle's maps, by its place in their list. */
export async function jumpto(index: number): Promise<void> {
  const refusal = whyNot(index)
  if (refusal) {
    screens.tooltip(refusal)
    return
  }
  await travel('guildBattle', FightType.guildBattle, GuildBattleData.Instance.mapIds[index]!)
}
