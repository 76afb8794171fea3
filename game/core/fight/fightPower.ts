import { cache } from '../../../framework/data/cache'
import { FightType } from '../../shared/fight'
import { FunKey } from '../const/funKey'
import { FunUnlockManager } from '../gates/funUnlock'
import { isReply, socketRequest } from '../net/requests'
import { getUserField } from '../player/userField'
import { getSessionValue, setSessionValue } from '../session/sessionValues'
import { openScene, type SceneOfFight } from './fightScene'

/** Which scenes hear of a new power; with true the own attributes are asked for as well. */
const listening: { readonly [Type in FightType]?: boolean } = {
  [FightType.worldboss]: true,
  [FightType.worldbossServer]: true,
  [FightType.dailyBoss]: true,
  [FightType.bloodBattle]: true,
  [FightType.crossToken]: true,
  [FightType.heroLand]: true,
  [FightType.guildDaily]: true,
  [FightType.lunjian]: true,
  [FightType.city]: false,
  [FightType.group]: false,
  [FightType.cityWar]: false,
  [FightType.groupWar]: false,
  [FightType.peace]: false,
  [FightType.visitCapital]: false,
  [FightType.guildBattle]: false,
  [FightType.tombBoss]: false,
}

/** Tells the scene the player stands in when the own power has changed since it last heard of it, or in any case. */
export function syncFightPower(force = false): void {
  const scene = openScene()
  if (!scene) return
  const power = getUserField('fp')
  if (getSessionValue('wb_fp') === power && !force) return
  console.log('离开期间战力变化', power)
  setSessionValue('wb_fp', power)
  if (tell(scene)) void refreshOwnAttributes()
}

/** True when the own attributes are to be asked for. */
function tell(scene: SceneOfFight): boolean {
  const type = scene.fightType()
  // Only the inner level of the guild's home has somebody to fight.
  if (type === FightType.guildBoss && scene.isIn()) {
    void socketRequest('lgb.e')
    return true
  }
  const known = listening[type]
  if (known !== undefined) void scene.fpChange?.()
  return known === true
}

async function refreshOwnAttributes(): Promise<void> {
  if (!FunUnlockManager.i.isOpen(FunKey.guild)) return
  const reply = await socketRequest('f.b', { fId: getUserField('uId') })
  if (isReply(reply)) cache.set('MyAttrs', reply)
}
