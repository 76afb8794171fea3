/*
 * Plays the equipment screens against scripted answers in a browser. Handlers in answers are keyed
 * by request name, told collects what was sent, and pass lets time go by so that delays, movies
 * and requests can finish. Most state is put straight into the cache, which also serves to imitate
 * changes whose answer never reached the screen. The expectations look at open boxes, list sizes
 * and exact request texts, so a change in timing or in the order of ids can break them.
 */
import { expect, test, vi } from 'vitest'
import type { DisplayObject } from '../../../engine/display/displayObject'
import { cache } from '../../../framework/data/cache'
import { put } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { UI } from '../../../framework/ui/ui'
import { getUserField } from '../../core/player/userField'
import { UserInfoService } from '../../core/player/userInfoService'
import { type Answer, screens } from '../../core/session/screens'
import { EquipPropModel } from '../../models/role/equipPropModel'
import { playTypical } from '../../models/testing'
import { boxNames, openBoxes, tapOn, testFeature } from '../../ui/featureTest'
import type { EquipCompareBox } from './compare/equipCompareBox'
import { EquipExchangeView } from './compare/equipExchangeView'
import type { EquipMainView } from './equipMainView'
import { EquipPanel } from './equipPanel'
import type { FashionView } from './fashion/fashionView'
import { EquipGemChangeView } from './gems/equipGemChangeView'
import { EquipGemExchangeView } from './gems/equipGemExchangeView'
import { EquipBreakPanel } from './smelting/equipBreakPanel'
import { appraiseThenCompare, wearEquip } from './wearEquip'

const growth = ['equip', 'equip_lv', 'equip_master', 'equip_entry', 'equip_change', 'gem', 'gem_master']
const others = [
  'gem_position',
  'fashion',
  'item',
  'open_level',
  'level',
  'formula',
  'token',
  'booty',
  'npc',
  'kill_title',
]
const game = testFeature('equip', ['equip'], [...growth, ...others])
const { answers, told, pass } = game

/**
 * Replaces the whole list of owned pieces, so a test holds just the ones it names.
 */
const own = (...pieces: object[]) => cache.update({ 'Equip.getList': { l: { '@a': pieces } } })

test('a new tier is celebrated, then counted on, then paid; power and levels wait for its movie', async () => {
  playTypical(10, { equipMaster: 1, equipWearInfo: 5 })
  const user = singleton(UserInfoService)
  // The handler changes the user's data before it returns the reward, so the new tier is in the
  // cache by the time wearEquip gets its reply.
  answers['e.a'] = () => {
    cache.update({ 'User.getInfo': { i: { '@s.equipMaster': 2, '@s.equipWearInfo': 3 } } })
    return { awds: [{ propId: 102, num: 40 }] }
  }
  const wearing = wearEquip(7)
  await pass(100)
  expect([boxNames(), user.isLockChange]).toEqual([['EquipMasterPromotionView'], true])
  // The lock ends with the movie, while the promotion box itself still stands open and has to be
  // removed by hand.
  await pass(6000)
  expect(user.isLockChange).toBe(false)
  UI.remove(openBoxes()[0]!)
  await pass(100)
  expect(boxNames()).toEqual(['GradeUpProgressBox'])
  await pass(4000)
  expect(boxNames()).toEqual(['CommonRewardPanel'])
  // The next piece of a set would cover them.
  expect(await Promise.race([wearing, 'still looking'])).toBe('still looking')
  UI.remove(openBoxes()[0]!)
  expect(await wearing).toBe(true)
})

// No handler for 'e.a' is set here, which stands for the refusal. The lock must be off afterwards,
// or later changes of power would stay hidden.
test('a refused wear changes nothing and holds nothing back', async () => {
  playTypical(10)
  expect(await wearEquip(7)).toBe(false)
  expect([boxNames(), singleton(UserInfoService).isLockChange]).toEqual([[], false])
})

