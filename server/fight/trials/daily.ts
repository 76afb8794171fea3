import { FightType } from '../../../game/shared/fight'
import { dailyTrials } from '../../../game/shared/trials'
import { useDailyFight } from '../../features/trials'
import { areaOf } from '../../world/areas'
import { join } from '../chapters/common'
import { isBoss } from '../fighters'
import { type Place, places, type SceneScript } from '../place'
import { checkLevel, coolings, trialOf, trialPlace, trialShares } from './common'
import { ranked } from './ranked'

const RETURN = 180
/** The last kind shows who has done most; he wins no more for it. */
const RANKED = 4

places.dailyFb = ({ player }, cId) => dailyPlace(cId, player.i.sId)

/** A boss whom everybody of an area meets, as often as he likes; rewards are counted. */
export function dailyPlace(cId: number, sId: number): Place {
  const row = trialOf(dailyTrials, cId)
  const sceneId = `dailyFb_${cId}`
  const ranks = row.type === RANKED ? [ranked('rankPsList', ({ id }) => id, false)] : []
  return {
    ...trialPlace(row),
    key: `${sId} ${sceneId}`,
    sceneId,
    sId,
    type: FightType.dailyBoss,
    reborns: row.alive!,
    revive: RETURN,
    inspire: 1,
    reminds: { type: 'dailyFb' },
    admits: (player) => checkLevel(player, row),
    shares: (kill) => trialShares(kill, row, () => (player) => useDailyFight(player, row.type)),
    script: join(coolings, notesKiller, ...ranks),
  }
}

const notesKiller: SceneScript = {
  fell({ world, place }, dead, by) {
    if (isBoss(dead) && by) areaOf(world!, place.sId!).lastKillers[place.sceneId] = by.name ?? ''
  },
}
