/*
 * Drives the partner boxes as a player would, with prepared answers in place of the server's and
 * with the lists laid straight into the cache. A test sets the scene with `play` and `own`, opens
 * a box, taps, lets time go by with `pass`, and then compares what the boxes show and which
 * requests `told` has gathered. Nothing that waits for a motion or an answer can be expected
 * before time has been let pass.
 */
import { expect, test, vi } from 'vitest'
import { TouchEvent } from '../../../engine/display/touch'
import { Event } from '../../../engine/events/event'
import { resources } from '../../../engine/resource/resourceManager'
import { cache } from '../../../framework/data/cache'
import { UI } from '../../../framework/ui/ui'
import { OpenModule } from '../../core/openers/openModule'
import { playAs, testClock } from '../../core/testing'
import { PartnerModel } from '../../models/partner/partnerModel'
import { partnerExpItem, partnerInvitation } from '../../shared/growth/ids'
import { npcPartnerInvite } from '../../shared/growth/rows/partner'
import { boxNames, openBoxes, tapOn, testFeature } from '../../ui/featureTest'
import { PartnerGiftBox } from './detail/partnerGiftBox'
import { PartnerLvup } from './detail/partnerLvup'
import { PartnerMainPanel } from './list/partnerMainPanel'
import { PartnerInviteRoulette } from './outing/partnerInviteRoulette'
import { tellOuting } from './outing/tell'

const tables = [
  'item',
  'npc',
  'npc_partner_lv',
  'npc_partner_invite',
  'group_position',
  'open_level',
  'param',
]
const { answers, told, pass: run } = testFeature('partner', [], [...tables, 'level', 'kill_title', 'getway'])
const NOW = 1_800_000_000

/** Motions go by the clock that tells the server's time. */
async function pass(ms: number): Promise<void> {
  // Both clocks take the same steps of 50 ms, so that a motion and the server's time never drift
  // apart by more than one step. Other times are rounded up: `pass(120)` takes three steps and
  // runs 150 ms.
  for (let at = 0; at < ms; at += 50) {
    testClock.ms += 50
    await run(50)
  }
}

/**
 * Sets the whole bag and adds nothing to it: what a call leaves out is no longer owned, and
 * `own()` empties it.
 */
const own = (...props: [cId: number, num: number][]) =>
  cache.set('Bag.getList', { l: props.map(([cId, num]) => ({ cId, num })) })

/**
 * `met` gives `af` by id; whoever is left out gets 0 and level 0, and so counts as still to be
 * met. `more` is spread last, which lets a test replace a default such as `invitePoint`.
 */
function play(met: Record<number, number>, more = {}): void {
  // Whoever lacks something is led to it.
  vi.spyOn(OpenModule, 'openBag').mockResolvedValue(undefined)
  testClock.set(NOW)
  const mainTask = { id: 60, do: 0, pg: 0 }
  // The next point is 60 seconds away, which the panel shows as 00:01:00 once no point is left.
  const invitePoint = { point: 2, nextTime: NOW + 60, cd: 1800 }
  const player = {
    uId: 5,
    lv: 60,
    mlv: 60,
    vip: 2,
    pos: 1,
    gc: 500,
    npcWife: 0,
    cookNum: 1,
    group: 2,
    sex: 1,
  }
  playAs({ ...player, skin: [], mainTask, invitePoint, ...more })
  const l = [1001, 1002, 1003, 1004, 1005, 1006].map((cId) => ({
    cId,
    af: met[cId] ?? 0,
    lv: met[cId] ? 1 : 0,
  }))
  cache.set('Partner.getList', { l })
  cache.set('Food.getList', { l: [] })
  own()
}

/**
 * What `show` returns is ignored: the box that lies on top after 300 ms is handed back.
 */
async function open(show: () => unknown): Promise<any> {
  show()
  await pass(300)
  return openBoxes().at(-1)
}
const shown = (panel: any) => panel.list_partner.children.map(({ data }: any) => data.cId)

test('letters that wait win over their senders at once, who come in one after the other', async () => {
  play({ 1001: 10 })
  const reveals: [number, () => void][] = []
  vi.spyOn(OpenModule, 'openFateNpcGet').mockImplementation(
    async (...reveal: any) => void reveals.push(reveal),
  )
  // Both letters lie in the bag before the panel opens, and must go out together in one `nfa.o`.
  own([partnerInvitation(1002), 1], [partnerInvitation(1003), 1])
  answers['nfa.o'] = () => ({})
  const panel = await open(PartnerMainPanel.show)
  // The two have joined the list although the answer was empty and no new list was laid into the
  // cache.
  expect(shown(panel)).toEqual([1003, 1002, 1001])
  expect(told).toEqual([`nfa.o {"ids":[${partnerInvitation(1002)},${partnerInvitation(1003)}]}`])
  expect(reveals.map(([cId]) => cId)).toEqual([1002])
  // The second argument of a reveal is what it calls when it is over; 1003 may not come before
  // that of 1002 has been called.
  reveals[0]![1]()
  await pass(50)
  expect(reveals.map(([cId]) => cId)).toEqual([1002, 1003])
})

