import { expect, vi } from 'vitest'
import type { DisplayObject } from '../../../engine/display/displayObject'
import { Stage } from '../../../engine/display/stage'
import { TouchEvent } from '../../../engine/display/touch'
import type { Label } from '../../../engine/text/label'
import { loadingMask } from '../../../framework/net/loadingMask'
import type { NetworkEntry } from '../../../framework/runtime/hooks'
import { UI } from '../../../framework/ui/ui'
import type { UIComponent } from '../../../framework/ui/uiComponent'
import { deployment } from '../config/deployment'
import { ChunkLoaders } from '../entry/chunkLoaders'
import { SessionManager } from '../session/sessionManager'
import { AccountLoginBox } from './accountLoginBox'
import { LoginScene } from './loginScene'

/** The game server that a test file plays against. */
export interface TestGame {
  url: string
  control(command: { clock?: { speed: number }; settings?: { newRole: 'fresh' } }): Promise<unknown>
}

type View<T extends UIComponent> = new () => T

/** What the whole client takes for a step on a machine that is busy with much else. */
export const limit = { timeout: 40_000, interval: 20 }
const stepMs = 10
let pace = 1

/** Timers, clock and date of the page go on by steps of the test's own. */
function driveTime(): void {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'performance', 'Date'], now: Date.now() })
  setInterval(() => pace && vi.advanceTimersByTime(stepMs * pace), stepMs)
}

/** That many times as fast, for the server as well; 0 stops the client until the test moves it. */
export async function setPace(game: TestGame, speed: number): Promise<void> {
  pace = speed
  await game.control({ clock: { speed } })
}

/** On a busy machine the first page to ask waits long for the sources, and the client would take that for a lost network. */
const loadCode = () =>
  Promise.all([
    ChunkLoaders.loadMainModule(),
    import('../entry/bootstrap'),
    import('../../core/installCore'),
    import('../../ui/installUi'),
    import('.'),
    ChunkLoaders.loadHomeModule(),
  ])

/** The client as `openClient` opens it, with its time in the test's hands. */
export async function startClient(game: TestGame): Promise<void> {
  await loadCode()
  driveTime()
  await openClient(game)
}

/** The whole client in the test's page, against that game server, up to the first dialog. */
export async function openClient(game: TestGame): Promise<void> {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  localStorage.clear()
  deployment.loginServers.main = game.url
  deployment.userCentre = `${game.url}/user-center/`
  const host = document.createElement('div')
  // Small, since there is much to draw and nobody looks.
  host.style.cssText = 'position:fixed;left:0;top:0;width:75px;height:133px'
  document.body.append(host)
  const [{ Main }] = await loadCode()
  const stage = await Stage.create({ host })
  stage.root.addChild(new Main())
  await vi.waitFor(() => {
    // The client takes a busy machine for a lost network too, and asks.
    const question = UI.getUIComponent<UIComponent & { yesBtn: DisplayObject }>('ConfirmSkin')
    if (question?.isEnter) tap(question.yesBtn)
    expect(UI.hasUIComponent(AccountLoginBox)).toBe(true)
  }, limit)
  await find(AccountLoginBox)
}

export function find<T extends UIComponent>(view: View<T> | string): Promise<T> {
  return vi.waitFor(() => {
    const found = UI.getUIComponent<T>(view)
    if (!found?.isSetSkin || !found.isEnter)
      throw new Error(`no ${typeof view === 'string' ? view : view.name}`)
    return found
  }, limit)
}

export function tap(target: DisplayObject): void {
  target.dispatchEvent(new TouchEvent(TouchEvent.TAP, true))
}

/** Into the dialog for name and password. */
export async function logIn(uName: string, uPass = 'secret1'): Promise<void> {
  const dialog = await find(AccountLoginBox)
  dialog.txt_1.text = uName
  dialog.txt_2.text = uPass
  tap((dialog as unknown as { btn_login: DisplayObject }).btn_login)
}

/** What anybody does who looks at the screen: says yes to whatever is asked, logs in, enters. False where nothing asks for it. */
export function followLogin(uName: string): boolean {
  const question = UI.getUIComponent<UIComponent & { yesBtn?: DisplayObject }>('ConfirmSkin')
  const dialog = UI.getUIComponent(AccountLoginBox)
  const scene = UI.getUIComponent(LoginScene)
  if (question?.yesBtn) tap(question.yesBtn)
  else if (dialog?.isEnter && dialog.isSetSkin) void logIn(uName)
  else if (scene?.isSetSkin && scene.visible && scene.grp_login.visible) tap(scene.enterGame)
  else return false
  return true
}

/** From the dialog for name and password to the player's home. */
export async function logInAs(uName: string): Promise<void> {
  await logIn(uName)
  tap((await find(LoginScene)).enterGame)
  await vi.waitFor(() => expect(SessionManager.inGame && !UI.hasUIComponent(LoginScene)).toBe(true), limit)
  await findHome()
}

/** The first screen, which is a bundle above the login: its menu with the player's name. */
export async function findHome(): Promise<UIComponent & { lbl_name: Label }> {
  const { MenuView, ProfileView } = await ChunkLoaders.loadHomeModule()
  await find(MenuView)
  return find(ProfileView)
}

/** The page's one view over slow requests stays once it has come: who compares what is left brings it first. */
export async function waitUnderMask(meanwhile: () => Promise<unknown>): Promise<void> {
  const slow = { reqId: -1, route: { route: 'slow' }, opts: { mask: true } } as unknown as NetworkEntry
  loadingMask.onRequest(slow)
  // It comes with the next frame, for which a busy machine takes its time.
  await vi.waitFor(() => expect(loadingMask).toHaveProperty('view.visible', true))
  await meanwhile()
  loadingMask.onComplete(slow)
}
