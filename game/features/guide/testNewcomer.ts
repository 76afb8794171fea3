/*
 * Takes a new player from the start of the client to the main road, for tests in a browser.
 * `welcomeNewcomers` comes first, as it starts the client and sets its pace; `findRoad` then logs
 * in when asked and does what the screen says, round after round, until the main task shows
 * progress or the time is up.
 */
import { expect } from 'vitest'
import type { DisplayObject } from '../../../engine/display/displayObject'
import { UI } from '../../../framework/ui/ui'
import { AccountLoginBox } from '../../boot/login/accountLoginBox'
import { find, setPace, startClient, type TestGame, tap } from '../../boot/login/testing'
import { getPlatform } from '../../boot/platforms/registry'
import { getUserField } from '../../core/player/userField'
import { session } from '../../core/session/currentSession'
import { doAsTold, pause } from './testing'

/** The whole client four times as fast, for players who have never been here. */
export async function welcomeNewcomers(game: TestGame): Promise<void> {
  await startClient(game)
  const reload = () => void session.reload(true)
  getPlatform().regComponent('reload', { support: true, reload, confirm: reload })
  await game.control({ settings: { newRole: 'fresh' } })
  await setPace(game, 4)
}

export async function logInIfAsked(name: string): Promise<void> {
  if (!UI.hasUIComponent(AccountLoginBox)) return
  const dialog = await find(AccountLoginBox)
  dialog.txt_1.text = name
  dialog.txt_2.text = 'secret1'
  tap((dialog as unknown as { btn_login: DisplayObject }).btn_login)
  await pause(1000)
}

/** Nothing is left to be told: the player has found the main road. */
function isOnTheRoad(): boolean {
  const { id = 0, do: done = 0 } = getUserField('mainTask') ?? {}
  // The first task, untouched, is not enough: { id: 1, do: 0 } gives false, { id: 1, do: 1 } and {
  // id: 2 } give true. A missing record counts as 0 and 0.
  return id > 1 || done > 0
}

/** `minutes` are those of the game. */
export async function findRoad(name: string, minutes: number, meanwhile?: () => unknown): Promise<void> {
  const end = Date.now() + minutes * 60_000
  let did = ''
  while (!isOnTheRoad()) {
    await logInIfAsked(name)
    did = await doAsTold()
    await meanwhile?.()
    // Checked in each round, so a stuck guide fails with the last thing that was tapped.
    expect(Date.now(), `${did}, guides ${getUserField('guide')}`).toBeLessThan(end)
    await pause(300)
  }
}
