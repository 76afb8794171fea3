/*
 * Drives the panel in a browser with taps, drags and changed cache data, then checks which boxes
 * are open, what was sent and what the labels say. A test seeds its player, mostly with study,
 * opens the panel, sets replies by route in answers, and lets time run with pass before it looks.
 * told holds the requests in order as route and JSON body, so it shows both what was asked and how
 * often. A reply that changes the player writes the change into the cache itself before it
 * returns.
 */
import { expect, test } from 'vitest'
import { resources } from '../../../engine/resource/resourceManager'
import { cache } from '../../../framework/data/cache'
import { put } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { UI } from '../../../framework/ui/ui'
import { UserInfoService } from '../../core/player/userInfoService'
import { playTypical } from '../../models/testing'
import { boxNames, openBoxes, tapOn, testFeature } from '../../ui/featureTest'
import type { WuxueBookDetailBox } from './books/wuxueBookDetailBox'
import type { WuxueSwipeView } from './chart/wuxueSwipeView'
import { MijiDetailBox } from './manuals/mijiDetailBox'
import { NewWuxuePanel } from './newWuxuePanel'

const arts = ['skill', 'skill_master', 'skill_talent', 'headicon', 'unique_skill', 'unique_defense_skill']
const others = [
  'unique_skin_skill',
  'wuxuePosConf',
  'item',
  'open_level',
  'level',
  'formula',
  'token',
  'param',
  'kill_title',
]
const game = testFeature('wuxue', ['wuxue'], [...arts, ...others, 'equip', 'group_position'])
const { answers, told, pass } = game

/**
 * Merges into the stored player and does not replace it: in the first test books 1 to 3 keep their
 * levels while 4 and 5 are changed, or the sixth could not complete the tier.
 */
const change = (i: object) => cache.update({ 'User.getInfo': { i } })

/**
 * swipe is private to the panel, hence the cast. page and inner are one object, the second untyped
 * so that tests can reach into its parts.
 */
async function open(): Promise<{ panel: NewWuxuePanel; page: WuxueSwipeView; inner: any }> {
  const panel = NewWuxuePanel.show()
  await pass(1000)
  const page = (panel as any).swipe as WuxueSwipeView
  return { panel, page, inner: page }
}

/** Six books, so many of them at the end of what a tier asks for. */
function study(ready: number, lv = 31): void {
  // With ready 2 and lv 31, books 1 and 2 stand at 31 and books 3 to 6 at 30, one step short.
  const cards = Object.fromEntries(
    [1, 2, 3, 4, 5, 6].map((pos) => [pos, { pos, lv: pos <= ready ? lv : lv - 1, num: 50, group: 2 }]),
  )
  playTypical(40, { group: 2, pos: 1, cards, cardAc: 1 } as never)
}

/**
 * Counts from zero while the cards count from one: at 2 opens the book that is sent as pos 3. The
 * first open box is returned, so an earlier one has to be removed before this is called.
 */
async function openBook(page: any, at: number): Promise<WuxueBookDetailBox> {
  await resources.loadGroup('wuxueDetail')
  page.books.open(at)
  await pass(500)
  return openBoxes()[0] as WuxueBookDetailBox
}

/**
 * The new level comes through the cache and only for the book that was asked for; the reply itself
 * is empty.
 */
const bookRises = ({ pos }: { pos: number }) => {
  change({ cards: { [pos]: { '@s.lv': 31 } } })
  return {}
}

test('one more book at the next tier is told of when its box closes; the sixth brings the tier', async () => {
  study(2)
  const { page } = await open()
  answers['cdn.a'] = bookRises
  let box = await openBook(page, 2)
  tapOn(box.btn_qianghua)
  await pass(200)
  // The progress box is expected only after the detail box has gone, so the removal is part of
  // what is tested.
  UI.remove(box)
  await pass(100)
  expect([boxNames(), told]).toEqual([['GradeUpProgressBox'], ['cdn.a {"pos":3}']])
  // Nobody closes the progress box here; it has to be gone by itself after this time.
  await pass(4000)
  expect(boxNames()).toEqual([])

  // Books 1 to 3 are at 31 by now. Setting 4 and 5 leaves the book at index 5 as the last of the
  // six.
  change({ cards: { 4: { '@s.lv': 31 }, 5: { '@s.lv': 31 } } })
  // The tier has a request of its own, which follows the sixth book without a tap. Its awards are
  // shown only when the promotion view has been removed.
  answers['cdn.b'] = () => {
    change({ '@s.cardAc': 2 })
    return { awds: [{ propId: 102, num: 40 }] }
  }
  box = await openBook(page, 5)
  tapOn(box.btn_qianghua)
  await pass(200)
  UI.remove(box)
  await pass(4000)
  expect([boxNames(), told.at(-1)]).toEqual([['WuxuePromotionView'], 'cdn.b {}'])
  await pass(6000)
  UI.remove(openBoxes()[0]!)
  await pass(100)
  expect(boxNames()).toEqual(['CommonRewardPanel'])
})

