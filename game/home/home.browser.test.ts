/*
 * Runs the home screen in a real page against a test server and checks it from the player's side.
 * The tests share one page and one login, made in beforeAll, and run in order: the first two need
 * the player lin, and the last ends that session and logs in another. Changes to the player go
 * through the server's control call, and since they reach the client later, the tests wait for
 * their effect instead of reading at once.
 */
import { beforeAll, expect, test, vi } from 'vitest'
import type { DisplayObject } from '../../engine/display/displayObject'
import { cache } from '../../framework/data/cache'
import { display } from '../../framework/runtime/display'
import { pull, put } from '../../framework/runtime/events'
import { UI } from '../../framework/ui/ui'
import { ComponentType, type UIComponent } from '../../framework/ui/uiComponent'
import { pageGame } from '../../server/testing/page'
import { AccountLoginBox } from '../boot/login/accountLoginBox'
import { find, limit, logInAs, startClient, tap } from '../boot/login/testing'
import { getUserField } from '../core/player/userField'
import { session } from '../core/session/currentSession'
import { screens } from '../core/session/screens'
import { isVisibleOnStage } from '../core/view/layout'
import { FunUnlockPanel } from '../ui/notice/funUnlockPanel'
import { LevelUpPanel } from '../ui/notice/levelUpPanel'

const game = pageGame('home')
/**
 * Texts of all tooltips shown so far; a tap that only explains itself is recognised by them.
 */
const told: string[] = []

type View = UIComponent & Record<string, any>

beforeAll(async () => {
  await startClient(game)
  await logInAs('lin')
  const { tooltip } = screens
  // Notes each text and still shows it, so the game behaves as usual.
  screens.tooltip = (text, ...more) => {
    told.push(text)
    tooltip(text, ...more)
  }
  // The helper is declared further down, which works because this callback runs only after the
  // whole module has been evaluated.
  await change({ grow: 60 })
  await change({ set: { mainTask: { id: 40, do: 0 }, moduleOff: '' } })
  // The server's answer does not mean that the client has the new task already, and the tests
  // depend on it.
  await vi.waitFor(() => expect(getUserField('mainTask').id).toBe(40), limit)
})

/**
 * Reads the id at each call, so the change goes to whoever is logged in at that moment.
 */
const change = (player: object) => game.control({ player: { uId: getUserField('uId'), ...player } })
/** What has opened; news of functions come by themselves, one after the other. */
const views = () =>
  [ComponentType.Box, ComponentType.Panel]
    .flatMap((type) => UI.getUIComponentAll(type))
    .filter((view) => !(view instanceof FunUnlockPanel) && !(view instanceof LevelUpPanel))

test('everything on the first screen leads somewhere, or says why not', async () => {
  const controls: Record<string, string[]> = {
    ProfileView: ['head', 'scItem', 'gcItem', 'bcItem'],
    buttonComp: ['btn_bag', 'btn_shop', 'btn_letter', 'btn_dailyTask', 'btn_achivement'],
    ChatView: ['btn_mask'],
    TaskView: ['grp_mainDetail', 'grp_previewDetail', 'grp_bootyDetail'],
    WorldScene: ['boss_2', 'boss_20', 'boss_1001', 'boss_2001', 'boss_treasure', 'my_home', 'boss_2003'],
  }
  for (const [name, parts] of Object.entries(controls)) {
    const view = await find<View>(name)
    for (const part of parts) {
      // Emptied before each tap, or a text from the last control would pass for an answer of this
      // one.
      told.length = 0
      // A view with a map holds its parts there; others hold them as their own fields.
      tap((view.map ?? view)[part] as DisplayObject)
      // Three outcomes count: a tooltip, an open box or panel, or a walk that has begun.
      const leads = () => told.length > 0 || views().length > 0 || pull('isGGoto', false)
      // The name is compared along with the result, so a failure tells which control led nowhere.
      await vi.waitFor(() => expect([part, leads()]).toEqual([part, true]), limit)
      // Ends a walk and closes boxes, so that the next control starts without them.
      put('ggoto_end')
      UI.clearBox()
    }
  }
})

