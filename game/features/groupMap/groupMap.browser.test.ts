/*
 * Checks the sect map on screen with the jump replaced by a recorder, so that a tap on a gate
 * leaves a key behind instead of travelling. Player and standing place are set by hand, the map is
 * opened, and its marks and its answers to guides are read back.
 */
import { expect, test, vi } from 'vitest'
import { pull, put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { setSessionValue } from '../../core/session/sessionValues'
import { playAs } from '../../core/testing'
import { tapOn, testFeature } from '../../ui/featureTest'
import { groupSceneDelegate } from '../../world/delegates/groupSceneDelegate'
import { jumpTo } from '../../world/router/jumpTo'
import { GroupMapScene } from './groupMapScene'

const jumps: string[] = []
vi.mock('../../world/router/jumpTo', { spy: true })
// Each jump reports its arrival at once, so the scene under test is not held up by a real journey.
vi.mocked(jumpTo).mockImplementation(async (key) => {
  jumps.push(key)
  return 'arrived'
})

const { pass } = testFeature(null, [], ['group', 'map', 'mission_region', 'mission'])

async function openMap(): Promise<any> {
  GroupMapScene.show()
  await pass(200)
  return UI.getUIComponent('GroupMapScene')
}

test('the map knows where the player belongs and stands, and leads into any other sect', async () => {
  playAs({ uId: 5, group: 2, lv: 20, skin: [1, 1, 1, 1, 1, 1, 0, 0, 1], sex: 1 })
  groupSceneDelegate.groupId = 3
  setSessionValue('in_fight', groupSceneDelegate)
  const map = await openMap()
  // Gives the sects whose part is visible: 2 for the home and 3 for the place, since the player
  // belongs to one and stands in another.
  const shown = (part: string) => [1, 2, 3, 4, 5, 6].filter((id) => map[`boss_100${id}`][part].visible)
  expect([shown('icon_shimen'), shown('cop_position')]).toEqual([[2], [3]])
  tapOn(map.boss_1005)
  expect(jumps).toEqual(['group_in_5'])
  setSessionValue('in_fight', null)
  put('user_group_change')
  expect(shown('cop_position')).toEqual([])
})

test('guides lead to the sect that was promised, and to none where there was no promise', async () => {
  playAs({ uId: 5, group: 0, preGroup: 4, lv: 12, skin: [], sex: 1 })
  const map = await openMap()
  const guided = () => pull('get_comp_by_name', 'guide_goto_preGroup_c')
  expect(guided()).toBe(map.boss_1004)
  // Only the player changes here; the map stays open and looks the promise up afresh at each
  // question.
  playAs({ uId: 5, group: 0, preGroup: 0, lv: 12, skin: [], sex: 1 })
  expect(guided()).toBe('guide_goto_preGroup_c')
})
