/*
 * Tests the bath panel on a game stage with the socket's request method spied on. The stage is
 * opened once; before each test the player is set anew, the boxes are cleared and the spy is
 * reset. The tests then look at the routes that were asked, the state of the buttons and the boxes
 * that are open.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import type { TestFinger } from '../../../engine/ui/testFinger'
import { cache } from '../../../framework/data/cache'
import { getSocket } from '../../../framework/net/socket'
import { UI } from '../../../framework/ui/ui'
import { ComponentType } from '../../../framework/ui/uiComponent'
import { installCore } from '../../core/installCore'
import { changePlayer, playAs } from '../../core/testing'
import { openGameStage } from '../../ui/testing'
import '../../home/index'
import { TeachExpBox } from './teachExpBox'
import { TeachMainPanel } from './teachMainPanel'

let finger: TestFinger
const ask = vi.spyOn(getSocket(), 'request')
const asked = () => ask.mock.calls.map(([call]) => (call as { route: string }).route)

beforeAll(async () => {
  vi.spyOn(getSocket(), 'connected', 'get').mockReturnValue(true)
  installCore()
  const tables = ['yaoyu', 'item', 'open_level', 'group_position']
  ;({ finger } = await openGameStage(['main', 'ui', 'item', 'base', 'teach'], tables))
})

beforeEach(() => {
  changePlayer()
  UI.clearBox()
  // The reset also drops the hanging promise of the last test. The empty reply has no addVal, so
  // the panel opens no experience box by itself.
  ask.mockReset().mockResolvedValue({})
  playAs({ uId: 1, lv: 60, pos: 1, teachExp: 250, teachDict: { 1: 1000, 2: 2100 } })
})

afterAll(() => finger.dispose())

test.each([0, 4])(
  'with %i salts the bath says whether a line can be trained; its last step has no button',
  (num) => {
    cache.set('Bag.getList', { l: num ? [{ cId: 1065, num }] : [] })
    const panel = TeachMainPanel.show() as any
    finger.frames(2)
    expect([panel.btn_teach_pvpHurt.visible, panel.btn_teach_pvpHarmless.visible]).toEqual([true, false])
    expect([panel.btn_teach_pvpHurt.tip.visible, panel.lbl_num_pvpHurt.text]).toEqual([num > 0, `${num}/1`])
    if (num) panel.train(1)
    expect(asked()).toEqual(num ? ['gp.xl', 'gp.xk'] : ['gp.xl'])
  },
)

test('gains that come after the bath was left open nothing', async () => {
  let answer!: (reply: object) => void
  // The test resolves the reply itself, so the panel can be removed while the request is still
  // out.
  ask.mockReturnValue(new Promise((resolve) => (answer = resolve as never)) as never)
  const open = () => UI.getUIComponentAll(ComponentType.Box).some((box) => box instanceof TeachExpBox)
  const panel = TeachMainPanel.show()
  UI.remove(panel)
  answer({ addVal: 2 })
  await Promise.resolve()
  finger.frames(2)
  expect(open()).toBe(false)
})
