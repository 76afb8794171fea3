/*
 * Checks the order of steps when a fight is asked for while the player stands in another scene.
 * The stubs and the listener each push a word into one shared list, which is compared together
 * with the answer of fightAway. Events and session values are the real ones, while the replay
 * panel, the network and some views are replaced.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { on, put } from '../../../framework/runtime/events'
import { screens } from '../../core/session/screens'
import { setSessionValue } from '../../core/session/sessionValues'
import { changePlayer, playAs, useTexts } from '../../core/testing'
import { setServerTime } from '../../core/time/serverClock'
import { FightType } from '../../shared/fight'
import { FightDelegate } from '../../world/delegates/fightDelegate'
import { setLeaveLock } from '../../world/router/leaveLocks'
import { fightAway } from './fightAway'

/**
 * Calls of vi.mock are lifted above the imports, so the list their factories use is made just as
 * early.
 */
const seen = vi.hoisted(() => [] as string[])
// Empty modules keep the socket, the requests and the views from being loaded along with
// fightAway.
vi.mock('../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../engine/net/httpRequest', () => ({}))
vi.mock('../../../framework/ui/ui', () => ({ UI: {} }))
vi.mock('../../ui/views/killConfirmBox', () => ({}))
vi.mock('../../ui/views/touchLock', () => ({}))
vi.mock('../../world/firstView/firstViewMissionEntrance', () => ({}))
vi.mock('./fightReplayPanel', () => ({
  FightReplayPanel: {
    show(_type: unknown, _reply: unknown, finish: (close: () => void) => void) {
      seen.push('played')
      finish(() => seen.push('closed'))
    },
  },
}))

// Plays the part of the scene: it clears `in_fight` first and only then announces that the scene
// has been left.
on('fight_force_leave', () => {
  seen.push('left')
  setSessionValue('in_fight', null)
  put('leave_fight_scene')
})

const record = { fightResult: { ps: [], ms: [], isWin: true } }
const fight = (answer: unknown) =>
  fightAway(
    async () => {
      seen.push('asked')
      return answer
    },
    FightType.broFight,
    (_reply, close) => close(),
  )

beforeEach(() => {
  changePlayer()
  playAs({ uId: 5 })
  setServerTime(1000)
  useTexts()
  screens.tooltip = (text) => void seen.push(text)
  // Emptied in place, because the stubs and the listener hold on to this very array.
  seen.length = 0
  const scene = new FightDelegate()
  scene.fightType = () => FightType.worldboss
  setSessionValue('in_fight', scene)
})

test('a fight elsewhere is asked for once the scene is left; a refused one plays nothing', async () => {
  expect([await fight(record), seen]).toEqual([true, ['left', 'asked', 'played', 'closed']])
  seen.length = 0
  // The first call has already cleared `in_fight`, so nothing is left this time and 'asked' stands
  // alone.
  expect([await fight(false), seen]).toEqual([false, ['asked']])
})

test('whoever is held in his scene hears it, and no fight is asked for', async () => {
  setLeaveLock(1009)
  // The text comes from the tooltip stub; as the sole entry it shows that the scene was not left
  // and the request was never made.
  expect([await fight(record), seen]).toEqual([false, [expect.stringContaining('战斗中')]])
  setLeaveLock(0)
})
