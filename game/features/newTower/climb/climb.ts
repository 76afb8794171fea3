import { put } from '../../../../framework/runtime/events'
import { singleton } from '../../../../framework/runtime/singleton'
import { UI } from '../../../../framework/ui/ui'
import { fightAway } from '../../../battle/replay/fightAway'
import type { FightReply } from '../../../battle/replay/fightReplayDelegate'
import { FightReplayPanel } from '../../../battle/replay/fightReplayPanel'
import { singly } from '../../../core/net/requests'
import { checkDayChange } from '../../../core/player/dayChange'
import { lockedRequest } from '../../../core/player/lockedRequest'
import { UserInfoService } from '../../../core/player/userInfoService'
import { inSession } from '../../../core/session/onSessionEnd'
import { screens } from '../../../core/session/screens'
import { type FightAward, FightType } from '../../../shared/fight'
import { LAST_FLOOR, STAGES, stageOf } from '../../../shared/tower'
import type { TowerFloor } from '../../../shared/world/tower'
import { closed } from '../../../ui/growth/closed'
import { TowerBossDetailBox } from './towerBossDetailBox'
import { TowerResultPanel } from './towerResultPanel'

/** A fight for a floor. `isTowerFight`: there is another one above it. */
export interface Climb extends FightReply {
  awds?: FightAward[]
  isTowerFight?: boolean
}

/** Shows who keeps the floor; whoever wants to fights him, and those above him as long as he wins and goes on. */
export const startClimb = singly(async (row: TowerFloor, left: () => void) => {
  const box = UI.openBox(new TowerBossDetailBox(row))
  await closed(box)
  if (box.ok && !checkDayChange()) await fight(row.id, left)
})

/** What the fight has brought besides is told when nobody fights any more, however the player has left it. */
const record: Pick<typeof FightReplayPanel, 'show'> = {
  show(...args) {
    const panel = FightReplayPanel.show(...args)
    panel.exit(inSession(() => singleton(UserInfoService).lockChange(false)))
    return panel
  },
}

async function fight(floor: number, left: () => void): Promise<void> {
  const ask = async () => {
    left()
    const reply = await lockedRequest('dy.d', { cId: floor })
    return reply && Object.assign(reply, { towerFloor: floor, isTowerFight: floor < LAST_FLOOR })
  }
  await fightAway(
    ask,
    FightType.tower,
    (reply, close) => {
      const result = UI.openBox(new TowerResultPanel(), reply)
      result.exit(
        inSession(() => {
          close()
          const goesOn = result.fightAgain && stageOf(floor) !== STAGES && !checkDayChange()
          if (!goesOn) {
            put('leave_fight', FightType.tower)
            return
          }
          screens.lockTouchBriefly()
          void fight(floor + 1, left)
        }),
      )
    },
    record,
  )
}
