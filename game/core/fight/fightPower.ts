import { cache } from '../../../framework/data/cache'
import { FightType } from '../../shared/fight'
import { FunKey } from '../../shared/funKey'
import { FunUnlockManager } from '../gates/funUnlock'
import { isReply, socketRequest } from '../net/requests'
import { getUserField } from '../player/userField'
import { getSessionValue, setSessionValue } from '../session/sessionValues'
import { kindOf } from './fightKinds'
import { openScene, type SceneOfFight } from './fightScene'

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
    void socketRequest<object>('lgb.e')
    return true
  }
  const { hearsPower } = kindOf(type)
  if (hearsPower) void scene.fpChange?.()
  return hearsPower === 'attributes'
}

async function refreshOwnAttributes(): Promise<void> {
  if (!FunUnlockManager.i.isOpen(FunKey.guild)) return
  const reply = await socketRequest('f.b', { fId: getUserField('uId') })
  if (isReply(reply)) cache.set('MyAttrs', reply)
}
