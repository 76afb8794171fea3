/*
 * Mounts role figures, player heads and boss items with their skins on one game stage and checks
 * what their parts show. The stage and the finger are opened once and shared by the tests. Before
 * each test the player, the server clock and the muted console are set anew; after each the stage
 * is emptied. The components are typed as any, so that tests can read skin parts and fields
 * directly.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import '../registerViews'
import type { Stage } from '../../../engine/display/stage'
import { resources } from '../../../engine/resource/resourceManager'
import { assetAdapter } from '../../../engine/ui/image'
import type { TestFinger } from '../../../engine/ui/testFinger'
import { put } from '../../../framework/runtime/events'
import { setSessionValue } from '../../core/session/sessionValues'
import { playAs } from '../../core/testing'
import { setServerTime } from '../../core/time/serverClock'
import { openGameStage } from '../testing'
import { DailyBossItem, type ShownBoss } from '../widgets/dailyBossItem'
import { clearAvatar } from './avatarFigure'
import { CommonRoleComp } from './commonRoleComp'
import { HeadItemComp } from './headItem'

const NOW = 1_800_000_000
const man = [1, 1, 1, 1, 1, 1, 0, 0, 1]
let stage: Stage
let finger: TestFinger

beforeAll(async () => {
  ;({ stage, finger } = await openGameStage(
    ['main', 'common'],
    ['icon_adjust', 'fashion', 'item', 'monster'],
  ))
  // Pictures are not fetched through the adapter from here on; the tests compare source names, not
  // pixels.
  assetAdapter.getAsset = () => {}
})
beforeEach(() => {
  playAs({ lv: 20, sex: 1 })
  setServerTime(NOW)
  for (const kind of ['log', 'warn'] as const) vi.spyOn(console, kind).mockImplementation(() => {})
})
afterEach(() => {
  // The stage is emptied while fake timers may still be installed, so that whatever a leaving view
  // clears goes to the clock it was started on.
  stage.root.removeChildren()
  vi.useRealTimers()
})
afterAll(() => finger.dispose())

function newRole(): any {
  const role = new CommonRoleComp()
  role.skinName = 'CommonRoleSkin'
  return stage.root.addChild(role)
}

/** The layers that something lies in, from the ground up. */
const layersOf = (role: any): string[] =>
  role.grp_player.children
    .filter((node: any) => node.visible && node.numChildren)
    .map((node: any) => node.name || '?')

test('a player is put together from the own face and clothes, and changes them when asked to', async () => {
  // The spy still calls through: the figure really loads, and only the names asked for are
  // recorded.
  const loaded = vi.spyOn(resources, 'load')
  const role = newRole()
  role.setRoleData({ skin: man, group: 6, position: 3 })
  // setRoleData returns before the layers are filled, so the test has to wait for the first child.
  await vi.waitFor(() => expect(role.node9.numChildren).toBe(1))
  const names = () => loaded.mock.calls.map(([name]) => name)
  expect(names()).toContain('s_male_2_1_png')
  expect([role.node6.visible, role.node2_1.visible, role.node9_1.numChildren]).toEqual([false, false, 0])
  expect(layersOf(role).length).toBeGreaterThan(5)

  clearAvatar(role)
  expect(role.node9.numChildren).toBe(0)
  role.setRoleData({ skin: [2, 1, 5, 1, 1, 1, 0, 0, 1] })
  // One who has left gets no movies that nobody would end.
  stage.root.removeChild(role)
  // Nothing signals that an abandoned load is over, so a late one gets half a second of real time
  // to show itself.
  await new Promise((resolve) => setTimeout(resolve, 500))
  expect(role.node9.numChildren).toBe(0)
})

test('somebody speaks again and again, unless a scene wants silence', () => {
  // Only the timers are faked; Date keeps running as usual.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] })
  const role = newRole()
  role.setRoleData({ icon: 6 })
  expect([role.img_role.source, role.grp_player.visible]).toEqual(['role_full_6_png', false])
  role.talkMotion('久仰')
  expect([role.cop_left.visible, role.cop_left.lbl_talk.text]).toEqual([true, '久仰'])
  put('SceneTalkForbidden')
  expect(role.cop_left.visible).toBe(false)
  // The event above hides a bubble that is already open, while this value keeps the next words
  // from opening one.
  setSessionValue('isSceneTalkForbidden', true)
  role.talkMotion('久仰')
  expect(role.cop_left.visible).toBe(false)
  // Session values outlive a test, so the ban must be lifted for those that follow.
  setSessionValue('isSceneTalkForbidden', false)
})

test('a head is grey until its owner is back', () => {
  const head: any = new HeadItemComp()
  head.skinName = 'CommonPlayerHeadSkin'
  stage.root.addChild(head)
  // Sixty seconds ahead of the server time set above, so the owner still counts as dead. The tag
  // in the name must come out as plain characters.
  head.setHeadData({ skin: man, uName: '<b>甲', nextTime: NOW + 60 })
  expect([head.lbl_name.text, head.enabled, head.grp_dead.visible]).toEqual(['<b>甲', false, true])
  // The same head is filled again, which proves that the grey state is undone; name wins over
  // uName when both are given.
  head.setHeadData({ skin: man, name: '乙', uName: '甲' })
  expect([head.lbl_name.text, head.enabled, head.grp_dead.visible]).toEqual(['乙', true, false])
})

/**
 * Alive and unlocked unless a test overrides it. hpPercent is a share of 1, and 0.004 is so little
 * that the bar's value is expected to read 0.
 */
const boss: ShownBoss = {
  name: '匪',
  monsterLv: 3,
  hpPercent: 0.004,
  c: null,
  nextTime: 0,
  monsterIcon: 34,
  mvRes: '',
  isLock: () => false,
  isAlive: () => true,
  iconRes: () => 'role_half_34_png',
}

// Expected are the state, the bar's value, whether grp_dead shows and whether he may talk. Dead
// and locked bosses are both silent, but only the dead one shows grp_dead.
test.each<[string, Partial<ShownBoss>, unknown[]]>([
  ['lives', {}, ['live', 0, false, true]],
  ['is dead', { isAlive: () => false, nextTime: NOW + 90 }, ['dead', 0, true, false]],
  ['is locked', { isLock: () => true }, ['disabled', 0, false, false]],
])('a boss who %s', (_state, more, expected) => {
  const item: any = new DailyBossItem()
  item.skinName = 'WorldBossItemSkin'
  stage.root.addChild(item)
  item.refreshView({ ...boss, ...more }, 1)
  expect([item.currentState, item.pro_hp.value, item.grp_dead.visible, item.canTalk]).toEqual(expected)
})

test("a boss's bar shows his life, however often the map asks", () => {
  const item: any = new DailyBossItem()
  item.skinName = 'WorldBossItemSkin'
  stage.root.addChild(item)
  // Asking three times with 0.5 must leave the width at 87, half of the 174 for full life; a bar
  // that shrank from its current width would get narrower each time.
  const widths = [0.5, 0.5, 0.5, 1].map((hpPercent) => {
    item.refreshView({ ...boss, hpPercent }, 1)
    finger.frames(2)
    return item.pro_hp.thumb.width
  })
  expect(widths).toEqual([87, 87, 87, 174])
})

test('a boss who leaves does not go on moving behind the scenes', () => {
  const item: any = new DailyBossItem()
  item.skinName = 'WorldBossItemSkin'
  stage.root.addChild(item)
  item.refreshView({ ...boss, mvRes: 'guai_34_ske_json' }, 1)
  expect(item.role.file).toBe('guai_34_ske_json')
  stage.root.removeChild(item)
  expect(item.role.file).toBe('')
})