test('the other tab shows who is still to be met, and leads to how she can be found', async () => {
  play({ 1001: 10 })
  const panel = await open(PartnerMainPanel.show)
  panel.tab_partner.selectedIndex = 1
  panel.tab_partner.dispatch(Event.CHANGE)
  await pass(100)
  expect([shown(panel), panel.g_bottom.visible]).toEqual([[1006, 1005, 1004, 1003, 1002], false])
  panel.list_partner.children[0].onTouchTap()
  await pass(100)
  const detail = openBoxes().at(-1) as any
  expect([detail.name, detail.g_met.visible, detail.lbl_getway.text]).toEqual([
    'PartnerLvup',
    false,
    PartnerModel.get(1006)!.partnerConf!.getway,
  ])
})

test('a swipe turns to the next one of those who were met', async () => {
  play({ 1001: 10, 1004: 20 })
  const detail = await open(() => PartnerLvup.show(PartnerModel.get(1004)!))
  const swipe = (from: number, to: number) => {
    const touch = (type: string, stageX: number) => {
      const event = new TouchEvent(type)
      // Defining the property works even if the event's class has no more than a getter for it,
      // where a plain assignment would fail.
      Object.defineProperty(event, 'stageX', { value: stageX })
      detail.cop_boss1.dispatchEvent(event)
    }
    touch(TouchEvent.BEGIN, from)
    touch(TouchEvent.END, to)
    return detail.plate.lbl_name.text
  }
  const [first, second] = [1004, 1001].map((cId) => PartnerModel.get(cId)!.c!.name)
  // From 1004, a swipe to the right finds nobody before her, and 20 to the left is too short. 40
  // to the left turns to 1001, and 100 more stays there, since nobody follows. The row has two
  // ends and does not go round.
  expect([swipe(300, 400), swipe(300, 280), swipe(300, 260), swipe(300, 200)]).toEqual([
    first,
    first,
    second,
    second,
  ])
  expect(swipe(300, 400)).toBe(first)
})

test('what is missing for the next level is taken from notes about her kind', async () => {
  play({ 1001: 10 })
  const need = PartnerModel.get(1001)!.lvConf!.exp
  // One note short, with five of item 963 to change: the exchange must ask for just the missing
  // one, hence `num` 1 below.
  own([partnerExpItem(1001), need - 1], [963, 5])
  const detail = await open(() => PartnerLvup.show(PartnerModel.get(1001)!))
  expect([detail.pro_num.labelDisplay.text, detail.btn_exchange.visible]).toEqual([
    `${need - 1}/${need}`,
    true,
  ])
  tapOn(detail.btn_exchange)
  await pass(100)
  answers['nfa.n'] = () => ({ awds: [] })
  answers['nfa.d'] = () => ({})
  tapOn((openBoxes().at(-1) as any).btn_confirm)
  await pass(100)
  // The answer to the exchange brings no new bag, so the full count is laid down by hand; the open
  // box has to notice it and light the tip.
  own([partnerExpItem(1001), need])
  await pass(100)
  expect(detail.btn_level_up.tip.visible).toBe(true)
  tapOn(detail.btn_level_up)
  // This tap comes while the first is still unanswered and must not send a second `nfa.d`.
  tapOn(detail.btn_level_up)
  await pass(100)
  expect(told).toEqual([`nfa.n {"id":963,"tId":${partnerExpItem(1001)},"num":1}`, 'nfa.d {"cId":1001}'])
})

test('a held button gives one gift after the other, and stops with the last', async () => {
  play({ 1001: 10 })
  let left = 3
  own([937, left])
  // Each answer lowers the bag before it returns, so the count runs 3, 2, 1, 0 while the button is
  // held.
  answers['nfa.b'] = () => {
    own([937, --left])
    return {}
  }
  const box = await open(() => PartnerGiftBox.show(1001))
  const { btn_send } = box.list.children[0]
  btn_send.dispatch(TouchEvent.BEGIN)
  await pass(2000)
  btn_send.dispatch(TouchEvent.END)
  // Nothing is left by now, so this tap must send nothing and `told` stays at three.
  tapOn(btn_send)
  await pass(100)
  expect([told.length, left]).toEqual([3, 0])
})

test('a companion who could not be chosen is not marked as such', async () => {
  play({ 1001: 10 })
  const detail = await open(() => PartnerLvup.show(PartnerModel.get(1001)!))
  // The mark is set first, as if the button had already switched itself. No answer is prepared for
  // `nfa.m`, so the choice fails and the mark has to be taken back.
  detail.btn_show.selected = true
  tapOn(detail.btn_show)
  await pass(100)
  expect([told, detail.btn_show.selected]).toEqual([['nfa.m {"cId":1001}'], false])
})

