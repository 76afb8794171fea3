import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { on } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { getGameSetValue } from '../../core/player/gameSet'
import { serverNow, setServerTime } from '../../core/time/serverClock'
import { playTypical } from '../../models/testing'
import { FunKey } from '../../shared/funKey'
import { cardId } from '../../shared/growth/ids'
import { boxNames, openBoxes, tapOn, testFeature } from '../../ui/featureTest'
import type { CardConfirmBox } from './cardConfirmBox'
import type { CardShowPanel } from './cardShowPanel'
import { LotteryPanel } from './lotteryPanel'
import { LotteryTierItem } from './lotteryTierItem'

const tables = ['card_draw', 'item', 'open_level', 'group', 'npc', 'level', 'param', 'icon_adjust']
const arts = ['skill', 'skill_master', 'skill_talent', 'headicon', 'kill_title']
const { answers, told, pass } = testFeature(null, ['npc', 'gp'], [...tables, ...arts])

const SECT = 2
const TICKET = 167
const card = (position: number) => cardId(SECT, position, 3)
const draws = () => told.filter((line) => line.startsWith('cdn.c'))

async function open(gc: number, tickets: number, free = {}): Promise<{ panel: any; first: LotteryTierItem }> {
  playTypical(60, { group: SECT, gc, guide: 2047, mainTask: { id: 60, do: 0, pg: 0 } } as never)
  cache.set('Bag.getList', { l: tickets ? [{ cId: TICKET, num: tickets }] : [] })
  const none = { freeTimes: 0, freeCd: 0, tenFreeCd: serverNow() + 500, tlNum: 3 }
  cache.set('Card.getDrawInfo', { l: [Object.assign({}, none, free), none, none] })
  const panel = UI.openBox(new LotteryPanel(SECT)) as any
  await pass(300)
  return { panel, first: panel.list_1.getVirtualElementAt(0) }
}

beforeEach(() => {
  setServerTime(1_800_000_000)
  answers['shop.md'] = () => ({ i: { ref: 0, refYb: 0 }, l: [] })
  answers['cdn.c'] = ({ times }) => ({
    award: Array.from({ length: times }, (_, at) =>
      at < 3
        ? { propId: card(1), num: 1, toId: 109, toNum: 12, tranNum: 1 }
        : { propId: card((at % 6) + 1), num: 1 },
    ),
  })
})

test('a tier that is filled when the panel has gone draws nothing', () => {
  const row = Object.assign(new LotteryTierItem(), { skinName: 'ItemMenpaiCardSkin', data: 1 })
  expect((row as any).clocks).toEqual([])
})

test('the first draw for diamonds is asked about, and after a yes none is', async () => {
  const { first } = await open(1000, 5)
  expect([first.card_danchouyb.text, first.card_shilianchouyb.text]).toEqual(['5/1', '90'])
  tapOn(first.card_shilian)
  await pass(100)
  const box = openBoxes().at(-1) as CardConfirmBox
  expect([boxNames().at(-1), box.lbl_gc.text, box.lbl_time.text]).toEqual(['CardConfirmBox', 'x90', '10'])
  tapOn(box.btn_no)
  await pass(2000)
  expect(draws()).toEqual([])
  tapOn(first.card_shilian)
  await pass(100)
  tapOn((openBoxes().at(-1) as CardConfirmBox).btn_yes)
  await pass(100)
  expect([draws(), getGameSetValue('lottery_tip')]).toEqual([['cdn.c {"times":10,"qlty":1}'], 1])
  const show = openBoxes().at(-1) as CardShowPanel
  await pass(5000)
  tapOn(show.btn_again)
  await pass(100)
  expect([draws().length, boxNames()]).toEqual([2, ['LotteryPanel', 'CardShowPanel']])
})

test('while an answer is awaited other taps draw nothing', async () => {
  let answer!: (reply: object) => void
  answers['cdn.c'] = () => new Promise((resolve) => (answer = resolve))
  const { first } = await open(1000, 20)
  for (const button of [first.card_danchou, first.card_shilian, first.card_danchou]) {
    tapOn(button)
    await pass(2100)
  }
  expect(draws()).toHaveLength(1)
  answer({ award: [{ propId: card(2), num: 1 }] })
  await pass(100)
  expect(boxNames().at(-1)).toBe('CardShowPanel')
})

