import { beforeAll, test } from 'vitest'
import { display } from '../../../framework/runtime/display'
import { pageGame } from '../../../server/testing/page'
import { pause, press } from './testing'
import { findRoad, logInIfAsked, welcomeNewcomers } from './testNewcomer'

const game = pageGame('wild')

beforeAll(() => welcomeNewcomers(game))

// The game's time stands still while the machine is busy with others, so the wait is long, and `findRoad` says what is stuck.
test('whoever taps anywhere for five minutes can go on as told', { timeout: 900_000 }, async () => {
  const end = Date.now() + 5 * 60_000
  for (let tap = 0; Date.now() < end; tap++) {
    await logInIfAsked('wild')
    await press((tap * 463.5) % display.stageW, (tap * 1003.7) % display.stageH)
    await pause(200)
  }
  await findRoad('wild', 20)
})