test('a box says what the next level brings, or what it waits for', async () => {
  study(6, 30)
  const { page } = await open()
  const box = await openBook(page, 0)
  expect([box.btn_qianghua.visible, box.lbl_gain.text]).toEqual([true, expect.stringMatching(/^\(\+\d+\)$/)])
  UI.remove(box)
  await pass(100)
  // Book 2 now waits for a condition and book 3 has nothing left to gain, which are the two other
  // states of the box.
  change({ cards: { 2: { '@s.lv': 48 }, 3: { '@s.lv': 240 } } })
  const barred = await openBook(page, 1)
  expect([barred.grp_lv.visible, barred.lbl_condition.text]).toEqual([false, '40/41'])
  UI.remove(barred)
  await pass(100)
  const full = await openBook(page, 2)
  expect([full.img_full.visible, full.grp_lv.visible, full.grp_tisheng.visible]).toEqual([true, false, false])
})

test('all at once without a new grade leads to nothing more', async () => {
  // No book is ready, so all six start at 19, and the reply lifts the first to 25.
  study(0, 20)
  const { page } = await open()
  answers['cdn.a'] = () => {
    change({ cards: { 1: { '@s.lv': 25 } } })
    return {}
  }
  tapOn(page.btn_onekey)
  // The second tap comes before the first is answered and must not send again: told holds one
  // request.
  tapOn(page.btn_onekey)
  await pass(3000)
  expect([boxNames(), told]).toEqual([[], ['cdn.a {"pos":"all"}']])
})

test('what a lost answer has changed is seen once the line is back', async () => {
  study(0, 20)
  const { inner } = await open()
  // The level changes without any request from the page, as if its answer had been lost. After the
  // reconnect signal the first book must show 25.
  change({ cards: { 1: { '@s.lv': 25 } } })
  put('socket_connected')
  await pass(100)
  expect(inner.books.comp_1.lbl_lv.text).toContain('25')
})

test('a tier whose answer came late is told all the same', async () => {
  // All six books are at 31 while cardAc is still 1, so opening the panel is enough to ask for the
  // tier.
  study(6)
  singleton(UserInfoService).tick()
  await open()
  // No reply is set for this route, so nothing is told yet; the view has to follow from the later
  // change of cardAc alone.
  expect([boxNames(), told]).toEqual([[], ['cdn.b {}']])
  change({ '@s.cardAc': 2 })
  await pass(200)
  expect(boxNames()).toEqual(['WuxuePromotionView'])
})

test('the chart turns when it was dragged more than half of the way', async () => {
  study(0)
  const { panel, page } = await open()
  // Moves in two halves before letting go, then gives the side of the chart and whether the
  // meridian tab went with it.
  const drag = async (from: number, way: number) => {
    game.finger.down(from, 890)
    game.finger.move(from + way / 2, 890)
    game.finger.move(from + way, 890)
    game.finger.up(from + way, 890)
    await pass(800)
    return [page.offset, panel.rbtn_1.selected]
  }
  // Offset -207 is the side of the books, 207 that of the meridians. A way of 100 falls back and
  // 110 turns, in both directions; each drag starts from where the one before ended.
  expect(await drag(300, 100)).toEqual([-207, false])
  expect(await drag(300, 110)).toEqual([207, true])
  expect(await drag(400, -100)).toEqual([207, true])
  expect(await drag(400, -110)).toEqual([-207, false])
})