test('free draws say so, and a countdown that ends makes the next one free', async () => {
  const { first } = await open(0, 0, { freeTimes: 2, freeCd: serverNow() + 2 })
  expect([first.card_danchou.label, first.grp_free1.visible, first.grp_one.visible]).toEqual([
    '单 抽',
    true,
    false,
  ])
  const past = serverNow() - 1
  const free = { freeTimes: 2, freeCd: past, tenFreeCd: past, tlNum: 3 }
  cache.update({ 'Card.getDrawInfo': { '@s.l': [free] } })
  await pass(100)
  expect([first.card_danchou.label, first.card_shilian.label, first.lbl_counter_1.text]).toEqual([
    '本次免费',
    '本次免费',
    '2/5',
  ])
  tapOn(first.card_shilian)
  await pass(100)
  expect(draws()).toEqual(['cdn.c {"times":10,"qlty":1}'])
})

test('a wait that ends before the server has sent the new day does not stand still at zero', async () => {
  const { first } = await open(0, 0, { freeTimes: 0, freeCd: serverNow() + 2 })
  expect(first.grp_free1.visible).toBe(true)
  setServerTime(serverNow() + 2)
  await pass(1200)
  expect([first.grp_free1.visible, first.lbl_counter_1.text]).toEqual([false, '0/5'])
})

test('only open tiers call with a mark for what is free', async () => {
  const isOpen = vi.spyOn(FunUnlockManager.i, 'isOpen').mockImplementation((id) => id !== FunKey.chouka1)
  onTestFinished(() => isOpen.mockRestore())
  const past = serverNow() - 1
  const { first } = await open(0, 0, { freeTimes: 2, freeCd: past, tenFreeCd: past })
  expect([first.mengban.visible, first.img_icon_1.visible, first.img_icon_2.visible]).toEqual([
    true,
    false,
    false,
  ])
})

test('finds behind the panel draw no tier anew', async () => {
  const { first } = await open(100, 3)
  const drawn = vi.spyOn(first as any, 'showDraw')
  cache.update({ 'Bag.getList': { l: { '@a': [{ cId: 175, num: 1 }] } } })
  await pass(100)
  expect(drawn).not.toHaveBeenCalled()
  cache.update({ 'Bag.getList': { l: { [`@f_cId_@${TICKET}`]: { num: -1 } } } })
  await pass(100)
  expect(first.card_danchouyb.text).toBe('2/1')
})

test.each([
  ['dealt to the end', 0],
  ['skipped at once', 200],
  ['skipped while cards are dealt', 1400],
])('cards are %s: all show, and what was changed says into what', async (_, skipAt) => {
  const closed = vi.fn()
  const hearing = on('chouka_awd_remove', closed)
  const { first } = await open(0, 10)
  tapOn(first.card_shilian)
  await pass(skipAt || 6000)
  const show = openBoxes().at(-1) as any
  if (skipAt) {
    expect(show.bottom_node.visible).toBe(false)
    tapOn(show)
    expect(show.bottom_node.visible).toBe(true)
    await pass(2000)
  }
  const cells = Array.from({ length: 10 }, (_, at) => show.list_item.getVirtualElementAt(at))
  expect(cells.map(({ grp_main }) => grp_main.scaleX)).toEqual(Array(10).fill(1))
  expect(cells.slice(7).map(({ lbl_card }) => lbl_card.text)).toEqual(Array(3).fill('武学币'))
  expect([show.card_num.text, show.list_item.touchChildren]).toEqual(['10/10', true])
  tapOn(show.btn_ok)
  await pass(500)
  expect([boxNames(), closed.mock.calls.length]).toEqual([['LotteryPanel'], 1])
  hearing.dispose()
})

test('whoever has left the library meanwhile still sees his cards, and cannot draw more', async () => {
  let answer!: (reply: object) => void
  answers['cdn.c'] = () => new Promise((resolve) => (answer = resolve))
  const { panel, first } = await open(0, 1)
  tapOn(first.card_danchou)
  await pass(100)
  UI.remove(panel)
  answer({ award: [{ propId: card(2), num: 1 }] })
  await pass(3000)
  const show = openBoxes().at(-1) as CardShowPanel
  expect([boxNames(), show.btn_again.visible, show.btn_ok.visible]).toEqual([['CardShowPanel'], false, true])
})
