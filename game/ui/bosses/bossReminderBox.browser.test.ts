/*
 * Plays the reminder box against a simulated server: the player's level decides which bosses are
 * listed, and taps on the marks are compared with what is shown, sent and stored.
 */
import { expect, test } from 'vitest'
import type { List } from '../../../framework/ui/widgets/lists'
import { changePlayer, playAs } from '../../core/testing'
import { PracticeBossList } from '../../models/bosses/practiceBossList'
import { openBoxes, tapOn, testFeature } from '../featureTest'
import { BossReminderBox } from './bossReminderBox'

const { answers, told, pass } = testFeature(null, ['moster'], ['monster', 'cross_experience'])

const open = async (lv: number) => {
  changePlayer()
  playAs({ uId: 7, sId: 1, lv, mlv: lv })
  BossReminderBox.show('practice')
  await pass(300)
  return openBoxes().at(-1) as BossReminderBox
}
/**
 * Reads the marks from the pictures on the rows, so a test sees what the player would see, not
 * what the model holds.
 */
const marks = ({ list }: { list: List }) =>
  (list.children as any[]).map(({ img_check }) => img_check.source === 'checkbtn_bag_over_png')

test('a player awaits those whom he can reach, and a refused wish leaves the mark as it was', async () => {
  const box = await open(90)
  expect(marks(box)).toEqual([false, false])
  const tap = async () => {
    // In a hurry.
    for (let n = 0; n < 2; n++) tapOn((box.list.getChildAt(1) as any).img_check)
    await pass(100)
    return marks(box)
  }
  // Nothing answers 'u.sns' yet, so the wish fails and the row keeps its empty mark.
  expect(await tap()).toEqual([false, false])
  answers['u.sns'] = () => ({})
  expect(await tap()).toEqual([false, true])
  // Four taps, two in each round, make two messages: the second tap of a round falls into the
  // running request and is dropped.
  expect(told).toEqual(Array(2).fill('u.sns {"type":"practice","bId":61103,"isCheck":1}'))
  expect(PracticeBossList.i.getList()[1]!.isSign).toBe(true)
})

test('who is too young for all of them is told so', async () => {
  const box = await open(59)
  expect([marks(box), box.grp_no.visible]).toEqual([[], true])
})