// Each row gives the choice, whether the search goes on, and the number of requests. One request
// is sent whatever is decided; taking the found piece adds a second. Closing the box counts as
// stopping, not as keeping.
test.each([
  ['keeps what is worn', (box: EquipCompareBox) => tapOn(box.btn_change1), true, 1],
  ['takes what was found', (box: EquipCompareBox) => tapOn(box.btn_change2), true, 2],
  ['only closes the box', (box: EquipCompareBox) => UI.remove(box), false, 1],
])('whoever %s decides whether the next position comes', async (_, decide, goesOn, requests) => {
  playTypical(30)
  own({ cId: 99, eId: 20314, coe: 110, entries: [0] })
  answers['e.h'] = answers['e.a'] = () => ({})
  const found = EquipPropModel.get(99)!
  // The piece already lies in the bag when it is appraised, so the comparison can look it up by
  // its id, 99.
  const asked = appraiseThenCompare(found.posModel.propModel!, found)
  await pass(700)
  expect(boxNames()).toEqual(['EquipAppraiseBox'])
  UI.remove(openBoxes()[0]!)
  await pass(100)
  decide(openBoxes()[0] as EquipCompareBox)
  await pass(100)
  expect([await asked, told.length]).toEqual([goesOn, requests])
})

// Pieces 91 and 93 have no entries and are chosen from the start; 92 has two and is left out until
// the test marks it. Melting it takes a confirmation: after 'no' nothing is sent, and after 'yes'
// two quick taps send a single request.
test('what is safe to melt is chosen already, and nobody melts gold by mistake', async () => {
  playTypical(30)
  own(
    { cId: 91, eId: 20111, coe: 100, entries: [] },
    { cId: 92, eId: 20115, coe: 100, entries: [0, 0] },
    { cId: 93, eId: 20112, coe: 100, entries: [] },
  )
  const ask = vi.fn(async (): Promise<Answer> => 'no')
  screens.confirm = ask
  const panel = EquipBreakPanel.show()
  await pass(100)
  const chosen = () => EquipPropModel.getList().filter(({ inBreak }) => inBreak)
  expect(chosen().map(({ cId }) => cId)).toEqual([91, 93])
  answers['e.b'] = () => ({ awds: [] })
  EquipPropModel.get(92)!.inBreak = true
  tapOn(panel.btn_all)
  await pass(100)
  expect([ask.mock.calls.length, told]).toEqual([1, []])
  ask.mockResolvedValue('yes')
  await pass(300)
  tapOn(panel.btn_all)
  tapOn(panel.btn_all)
  await pass(100)
  // The text pins the order of the ids too: 92 comes first although the list was filled from 91
  // upwards.
  expect(told).toEqual(['e.b {"cIds":[92,93,91]}'])
})

// Four boxes stand open while the cache loses pieces 91 and 93, the gems in the bag and the gem in
// the socket, without any request having been made. Each box has to notice by itself.
test('what a lost answer took away is no longer offered, and nobody asks for it again', async () => {
  playTypical(30)
  singleton(UserInfoService).tick()
  // Copies the other slots and the other fields of slot 1, so that only its first gem differs.
  const setGem = (gem1: number) => {
    const { equip } = getUserField()
    cache.update({ 'User.getInfo': { i: { '@s.equip': { ...equip, 1: { ...equip[1]!, gem1 } } } } })
  }
  setGem(7102)
  own(
    { cId: 91, eId: 20111, coe: 100, entries: [] },
    { cId: 92, eId: 20112, coe: 100, entries: [] },
    { cId: 93, eId: 20115, coe: 100, entries: [0, 0] },
  )
  cache.set('Bag.getList', { l: [{ cId: 7102, num: 5 }] })
  const smelting = EquipBreakPanel.show()
  const exchange = EquipExchangeView.show()
  const conversion = EquipGemExchangeView.show()
  const sockets = EquipGemChangeView.show(1, 1)
  await pass(200)
  const offers = () => [
    ...[smelting.list_equip, exchange.list_equip, conversion.list_gem].map((list) => list.numElements),
    sockets.currentState,
  ]
  // Both boxes get a selection before the data goes, since a choice that outlives its item is what
  // could still be sent.
  tapOn(exchange.list_equip.getElementAt(0) as DisplayObject)
  tapOn(conversion.list_gem.getElementAt(0) as DisplayObject)
  expect(offers()).toEqual([3, 1, 1, 'state_1'])
  setGem(0)
  cache.update({
    'Equip.getList': { l: { '@d_cId_@91': 1, '@d_cId_@93': 1 } },
    'Bag.getList': { l: { '@d_cId_@7102': 1 } },
  })
  await pass(200)
  expect(offers()).toEqual([1, 0, 0, 'state_2'])
  // All three buttons are tapped, yet only smelting has something left: piece 92. The other two
  // must send nothing for the vanished selections.
  for (const button of [smelting.btn_all, exchange.btn_change, conversion.btn_change]) tapOn(button)
  await pass(100)
  expect(told).toEqual(['e.b {"cIds":[92]}'])
})

