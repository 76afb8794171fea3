/*
 * Opens the home screen for players of different levels and checks its arrows, locked buildings,
 * partner and guides. Badges are switched by hand through fakes, and the map is reached through
 * the panel's `map`. Taps and bus events drive the rest, with the scroll position of `grp` as the
 * main result.
 */
import { expect, test, vi } from 'vitest'
import { pull, put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { OpenModule } from '../../core/openers/openModule'
import { screens } from '../../core/session/screens'
import { playAs } from '../../core/testing'
import { fakeBadge } from '../../home/red/testing'
import { tapOn, testFeature } from '../../ui/featureTest'
import { HomePanel } from './homePanel'

const { pass } = testFeature('home', [], ['open_level', 'npc', 'title_new', 'group', 'kill_title', 'level'])
const badges = { friend: fakeBadge('好友'), travel: fakeBadge('游历') }

async function goHome(lv: number, more = {}): Promise<any> {
  const mainTask = { id: 60, do: 0, pg: 0 }
  playAs({ uId: 5, uNa: '沈青崖', lv, mlv: lv, group: 2, skin: [], sex: 1, moduleOff: '', mainTask, ...more })
  HomePanel.show()
  await pass(200)
  return UI.getUIComponent('HomePanel')
}
const partnerOf = (home: any) => home.map.btn_relationship.role.getRoleData()?.icon

test('arrows lead to what waits beyond the edges, and only there', async () => {
  badges.friend.show(true)
  badges.travel.show(true)
  const home = await goHome(60)
  expect(home.grp.scrollH).toBe(670)
  expect([home.tip_left.visible, home.tip_right.visible]).toEqual([true, true])
  tapOn(home.tip_right)
  await pass(100)
  // The arrow brings the building to 375 from the left edge of the screen.
  expect(home.grp.scrollH).toBe(home.map.btn_relationshipfind.x - 375)
  expect([home.tip_left.visible, home.tip_right.visible]).toEqual([true, false])
  badges.friend.show(false)
  await pass(100)
  expect(home.tip_left.visible).toBe(false)
  put('myHomeScrollTo', 2200)
  // 2200 lies too far to the right; the picture stops at 1500.
  expect(home.grp.scrollH).toBe(1500)
})

test('locked buildings say what is missing, but for the kitchen; the own figure leads to the titles', async () => {
  const tips = vi.spyOn(screens, 'tooltip')
  const opened = vi.spyOn(OpenModule, 'openTitle').mockResolvedValue(undefined)
  const { map } = await goHome(20)
  tapOn(map.btn_kitchen)
  // The kitchen is locked too, but marked as silent in the map's table, so its tap gives no hint.
  expect(tips).not.toHaveBeenCalled()
  tapOn(map.btn_relationshipfind)
  expect(tips).toHaveBeenCalledOnce()
  tapOn(map.btn_my)
  expect(opened).toHaveBeenCalledOnce()
})

test('whom the player chose stands in the garden, else the first that anybody meets', async () => {
  const home = await goHome(60, { npcWife: 0 })
  // 0 means that nobody is chosen, and the first partner stands in.
  expect(partnerOf(home)).toBe(1001)
  playAs({ uId: 5, lv: 60, mlv: 60, npcWife: 1004, mainTask: { id: 60, do: 0, pg: 0 } })
  // The map redraws the partner on this event; the changed player data alone is not what it
  // listens to.
  put('user_npcWife_change')
  expect(partnerOf(home)).toBe(1004)
})

test('guides bring a building onto the screen, but none that is hidden', async () => {
  const home = await goHome(60)
  expect(pull('get_comp_by_name', 'guide_btn_relationshipfind_c')).toBe(home.map.btn_relationshipfind)
  const { scrollH } = home.grp
  home.map.btn_banque.visible = false
  // For a hidden building the name comes back unchanged, and the picture stays where the first
  // guide had moved it.
  expect(pull('get_comp_by_name', 'guide_btn_siYan_c')).toBe('guide_btn_siYan_c')
  expect(home.grp.scrollH).toBe(scrollH)
})
