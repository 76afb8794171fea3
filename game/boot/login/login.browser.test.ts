/*
 * Plays the way into the game against a test server that fails on demand, and checks what the
 * player is told and that the next try gets in. The failure tests restart the login, set their
 * faults before typing the account, answer the dialog and go in again. Client, server and stored
 * login are shared by the whole run, so some tests begin in the game that the one before them left
 * open.
 */
import { afterAll, beforeAll, describe, expect, test, vi } from 'vitest'
import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Label } from '../../../engine/text/label'
import { getSocket } from '../../../framework/net/socket'
import { UI } from '../../../framework/ui/ui'
import type { UIComponent } from '../../../framework/ui/uiComponent'
import { pageGame } from '../../../server/testing/page'
import { socketRequest } from '../../core/net/requests'
import { session } from '../../core/session/currentSession'
import { ChunkLoaders } from '../entry/chunkLoaders'
import { getPlatform } from '../platforms/registry'
import { SessionManager } from '../session/sessionManager'
import { LoginScene } from './loginScene'
import { find, findHome, followLogin, limit, logIn, openClient, tap } from './testing'

const game = pageGame('login')
type Fault = NonNullable<Parameters<typeof game.control>[0]['faults']>[number]
/**
 * Stands in for the platform's page reload, which would otherwise end the test run; here the calls
 * are only counted.
 */
const reloadPage = vi.fn()

async function enter(): Promise<void> {
  tap((await find(LoginScene)).enterGame)
}

/** The player's name at the top of the home screen, once nothing lies over it. */
async function home(timeout = limit.timeout): Promise<string> {
  await vi.waitFor(() => expect(SessionManager.inGame && !UI.hasUIComponent(LoginScene)).toBe(true), {
    timeout,
  })
  return (await findHome()).lbl_name.text
}

/** Reads the question on the screen and answers it. */
async function answer(): Promise<string> {
  const dialog = await find<UIComponent & { textLabel: Label; yesBtn: DisplayObject }>('ConfirmSkin')
  const { text } = dialog.textLabel
  tap(dialog.yesBtn)
  // Waits until this dialog is gone or another has taken its place, so that a following answer()
  // cannot read the same question twice.
  await vi.waitFor(() => expect(UI.getUIComponent('ConfirmSkin')).not.toBe(dialog))
  return text
}

/**
 * Clearing first keeps faults that an earlier test did not use up out of this one. Called without
 * arguments it only clears.
 */
const fail = (...faults: Fault[]) => game.control({ clearFaults: true, faults })

beforeAll(async () => {
  await openClient(game)
  getPlatform().regComponent('reload', { support: true, reload: reloadPage, confirm: () => {} })
})

afterAll(() => localStorage.clear())

describe('a player without options', () => {
  test('is in the game after name and password, and back in it with one tap', async () => {
    await logIn('lin')
    const name = await home()
    expect(name).not.toBe('')
    // Without true the account is kept, so the server scene comes without the dialog for name and
    // password.
    await session.reload()
    await enter()
    expect(await home()).toBe(name)
  })

  test('finds nothing of the one who played before', async () => {
    // Reads the name from the game that the test before left running, so it has to come before the
    // reload.
    const before = await home()
    await session.reload(true)
    await logIn('wu')
    expect(await home()).not.toBe(before)
  })
})