// Level and tier change in the cache with no wear request from this test. The open page has to
// raise its power, and the promotion box must appear once; the later 'user_equip_change' may not
// bring it back.
test('a late answer to a wear still shows the new power and tells of the new tier, once', async () => {
  playTypical(10, { equipMaster: 1, equipWearInfo: 0 })
  singleton(UserInfoService).tick()
  const panel = EquipPanel.show()
  await pass(300)
  const { btn_zhanli } = panel.container.getChildAt(0) as EquipMainView
  const before = Number(btn_zhanli.lbl_num.text)
  const { equip } = getUserField()
  const stronger = { ...equip, 1: { ...equip[1]!, lv: equip[1]!.lv + 20 } }
  cache.update({ 'User.getInfo': { i: { '@s.equip': stronger, '@s.equipMaster': 2 } } })
  await pass(200)
  expect(Number(btn_zhanli.lbl_num.text)).toBeGreaterThan(before)
  expect(boxNames()).toEqual(['EquipMasterPromotionView'])
  await pass(6000)
  UI.remove(openBoxes()[0]!)
  put('user_equip_change')
  await pass(200)
  expect(boxNames()).toEqual([])
  UI.remove(panel)
})

// Tab 3 is the gem page, still locked for this player. A single child in the container shows that
// the refused page was not even built.
test('the panel opens on its first page when the wanted one is locked', async () => {
  playTypical(10)
  const panel = EquipPanel.show(3)
  await pass(200)
  expect([panel.rbtn_1.selected, panel.rbtn_3.selected, panel.container.numChildren]).toEqual([
    true,
    false,
    1,
  ])
  UI.remove(panel)
})

test('two gems become another one, once for two quick taps, and the last one leaves the list', async () => {
  playTypical(40)
  cache.set('Bag.getList', { l: [{ cId: 7102, num: 5 }] })
  const box = EquipGemExchangeView.show()
  await pass(100)
  game.finger.frames(3)
  tapOn(box.list_gem.getElementAt(0) as DisplayObject)
  await pass(100)
  tapOn(box.btn_max)
  // Two gems make one, so five allow two exchanges at most, and these use four: '5/4' is owned
  // against needed.
  expect([box.lbl_num.text, box.lbl_consume.text]).toEqual(['2', '5/4'])
  answers['e.f'] = () => {
    cache.set('Bag.getList', { l: [] })
    return { awds: [] }
  }
  tapOn(box.btn_change)
  tapOn(box.btn_change)
  // The answer empties the bag, so the row must go and the notice for an empty list appear, while
  // the second tap leaves no request of its own.
  await pass(500)
  expect(told).toEqual(['e.f {"cId":7102,"tId":7112,"num":2}'])
  expect([box.list_gem.numElements, box.grp_no.visible]).toEqual([0, true])
})

// Both costumes have no durability left. The worn one is shown first and can be taken off; once
// the cache says it is off, tapping the same button sends nothing, but the costume is still there
// to be looked at.
test('the costume that is worn is the one to be seen, and worn-out clothes stay in the wardrobe', async () => {
  playTypical(40, { fashion: [0, 0, 210001] })
  cache.set('Fashion.getList', { l: [210001, 210002].map((cId) => ({ cId, durability: 0, new: 0 })) })
  const panel = EquipPanel.show(4)
  await pass(300)
  const view = panel.container.getChildAt(0) as FashionView
  tapOn(view.tab_lv.getElementAt(2) as DisplayObject)
  await pass(300)
  expect([view.lbl_name.text, view.btn_wear.label]).toEqual(['青衫客', 'main@takeOff'])
  cache.update({ 'User.getInfo': { i: { '@s.fashion': [0, 0, 0] } } })
  await pass(300)
  tapOn(view.btn_wear)
  await pass(100)
  expect(told).toEqual([])
  UI.remove(panel)
})
