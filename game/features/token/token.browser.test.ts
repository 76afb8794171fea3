/*
 * Opens the token panel for a player with given tokens and checks the durability bar, the wear
 * button and the level notice. Stage, skin data and the connected state are set up once; player,
 * open boxes and the socket's answer are reset before each test. A test has to call own before it
 * opens the panel, since the panel picks its first token from that list.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { resources } from '../../../engine/resource/resourceManager'
import type { TestFinger } from '../../../engine/ui/testFinger'
import { cache } from '../../../framework/data/cache'
import { getSocket } from '../../../framework/net/socket'
import { put } from '../../../framework/runtime/events'
import { JSONParseClass } from '../../../framework/ui/skins/jsonParseClass'
import { UI } from '../../../framework/ui/ui'
import { installCore } from '../../core/installCore'
import { changePlayer, playAs } from '../../core/testing'
import { openGameStage } from '../../ui/testing'
import '../../home/index'
import { TokenMain2Panel } from './tokenMain2Panel'

let finger: TestFinger
const ask = vi.spyOn(getSocket(), 'request')

beforeAll(async () => {
  vi.spyOn(getSocket(), 'connected', 'get').mockReturnValue(true)
  installCore()
  const texts = ['main', 'ui', 'item', 'base', 'token']
  ;({ finger } = await openGameStage(texts, ['token', 'item', 'open_level']))
  // Set before any test builds a panel, which takes its skin by name.
  JSONParseClass.setData(await resources.load('theme_token_json'))
})

beforeEach(() => {
  changePlayer()
  UI.clearBox()
  ask.mockReset().mockResolvedValue({})
  playAs({ uId: 1, lv: 30 })
})

afterAll(() => finger.dispose())

/**
 * Replaces the whole cached list, so a token left out is one that the player does not have.
 */
const own = (...tokens: { cId: number; du: number; use: 0 | 1 }[]) =>
  cache.set('Token.getList', { l: tokens })

test('the worn token is shown first, and another one can be put on', () => {
  own({ cId: 81000, du: 30, use: 0 }, { cId: 81001, du: 60, use: 1 })
  const panel = TokenMain2Panel.show()
  finger.frames(4)
  expect([panel.pro_naijiu.value, panel.btn_on.enabled, panel.btn_on.label]).toEqual([60, false, '已佩戴'])
  // The panel reacts to the 'change' event, so the test sends it after setting the index.
  panel.tab.selectedIndex = 0
  panel.tab.dispatch('change')
  finger.frames(4)
  expect([panel.pro_naijiu.value, panel.btn_on.enabled, panel.btn_on.label]).toEqual([30, true, '佩戴'])
  finger.tap(375, 1210)
  // The request carries the token chosen last, not the one that was worn when the panel opened.
  expect(ask.mock.calls[0]).toMatchObject([{ route: 't.c', p: { tId: 81000 } }])
})

test('a token for later says when, and can be worn from that level on', () => {
  own({ cId: 81003, du: 40, use: 0 })
  const panel = TokenMain2Panel.show()
  finger.frames(4)
  panel.tab.selectedIndex = 3
  panel.tab.dispatch('change')
  expect([panel.grp_require.visible, panel.btn_on.enabled]).toEqual([true, false])
  // Level 60 is enough for this token while 30 was not. The event is sent by hand, because the
  // panel draws itself again on user_lv_change.
  cache.update({ 'User.getInfo': { i: { lv: 60 } } })
  put('user_lv_change')
  expect([panel.grp_require.visible, panel.btn_on.enabled]).toEqual([false, true])
})