test('an outing is told from the cards to the dish, and the next one is another story', async () => {
  // What the network brings takes no part in the test's time.
  const movies = ['partner_draw', 'mask_partner_show'].flatMap((movie) =>
    ['ske_json', 'tex_json', 'tex_png'].map((part) => resources.load(`${movie}_${part}`)),
  )
  await Promise.all(movies)
  play({ 1001: 10, 1002: 10 })
  // `time` is what makes the story end with the dish, where 600 seconds read 00:10:00; without it
  // the telling stops after the result box.
  answers['nfa.k'] = () => ({ npcs: [{ npc: 1002, propId: partnerExpItem(1002), num: 2, time: 600 }] })
  const panel = await open(PartnerMainPanel.show)
  tapOn(panel.btn_date)
  const seen: string[] = []
  const places = new Set()
  const words = new Set()
  // Looks at the top box every 100 ms, for 40 seconds at most, and taps on wherever the story
  // waits for the player. A name is noted when it differs from the last one, so a box that stays
  // for many steps counts once.
  for (let i = 0; i < 400 && seen.at(-1) !== 'PartnerCookingBox'; i++) {
    await pass(100)
    const name = boxNames().at(-1)!
    if (seen.at(-1) !== name && name !== 'PartnerMainPanel') seen.push(name)
    const view = openBoxes().at(-1) as any
    if (name === 'PartnerInviteTalkView') {
      places.add(view.img_bg.source)
      tapOn(view.rect1)
    }
    if (name === 'PartnerInviteShowView' && view.btn_close.visible) {
      words.add(view.lbl_talk.text)
      tapOn(view.btn_close)
    }
    if (name === 'PartnerInviteResultBox') tapOn(view.rect1)
  }
  expect(seen).toEqual([
    'PartnerInviteRoulette',
    'PartnerInviteTalkView',
    'PartnerInviteShowView',
    'PartnerInviteResultBox',
    'PartnerCookingBox',
  ])
  expect((openBoxes().at(-1) as any).lbl_time.text).toBe('00:10:00')
  const { talk, ...first } = npcPartnerInvite[1002]!
  expect([[...places], [...words]]).toEqual([[first.res], [first.lines]])
  UI.clearBox()
  // The first outing has raised her count to 1. The row itself and its `more` form one list, so
  // index 1 is `more[0]`, whose first words must show now.
  void tellOuting({ npc: 1002, propId: 1, num: 1 })
  await pass(100)
  expect((openBoxes().at(-1) as any).lbl_talk.text).toBe(first.more![0]!.talk[0]!.desc)
})

test('without points no outing is asked for; all at once comes without a story', async () => {
  play({ 1001: 10 }, { invitePoint: { point: 0, nextTime: NOW + 60, cd: 1800 } })
  const panel = await open(PartnerMainPanel.show)
  expect(panel.lbl_times.text).toBe('00:01:00')
  tapOn(panel.btn_date)
  await pass(100)
  expect(told).toEqual([])
  UI.clearBox()

  play({ 1001: 10 })
  // Two outings with the same companion stay two rows of one box; they are not added up.
  answers['nfa.k'] = () => ({ npcs: [1, 2].map((num) => ({ npc: 1001, propId: 963, num })) })
  const patron = await open(PartnerMainPanel.show)
  patron.btn_yijian.selected = true
  patron.btn_yijian.dispatch(Event.CHANGE)
  tapOn(patron.btn_date)
  await pass(300)
  const box = openBoxes().at(-1) as any
  expect([box.list.children.length, box.lbl_partner.visible, told]).toEqual([2, true, ['nfa.k {"quick":1}']])
})

test('the cards come to rest round the chosen one; who leaves before hears of nobody', async () => {
  play({ 1001: 10, 1002: 10 })
  const done = vi.fn()
  PartnerInviteRoulette.show(1002, done)
  // Counted from the first card, card 17 is the last to leave: it starts after 17 × 116.7 = 1983
  // ms and its moves take 80 frames, 1333 ms. It is gone at about 3317 ms, and the five that stay
  // have come to rest by then.
  await pass(3400)
  const roulette = UI.getUIComponent('PartnerInviteRoulette') as any
  expect(
    roulette.g_1.children.map(({ x }: any) => Math.round(x)).sort((a: number, b: number) => a - b),
  ).toEqual([-270, -160, 0, 160, 270])
  UI.remove(roulette)
  await pass(3000)
  // 6400 ms have gone by in all, more than the 5400 in which the undisturbed roulette below
  // reports back, so the silence does not come from looking too early.
  expect(done).not.toHaveBeenCalled()
  PartnerInviteRoulette.show(1001, done)
  await pass(5400)
  expect([done.mock.calls.length, UI.hasUIComponent('PartnerInviteRoulette')]).toEqual([1, false])
})
