/*
 * Plays one stretch of the guide in the running client against a page game. A member at level 17
 * gets a single guide left to do, logs in again, and the guide's orders are then carried out until
 * no guide is open or active.
 */
import { expect, test } from 'vitest'
import { UI } from '../../../framework/ui/ui'
import { pageGame } from '../../../server/testing/page'
import type { FightPanel } from '../../battle/panel/fightPanel'
import { find, logInAs, setPace, startClient } from '../../boot/login/testing'
import { getPlatform } from '../../boot/platforms/registry'
import { getUserField } from '../../core/player/userField'
import { session } from '../../core/session/currentSession'
import { isGuideActive } from '../../core/session/sessionValues'
import { everyGuide, GuideBit } from '../../shared/guideBits'
import { doAsTold, pause } from './testing'

const game = pageGame('draw')
const isLed = () => getUserField('guide') !== everyGuide || isGuideActive()

test('a member who comes out of the training room is led to the first draw, and free afterwards', async () => {
  await startClient(game)
  const reload = () => void session.reload(true)
  getPlatform().regComponent('reload', { support: true, reload, confirm: reload })
  await setPace(game, 3)
  await logInAs('drawer')
  // Taking one bit from the full set leaves just that guide undone, so isLed stays true until the
  // bit is back.
  const set = { group: 2, guide: everyGuide - GuideBit.chouka, mainTask: { id: 18, do: 0, pg: 0 } }
  await game.control({ player: { uId: getUserField('uId'), grow: 17, set } })
  await session.reload(true)
  await logInAs('drawer')
  const room = await find<FightPanel>('SettlePanel')
  await pause(2000)
  UI.remove(room)
  for (let taps = 0; isLed(); taps++) {
    const did = await doAsTold()
    // A busy machine takes its time over the movies between.
    expect(taps, did).toBeLessThan(240)
    // With 240 taps at half a second each, the loop gives up after two minutes at the earliest.
    await pause(500)
  }
})
