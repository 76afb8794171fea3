/*
 * Puts the repeated seven days through the shared seven-day tests, with their own routes and
 * tables, and adds one test for how late a change shows.
 */
import { expect, test } from 'vitest'
import { repeated } from '../../models/tasks/sevenDays'
import { dailyDeeds } from '../../shared/growth/rows/periodTask'
import { repeatedBoxes, repeatedTasks } from '../../shared/growth/rows/sevendayTask'
import { testSevenDays } from '../../ui/tasks/sevenDays/testing'
import { SevenDayTaskAgainView } from './sevenDayTaskAgainView'

const rows = repeatedTasks(dailyDeeds)
const { openPanel, change, pass, first } = testSevenDays({
  event: repeated,
  open: SevenDayTaskAgainView.show,
  claim: 'ac.sda',
  openBox: 'ac.sdb',
  rows,
  design: { taskConfig: rows, score: repeatedBoxes },
})

test('many changes are one refresh in five seconds', async () => {
  const { shown } = await openPanel()
  const progress = () => shown().find(({ cId }) => cId === first)!.pro_1.value
  change(first, 'num', 1)
  // After one second the old value still stands; 4.5 more make 5.5 in all, past the five of the
  // refresh.
  await pass(1000)
  expect(progress()).toBe(0)
  await pass(4500)
  expect(progress()).toBe(1)
})