describe('a failure is told, and the next try leads into the game', () => {
  // Fails once only, so that the second try of the same request goes through.
  const refused = (on: string, status: number): Fault => ({ on, kind: 'status', status, times: 1 })

  // A status with a text of its own is told by that text. A dropped request has none, so the
  // player reads which step failed: the server list for the two login requests, the socket for
  // g.enter.
  test.each<[Fault, string]>([
    [refused('login.php', 1001), '用户名或密码错误'],
    [refused('center/login', 7), '服务器维护中，请稍后再来'],
    [refused('center/login', 8), '您的账号已被封停，如有疑问请联系客服'],
    [refused('center/login', 3), '登录已失效，请重新登录'],
    [refused('center/login', 4), '您的账号已在其他设备登录'],
    [refused('center/login', 9), '连接已过期，请重新登录'],
    [{ on: 'login.php', kind: 'drop', times: 1 }, '获取区服列表失败'],
    [{ on: 'center/login', kind: 'drop', times: 1 }, '获取区服列表失败'],
    [{ on: 'socket', kind: 'refuse', times: 1 }, 'websocket初始化失败'],
    [{ on: 'socket', kind: 'close', times: 1 }, 'websocket初始化失败'],
    [{ on: 'g.enter', kind: 'drop', times: 1 }, 'websocket初始化失败'],
    [{ on: 'socket', kind: 'blackHole', times: 1 }, '请求超时'],
    [refused('g.enter', 7), '服务器维护中，请稍后再来'],
    [refused('g.enter', 8), '您的账号已被封停，如有疑问请联系客服'],
    [refused('g.enter', 1023), '角色存档已损坏'],
    [{ ...refused('u.b', 1), msg: '账号异常', times: 2 }, '账号异常'],
    [{ ...refused('ac.a', 1), msg: '账号异常', times: 3 }, '账号异常'],
  ])('%o', async (fault, text) => {
    await session.reload(true)
    await fail(fault)
    await logIn('lin')
    // Both login.php and center/login contain "log" and fail before the server scene is there, so
    // there is nothing to enter yet. The other faults strike only after the player goes in.
    if (!fault.on.includes('log')) await enter()
    expect(await answer()).toContain(text)
    // After a failure at ac.a the answer alone leads on into the game; the others start again at
    // the account.
    if (fault.on !== 'ac.a') {
      await logIn('lin')
      await enter()
    }
    expect(await home()).not.toBe('')
  })

  // Status 1022 goes through renewAuthorisation, which calls the reload registered in beforeAll
  // once the player has answered, provided the platform has no tokenExpire of its own.
  test.each([
    ['center/login', 5, '游戏已经更新，请重新进入'],
    ['g.enter', 6, '配置已经更新，请重新进入'],
    ['g.enter', 1022, '登陆授权失败，请重新登录。'],
  ])('%s with status %i leads to a fresh page', async (on, status, text) => {
    await session.reload(true)
    await fail(refused(on, status))
    await logIn('lin')
    if (on === 'g.enter') await enter()
    // Forgets the calls of earlier rows, so that exactly one is counted for this answer.
    reloadPage.mockClear()
    expect(await answer()).toBe(text)
    await vi.waitFor(() => expect(reloadPage).toHaveBeenCalledOnce())
  })

  test('a login that the platform gave up', async () => {
    // Holds for one call, so the retry reaches the real login. The failed result makes
    // platformLogin throw during the server list step, and stepText then asks for a login instead
    // of naming the list.
    vi.spyOn(getPlatform(), 'login').mockResolvedValueOnce({ fail: true })
    await session.reload(true)
    expect(await answer()).toBe('请先登录账号')
    await logIn('lin')
    await enter()
    expect(await home()).not.toBe('')
  })

  test('what the way in can do without fails in silence', async () => {
    await session.reload(true)
    const optional = ['gongGaoList', 'center/locate', 'uploadLog', 'gw.b']
    await fail(...optional.map((on): Fault => ({ on, kind: 'drop', times: 1 })))
    await logIn('lin')
    await enter()
    expect(await home()).not.toBe('')
    // Looked at only once the home screen is up, so a question raised on the way and left standing
    // would be found.
    expect(UI.hasUIComponent('ConfirmSkin')).toBe(false)
  })
})

describe('in the game', () => {
  test('a lost connection comes back without a word', async () => {
    await home()
    await game.control({ dropSockets: true, log: {} })
    await vi.waitFor(() => expect(getSocket().connected).toBe(true), { timeout: 8000 })
    // An open socket does not yet prove that the server takes requests on it; a reply with s 0
    // does.
    expect(await getSocket().request({ route: 'u.c', p: { settle: 1, v: 0 } })).toMatchObject({ s: 0 })
    expect(UI.hasUIComponent('ConfirmSkin')).toBe(false)
  })

  // With a status fault the same two routes lead to a question in the table above. Here the
  // connection itself is refused, and home is reached without an answer.
  test.each(['u.b', 'ac.a'])('one lost at %s comes back too', async (on) => {
    await session.reload(true)
    await fail({ on, kind: 'refuse', times: 1 })
    await logIn('lin')
    await enter()
    expect(await home()).not.toBe('')
  })

  test('whoever plays elsewhere is sent to the login', async () => {
    await home()
    await game.control({ push: { t: 'push.dropUser', d: { msg: '' } } })
    expect(await answer()).not.toBe('')
    await logIn('lin')
    await enter()
    expect(await home()).not.toBe('')
  })
})

test('drops and restarts at any moment end in the game', async () => {
  await fail()
  // Acts as the player every 50 ms, because a restart can bring the login back at any moment of
  // the loop.
  const player = setInterval(followLogin, 50, 'lin')
  const begins = [
    () => session.reload(true),
    () => session.reload(),
    () => game.control({ dropSockets: true }),
  ]
  // Moments spread over the whole way in, the same in every run.
  for (let i = 0; i < 30; i++) {
    await begins[i % 3]()
    // Gives 0, 137, 274, 411, 548, 685, then 822 % 700 = 122 and so on: 30 different waits, while
    // i % 3 takes turns between the ways to begin.
    await new Promise((done) => setTimeout(done, (i * 137) % 700))
  }
  // A request that went into a dead socket is given up after a while.
  expect(await home(40_000)).not.toBe('')
  clearInterval(player)
  const { MenuView, ProfileView } = await ChunkLoaders.loadHomeModule()
  // Two overlapping runs that both got through would leave a second copy of a home view.
  expect([MenuView, ProfileView].map((view) => UI.getUIComponentAll(view).length)).toEqual([1, 1])
  expect(await socketRequest('u.c', { settle: 1, v: 0 })).toMatchObject({ s: 0 })
})
