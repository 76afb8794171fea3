/*
 * Plays the card game against a prepared answer: one card is turned, the deal is compared with the
 * prize, and the box is closed, once by the player and once by a failed request.
 */
import { expect, test } from 'vitest'
import { TouchEvent } from '../../../engine/display/touch'
import { playAs } from '../../core/testing'
import { groupTaskAwards } from '../../shared/growth/rows/groupTask'
import { tapOn, testFeature } from '../../ui/featureTest'
import { GroupTaskLottery } from './groupTaskLottery'
import type { GroupTaskLotteryCard } from './groupTaskLotteryCard'

const { answers, told, pass } = testFeature(
  null,
  ['groupTaskLottery'],
  ['group_task_awards', 'group_position', 'item'],
)

async function open(): Promise<{ box: GroupTaskLottery; cards: GroupTaskLotteryCard[] }> {
  playAs({ uId: 5, lv: 30, group: 2, pos: 2 })
  const box = GroupTaskLottery.show()
  await pass(100)
  return { box, cards: [0, 1, 2].map((at) => box.list.getElementAt(at) as unknown as GroupTaskLotteryCard) }
}

test('the card that the player turns shows what he has won, the others something else; then it closes', async () => {
  const { box, cards } = await open()
  // The prize comes from the table row for position 2, the same row from which the box draws its
  // other cards.
  const won = groupTaskAwards[2]!.awards[0]!
  answers['gp.td'] = () => ({ awds: won })
  cards[1]!.dispatch(TouchEvent.TAP)
  // This second tap falls while the first request is under way, so only one 'gp.td' is sent and
  // card 1 stays the chosen one.
  cards[0]!.dispatch(TouchEvent.TAP)
  await pass(100)
  const dealt = cards.map(({ data }) => data)
  expect([told, dealt[1]]).toEqual([['gp.td {}'], { ...won, isMy: true }])
  expect(new Set(dealt.map(({ uid }) => uid)).size).toBe(3)
  expect([cards[1]!.img_hasGet.visible, cards[0]!.img_hasGet.visible, box.rectSp.visible]).toEqual([
    true,
    false,
    false,
  ])
  // The other cards wait 1000 ms and need twice 500 ms to turn, and the box can be closed after
  // 2000 ms, so 2200 ms covers both.
  await pass(2200)
  expect([cards.every(({ grp_on }) => grp_on.visible), box.rectSp.visible]).toEqual([true, true])
  tapOn(box.rectSp)
  expect(box.isEnter).toBe(false)
})

test('without an answer no card turns, and the box closes', async () => {
  const { box, cards } = await open()
  cards[2]!.dispatch(TouchEvent.TAP)
  await pass(100)
  expect([told, box.isEnter]).toEqual([['gp.td {}'], false])
})
