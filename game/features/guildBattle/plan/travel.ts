import { tr } from '../../../../framework/data/locale'
import { pull, put } from '../../../../framework/runtime/events'
import { functions } from '../../../../framework/runtime/functions'
import { whileInSession } from '../../../core/session/onSessionEnd'
import { screens } from '../../../core/session/screens'
import { leftSeconds } from '../../../core/time/gameDay'
import { FightType } from '../../../shared/fight'
import { withCloudLoading } from '../../../ui/loading/withLoading'
import { lockTouchBriefly } from '../../../ui/views/touchLock'
import { standingIn } from '../../../world/delegates/standingIn'
import { jumpTo } from '../../../world/router/jumpTo'
import { GuildBattleData } from './guildBattleData'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    /** The own health, where the player stands in a battle of guilds. */
    get_my_hp: number
  }
}

/** Milliseconds until clouds have closed, and after which they open whether somebody has arrived or not. */
const [CLOSING, PATIENCE] = [500, 2000]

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
  const map = GuildBattleData.Instance.mapIds[index]!
  lockTouchBriefly()
  const scene = standingIn()
  if (scene?.fightType() === FightType.guildBattle && Number(scene.cId) === map)
    put('unselect_menu_enter_fight', true)
  else await withCloudLoading(travel(`guildBattle_${map}`))
}

async function travel(key: string): Promise<void> {
  await whileInSession(functions.delay(CLOSING))
  await Promise.race([jumpTo(key), functions.delay(PATIENCE)])
}