test('who is too young for meridians stays with the books, by tab and by finger', async () => {
  playTypical(10)
  const { panel, page } = await open()
  panel.rbtn_1.selected = true
  // The panel listens to the group for its change, so the event is sent by hand after the tab is
  // selected. The refused choice has to put rbtn_2 back.
  panel.rbtn_1.group!.dispatch('change')
  await pass(500)
  expect([panel.rbtn_2.selected, page.offset]).toEqual([true, -207])
  game.finger.down(300, 890)
  // A way of 200 is well past the 110 that turns the chart for an older player.
  game.finger.move(500, 890)
  game.finger.up(500, 890)
  await pass(500)
  expect(page.offset).toBe(-207)
})

test('points are placed first, and only kept ones are sent', async () => {
  study(0)
  cache.set('Bag.getList', { l: [{ cId: 166, num: 4 }] })
  const { inner } = await open()
  const { talents } = inner
  // Four points are held and five are placed: three on position 2, one on 5, and the last finds
  // none left, so position 1 is missing from the request.
  for (const position of [2, 2, 2, 5, 1]) talents.add(position)
  expect([talents._leftNum, inner.btn_save.visible, inner.btn_reset.visible]).toEqual([0, true, false])
  answers['cdn.f'] = () => ({})
  tapOn(inner.btn_save)
  await pass(500)
  // The reply leaves the bag as it was, so all four points count as free again after saving.
  expect([told, inner.btn_save.visible, talents._leftNum]).toEqual([
    ['cdn.f {"pos":{"2":3,"5":1}}'],
    false,
    4,
  ])
})

test('full experience becomes points when the meridians come into view, and stays after a refusal', async () => {
  study(0)
  change({ talentExp: 1100 })
  const { page } = await open()
  page.goLeft()
  await pass(500)
  // Without a reply set for cdn.h the first conversion fails and opens nothing. Turning away and
  // back asks once more, hence two requests at the end.
  expect([boxNames(), told]).toEqual([[], ['cdn.h {}']])
  page.goRight()
  await pass(500)
  answers['cdn.h'] = () => {
    cache.update({
      'User.getInfo': { i: { '@s.talentExp': 100 } },
      'Bag.getList': { l: { '@a': [{ cId: 166, num: 2 }] } },
    })
    return {}
  }
  page.goLeft()
  await pass(3000)
  expect(boxNames()).toEqual(['TalentExpBox'])
  UI.remove(openBoxes()[0]!)
  await pass(200)
  expect([page.lbl_num.text, told.length]).toEqual(['x2', 2])
})

test('a worn-out manual can be neither put on nor off', async () => {
  study(0)
  change({ cardEso: 1510403 })
  // Replaces the whole list, so the manual has just the durability given here.
  const own = (durability: number) => cache.set('cardEsoterica.getList', { l: [{ id: 1510403, durability }] })
  own(0)
  const box = MijiDetailBox.show(1510403)
  await pass(100)
  expect([box.btn_wear.visible, box.btn_unwear.visible]).toEqual([false, true])
  // Both buttons are tapped, the hidden one too, since neither may send anything at durability 0.
  for (const button of [box.btn_unwear, box.btn_wear]) tapOn(button)
  await pass(100)
  expect(told).toEqual([])
  // The box stays open while the list is replaced, so it must not go by the durability it found on
  // opening. Taking off is sent as cId 0.
  own(9)
  tapOn(box.btn_unwear)
  await pass(100)
  expect(told).toEqual(['cde.b {"cId":0}'])
})

test('an ultimate waits for the position in the sect', async () => {
  // The attack waits for a higher position and shows its preview button; the defence is at the
  // top, so its step button stays visible but disabled.
  playTypical(60, { group: 2, pos: 3, cardSkill: { atk: 4, def: 11 } } as never)
  const { panel } = await open()
  panel.rbtn_3.selected = true
  panel.rbtn_3.group!.dispatch('change')
  await pass(100)
  const page = (panel as any).ultimates
  expect([page.btn_view_atk.visible, page.btn_level_up_atk.visible]).toEqual([true, false])
  expect(page.lbl_cost_atk.text).toMatch(/可突破$/)
  expect([page.btn_level_up_def.visible, page.btn_level_up_def.enabled]).toEqual([true, false])
  expect(page.lbl_level_def.text).toBe('(十阶)')
})
