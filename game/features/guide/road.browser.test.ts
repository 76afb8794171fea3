import { beforeAll, expect, test } from 'vitest'
import type { DisplayObject } from '../../../engine/display/displayObject'
import { display } from '../../../framework/runtime/display'
import { UI } from '../../../framework/ui/ui'
import { pageGame } from '../../../server/testing/page'
import { AccountLoginBox } from '../../boot/login/accountLoginBox'
import { find, setPace, startClient, tap } from '../../boot/login/testing'
import { getPlatform } from '../../boot/platforms/registry'
import { getUserField } from '../../core/player/userField'
import { session } from '../../core/session/currentSession'
import { doAsTold, pause, press } from './testing'

const game = pageGame('road')
async function logIn(name: string): Promise<void> {
  const dialog = await find(AccountLoginBox)
  dialog.txt_1.text = name
  dialog.txt_2.text = 'secret1'
  tap((dialog as unknown as { btn_login: DisplayObject }).btn_login)
  await pause(1000)
}

/** Nothing is left to be told: the player has found the main road. */
function isOnTheRoad(): boolean {
  const { id = 0, do: done = 0 } = getUserField('mainTask') ?? {}
  return id > 1 || done > 0
}

/** `minutes` are those of the game. */
async function play(name: string, minutes: number, meanwhile?: () => unknown): Promise<void> {
  const end = Date.now() + minutes * 60_000
  let did = ''
  while (!isOnTheRoad()) {
    if (UI.hasUIComponent(AccountLoginBox)) await logIn(name)
    did = await doAsTold()
    await meanwhile?.()
    expect(Date.now(), `${did}, guides ${getUserField('guide')}`).toBeLessThan(end)
    await pause(300)
  }
}

beforeAll(async () => {
  await startClient(game)
  const reload = () => void session.reload(true)
  getPlatform().regComponent('reload', { support: true, reload, confirm: reload })
  await game.control({ settings: { newRole: 'fresh' } })
  await setPace(game, 4)
})

test('whoever does what the screen says comes from the first picture to the first blow of the first quest', () =>
  play('led', 12))

test('so does he whose answers are lost, and who begins anew after every guide', async () => {
  await session.reload(true)
  const loseAnswers = () =>
    game.control({
      clearFaults: true,
      faults: ['u.f', 'u.z', 'u.a', 'u.l', 'cdn.a'].map((on) => ({ on, kind: 'drop', times: 1 })),
    })
  await loseAnswers()
  let guide: number | undefined
  await play('unlucky', 40, async () => {
    const now = getUserField('guide')
    if (now !== undefined && guide !== undefined && now !== guide) {
      await session.reload(true)
      await loseAnswers()
    }
    guide = now ?? guide
  })
  await game.control({ clearFaults: true })
})

test('whoever taps anywhere for five minutes can go on as told', async () => {
  await session.reload(true)
  const end = Date.now() + 5 * 60_000
  for (let tap = 0; Date.now() < end; tap++) {
    if (UI.hasUIComponent(AccountLoginBox)) await logIn('wild')
    await press((tap * 463.5) % display.stageW, (tap * 1003.7) % display.stageH)
    await pause(200)
  }
  await play('wild', 20)
})
