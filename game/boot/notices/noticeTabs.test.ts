/*
 * Pins down how `noticeTabs` groups, orders and names tabs, using one mixed list and an empty one.
 */
import { expect, test } from 'vitest'
import { type Notice, noticeTabs } from './noticeTabs'

/**
 * Titles join type, icon and sort, so '3moon5' in the expectation identifies its entry.
 */
const notice = (type: number | string, sort: number, icon?: string): Notice => ({
  type,
  sort,
  icon,
  title: `${type}${icon ?? ''}${sort}`,
  content: '',
})

test('updates come first, then events by their most urgent entry, then the game; other types are left out', () => {
  // Categories 7 and moon tie at 5; the numbered one wins because the sort is stable.
  const list = [
    notice(1, 2),
    notice('1', 1),
    notice(3, 9, 'moon'),
    notice(3, 5, 'moon'),
    notice(3, 2, 'lake'),
    notice(3, 5, '7'),
    notice(2, 1),
    notice(4, 0),
  ]
  expect(
    noticeTabs(list).map(({ name, icon, content }) => [name, icon, ...content.map((n) => n.title)]),
  ).toEqual([
    ['tab0', 'bg_notice_1_png', '21'],
    ['tab1', 'box_notice_lake_png', '3lake2'],
    ['tab2', 'box_notice_7_png', '375'],
    ['tab3', 'box_notice_moon_png', '3moon5', '3moon9'],
    ['tab4', 'bg_notice_2_png', '11', '12'],
  ])
  expect(noticeTabs([])).toEqual([])
})
