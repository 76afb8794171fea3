/*
 * Runs the reward box in a browser with real reward tables and looks at what the player would see.
 * The first test follows a kind with a single ranking, the second one with tabs and a closing
 * event.
 */
import { expect, test } from 'vitest'
import { put } from '../../../framework/runtime/events'
import type { List } from '../../../framework/ui/widgets/lists'
import { boxNames, testFeature } from '../../ui/featureTest'
import type { RewardPreviewItem } from './bands'
import { RewardPreview2 } from './rewardPreview2'

const tables = ['brother_reward', 'defense_of_xiangyang_rank']
const { pass } = testFeature(null, ['rewardPreview'], ['item', ...tables])

/**
 * The list page is the first child of the container; the casts reach parts that the public types
 * don't show.
 */
const rowsOf = ({ container }: RewardPreview2) =>
  (container.getChildAt(0) as unknown as { list_reward: List }).list_reward
    .children as unknown as RewardPreviewItem[]

test('bands of places are named, the first three by their plates and the last as taking part', async () => {
  const box = await RewardPreview2.show('group_bro')
  await pass(100)
  expect(box.tab.visible).toBe(false)
  const rows = rowsOf(box)
  expect(rows[0]!.lbl_rank.visible).toBe(false)
  expect(rows[3]!.lbl_rank.text).toBe('第4-10名')
  ;(rows[0]!.parent as List).scrollV = 400
  await pass(100)
  // The rows are read again after scrolling, and the text may be in whichever of them.
  expect(rowsOf(box).map(({ lbl_rank }) => lbl_rank.text)).toContain('参与奖')
})

test('the war for the city has two rankings, and takes the box along when it ends', async () => {
  const box = await RewardPreview2.show('cityWar')
  await pass(100)
  const first = box.container.getChildAt(0)
  box.tab.selectedIndex = 1
  // The index is set by code, so the change event is sent by hand.
  box.tab.dispatch('change')
  expect(box.container.getChildAt(0)).not.toBe(first)
  put('cityWarClose')
  expect(boxNames()).toEqual([])
})