test('nothing on the first screen hides anything else, however high the screen is', async () => {
  const start = Math.trunc(Date.now() / 1000) - 100
  const rounds = ['sevenDayTask', 'limitRecharge', 'tomb', 'crossArena', 'heroLand']
  // The rounds began 100 seconds ago and end 8900 seconds from now, so they are running throughout
  // the test.
  const times = { idx: 1, cId: 1, start, end: start + 9000, awardEnd: start + 9900 }
  await change({ ownRounds: rounds.map((id) => ({ id, ...times, l: [], bl: [] })) })
  await vi.waitFor(() => expect(UI.getUIComponent('NewEventReminder')?.visible).toBe(true), limit)
  const parts: Record<string, string[]> = {
    ProfileView: ['grp_user', 'scItem', 'gcItem', 'bcItem'],
    NewEventReminder: ['list_event'],
    activityComp: ['grp_tools', 'btn_switch'],
    buttonComp: ['grp_tools', 'btn_switch'],
    TaskView: ['grp_groupDetail', 'grp_mainDetail', 'grp_previewDetail', 'grp_bootyDetail'],
    ChatView: ['btn_mask'],
    MenuView: ['btn_role', 'btn_skill', 'btn_arm', 'btn_world', 'btn_group', 'btn_dailyboss'],
  }
  const host = document.querySelector('canvas')!.parentElement!
  for (const height of [1000, 1334, 1620]) {
    // The host gets a tenth of the wanted stage height, 133.4px for 1334, and the next line waits
    // until the stage has followed to within 9.
    host.style.height = `${height / 10}px`
    await vi.waitFor(() => expect(Math.abs(display.stageH - height)).toBeLessThan(9), limit)
    await vi.waitFor(() => {
      // News of functions would hide the bars.
      UI.clearBox()
      const places = Object.entries(parts).flatMap(([name, ids]) => {
        const view = UI.getUIComponent<View>(name)!
        return ids
          .filter((id) => isVisibleOnStage(view[id]))
          .map((id) => {
            const { x, y } = view[id].toGlobal(0, 0)
            // The far corner is converted too, so that any scaling of the view is part of the
            // measured size.
            const end = view[id].toGlobal(view[id].width, view[id].height)
            return { id: `${name}.${id}`, x, y, right: end.x, bottom: end.y }
          })
      })
      // Hidden parts are left out above, so without this a screen with no bars would pass.
      expect(places.length).toBeGreaterThan(15)
      // The menu's pictures rise a little over its edge.
      const cover = ([one, other]: typeof places) =>
        Math.min(one!.right, other!.right) - Math.max(one!.x, other!.x) > 1 &&
        Math.min(one!.bottom, other!.bottom) - Math.max(one!.y, other!.y) > 20
      // Takes each pair once: places A, B and C give AB, AC and BC. A pair counts as covering only
      // if it overlaps by more than 1 across and more than 20 down.
      const pairs = places.flatMap((one, i) => places.slice(i + 1).map((other) => [one, other]))
      expect(pairs.filter(cover).map((pair) => pair.map(({ id }) => id))).toEqual([])
      // Leaves one unit of tolerance at each edge of a stage 750 wide, for rounding.
      const isOut = ({ x, y, right, bottom }: (typeof places)[0]) =>
        Math.min(x, y) < -1 || right > 751 || bottom > display.stageH + 1
      expect(places.filter(isOut)).toEqual([])
    }, limit)
  }
})

test('the next player in the page finds a home of his own, once', async () => {
  const first = getUserField('uId')
  // What the server tells the first player arrives when he has left.
  await game.control({ faults: [{ on: 'ach.a', kind: 'delay', ms: 3000, times: 1 }] })
  await session.reload(true)
  await find(AccountLoginBox)
  await logInAs('wu')
  expect(getUserField('uId')).not.toBe(first)
  const menus = UI.getUIComponentAll(ComponentType.Menu).map(({ name }) => name)
  // Compares the names with the same names freed of duplicates: two menus called ChatView would
  // leave one on the right and fail.
  expect(menus.sort()).toEqual([...new Set(menus)].sort())
  const { lbl_name, lbl_level } = await find<View>('ProfileView')
  expect([lbl_name.text, lbl_level.text]).toEqual([getUserField('uNa'), '1级'])
  // The cache must hold the new player's data too, not only the labels on the screen.
  expect(cache.get('User.getInfo', 'i.uId')).toBe(getUserField('uId'))
})
