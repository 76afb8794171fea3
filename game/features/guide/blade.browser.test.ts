/*
 * Plays through the guides about sword skins as a player would, following each instruction until
 * he is free.
 */
import { expect, test } from 'vitest'
import { on } from '../../../framework/runtime/events'
import { pageGame } from '../../../server/testing/page'
import { logInAs, setPace, startClient } from '../../boot/login/testing'
import { getPlatform } from '../../boot/platforms/registry'
import { getUserField } from '../../core/player/userField'
import { session } from '../../core/session/currentSession'
import { isGuideActive } from '../../core/session/sessionValues'
import { everyGuide, GuideBit } from '../../shared/guideBits'
import { doAsTold, pause } from './testing'

const game = pageGame('blade')
const { chouka, armSkin1, armSkin2 } = GuideBit

test('whoever is led to the vault of swords wears a skin, and is free once he has struck its stones', async () => {
  await startClient(game)
  const reload = () => void session.reload(true)
  getPlatform().regComponent('reload', { support: true, reload, confirm: reload })
  await setPace(game, 3)
  await logInAs('blader')
  // Taking away single bits leaves the others of everyGuide set, so just these three guides differ
  // from the rest.
  const set = { guide: everyGuide - chouka - armSkin1 - armSkin2, mainTask: { id: 11, do: 0, pg: 0 } }
  await game.control({ player: { uId: getUserField('uId'), grow: 11, set } })
  // The player was changed on the server, so the session is reloaded and he logs in again.
  await session.reload(true)
  // A guide may begin while the home still comes.
  let wasLed = false
  const listener = on('is_guiding', (isGuiding) => {
    wasLed ||= isGuiding
  })
  await logInAs('blader')
  // Three things must come together to end the loop: task 12 is reached, no guide is active, and
  // one has been seen.
  for (let taps = 0; getUserField('mainTask').id < 12 || isGuideActive() || !wasLed; taps++) {
    const did = await doAsTold()
    // A guide that gets stuck fails here after 100 steps, with the last step as the message.
    expect(taps, did).toBeLessThan(100)
    await pause(500)
  }
  listener.dispose()
  expect(getUserField('armSkin')).toBeGreaterThan(0)
})
