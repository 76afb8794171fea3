/*
 * Checks that the lock on user changes, held while a tower fight is shown, is released when the
 * replay is closed from outside. The test starts a climb, presses the button in the boss box, then
 * clears all boxes instead of letting the replay end.
 */
import { expect, test, vi } from 'vitest'
import { singleton } from '../../../../framework/runtime/singleton'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import { FightReplayPanel } from '../../../battle/replay/fightReplayPanel'
import { UserInfoService } from '../../../core/player/userInfoService'
import { playAs } from '../../../core/testing'
import { openBoxes, tapOn, testFeature } from '../../../ui/featureTest'
import { floorRow } from '../towerModel'
import { startClimb } from './climb'
import type { TowerBossDetailBox } from './towerBossDetailBox'

vi.mock('../../../world/router/jumpTo', () => ({ jumpTo: async () => 'arrived' }))

const { answers, pass } = testFeature('newTower', [], ['tower_new', 'monster', 'item', 'icon_adjust'])

test('whoever is called away from the fight still hears what it has brought', async () => {
  playAs({ uId: 200_010, lv: 30, nextDayTime: 9e9 })
  answers['dy.d'] = () => ({ fightResult: { ps: [], ms: [], logs: [], isWin: true } })
  const show = vi.spyOn(FightReplayPanel, 'show')
  // A plain box opens in place of the replay, so clearBox has something to close and no fight has
  // to be played.
  show.mockImplementation(() => UI.openBox(new UIComponent()) as FightReplayPanel)
  startClimb(floorRow(19), () => {})
  await pass(300)
  tapOn((openBoxes().at(-1) as TowerBossDetailBox).btn_go)
  await pass(300)
  const user = singleton(UserInfoService)
  // The lock must be seen held first, or the last check would prove nothing.
  expect([show.mock.calls.length, user.isLockChange]).toEqual([1, true])
  UI.clearBox()
  expect(user.isLockChange).toBe(false)
})
