/*
 * Runs the player information panels in a test stage, with taps, events and cached records in
 * place of a live game. Before each test the cache is filled anew with the viewer under u and
 * another player under f, and tests that need something else overwrite it. The tests cover the own
 * and the foreign page, settings, the code box and the comparison. Most steps let the stage pass
 * some time before they look at the result.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { DisplayObject } from '../../../engine/display/displayObject'
import { cache } from '../../../framework/data/cache'
import { put } from '../../../framework/runtime/events'
import { personCard } from '../../../server/testing/cards'
import '../../boot/platforms'
import { OpenModule } from '../../core/openers/openModule'
import { getGameSetValue, setGameSetValue } from '../../core/player/gameSet'
import { serverNow, setServerTime } from '../../core/time/serverClock'
import { writtenTables } from '../../shared/growth/rows/tables'
import { boxNames, openBoxes, tapOn, testFeature } from '../../ui/featureTest'
import { UIOpen } from '../../ui/views/uiOpen'
import type { ContrastTotalView } from './contrast/contrastTotalView'
import { DataContrastPanel } from './contrast/dataContrastPanel'
import { DataDetailView } from './detail/dataDetailView'
import { InfoViewEvents } from './infoEvents'
import { OtherPersonPanel } from './otherPersonPanel'
import type { MyInfoDataView } from './page/myInfoDataView'
import type { OtherDataView } from './page/otherDataView'
import { PLAYER_INFO } from './playerInfoData'
import { ExchangeCodeBox } from './settings/exchangeCodeBox'
import { SetPanel } from './settings/setPanel'

/**
 * Some names may occur both here and in writtenTables, so the Set below removes repeats.
 */
const tables = ['item', 'level', 'group', 'npc', 'open_level', ...Object.keys(writtenTables)]
const stage = testFeature('info', ['arm', 'shenbing', 'gp'], [...new Set(tables)])

/** First disciples of Wudang and Emei. */
const [me, she] = [12, 13]
/**
 * The viewer is built from a card of the tables but gets an id of his own, so that he is not taken
 * for that person.
 */
const ownId = 100_001

// The clock is fixed and tq1.time is 0, so the viewer holds no privilege card. His record goes
// into both caches, because the code under test reads user fields as well as the player
// information.
beforeEach(() => {
  setServerTime(1_700_000_000)
  const u = personCard(me)!
  const own = { ...u.i, uId: ownId, exp: 5, gameData: {}, moduleOff: '0', skin: [1, 1, 1, 1, 1, 1, 0, 0, 1] }
  cache.set('User.getInfo', { i: { ...own, cards: u.i.card, mainTask: { id: 99, do: 0 }, tq1: { time: 0 } } })
  cache.set(PLAYER_INFO, { u: { ...u, i: own }, f: personCard(she) })
})

/**
 * The middle of the part is converted to stage coordinates, so the tap goes to a place on the
 * stage and not straight to the part.
 */
const tapAt = (part: DisplayObject) => {
  const { x, y } = part.toGlobal(part.width / 2, part.height / 2)
  stage.finger.tap(x, y)
}
const tabOf = (panel: { tab: MyInfoDataView['tab'] }, index: number) =>
  panel.tab.getChildAt(index) as DisplayObject

test('the own page shows equipment, arts and treasures, each by a tap on its tab', async () => {
  // Leaves out f, so that no other player is in the cache when the own page opens.
  cache.set(PLAYER_INFO, { u: cache.get(PLAYER_INFO).u })
  const panel = OtherPersonPanel.show(ownId)
  await stage.pass(100)
  const page = panel.grp_container.getChildAt(0) as MyInfoDataView & Record<string, any>
  expect(panel.lbl_title.text).toBe('个人信息')
  expect(page.cop_item_1.lbl_name.text).not.toBe('')
  tapAt(tabOf(page, 1))
  await stage.pass(600)
  expect(page.cop_item_1.img.source).toMatch(/^item_/)
  expect(page.tab.selectedIndex).toBe(1)
  tapAt(tabOf(page, 2))
  await stage.pass(1000)
  expect(page.currentState).toBe('state_2')
  const [first] = page.list_booty.children as any[]
  // The spy replaces openArm, so the tap opens no further view and only the arguments of the call
  // count.
  const open = vi.spyOn(OpenModule, 'openArm').mockResolvedValue()
  tapOn(first.list_book.getChildAt(0))
  // Comparing the complete list of calls also proves that one tap led to a single call.
  expect(open.mock.calls).toEqual([['detail', expect.anything()]])
})

test("somebody of the tables bears his own name, and his numbers are not the viewer's", async () => {
  const panel = OtherPersonPanel.show(she)
  await stage.pass(100)
  const page = panel.grp_container.getChildAt(0) as OtherDataView
  expect([panel.lbl_title.text, page.btn_contrast.visible]).toEqual(['他人信息', true])
  // The expected name comes from the cached record, so the test doesn't depend on the wording in
  // the tables.
  expect(page.lbl_main_name.textFlow![0]!.text).toBe(cache.get(PLAYER_INFO).f.i.uNa)
  tapAt(panel.tab_personaldate.getChildAt(1) as DisplayObject)
  await stage.pass(100)
  // The first page stays in the container when the tab changes, so the details are its second
  // child.
  const details = panel.grp_container.getChildAt(1) as DataDetailView
  expect(details).toBeInstanceOf(DataDetailView)
  // The experience part belongs to the viewer alone and must be hidden here, while the comparison
  // is offered.
  expect([details.grp_exp.visible, details.btn_contrast.visible]).toEqual([false, true])
  expect(details.list_detail.numElements).toBeGreaterThan(2)
})

test('who wanted no invitations for today wants them again, or never', async () => {
  // A refusal dated now makes the invitation button start unselected.
  setGameSetValue('inviteFightToday', serverNow())
  const panel = new SetPanel()
  UIOpen.openBox(panel)
  await stage.pass(100)
  expect([panel.btn_invite.selected, panel.musicBar.value, panel.effectBar.value]).toEqual([false, 10, 10])
  tapAt(panel.btn_invite)
  // The first tap sets inviteFight to 1 and clears the refusal for today; the second tap below
  // turns 1 into 2.
  expect([getGameSetValue('inviteFight'), getGameSetValue('inviteFightToday')]).toEqual([1, 0])
  await stage.pass(500)
  tapAt(panel.btn_invite)
  expect(getGameSetValue('inviteFight')).toBe(2)
})

test('a code that the server refuses stays where it was typed', async () => {
  const box = new ExchangeCodeBox()
  UIOpen.openBox(box)
  await stage.pass(100)
  box.txt_code.text = 'jianghu888'
  tapOn(box.btn_exchange)
  await stage.pass(1500)
  // No answer has been prepared for code.a yet, so the exchange fails and both the box and its
  // text must remain.
  expect([openBoxes(), box.txt_code.text]).toEqual([[box], 'jianghu888'])
  // From here the server grants a reward. The code box must then be gone, with the reward panel as
  // the only open box.
  stage.answers['code.a'] = () => ({ awds: [{ id: 101, num: 5 }] })
  tapOn(box.btn_exchange)
  await stage.pass(1500)
  expect(boxNames()).toEqual(['CommonRewardPanel'])
})

/**
 * Number() gives NaN for a shortened or decorated figure, so these comparisons need powers that
 * the label writes in plain digits.
 */
const shownPower = (view: object, side: 1 | 2) => Number((view as any)[`lbl_fp_${side}`].text)
const rowsOf = (view: object, side: 1 | 2) => (view as any)[`list_${side}`].children as any[]

test('what the comparison shows of each kind adds up to its power on the same page', async () => {
  const panel = DataContrastPanel.show()
  await stage.pass(100)
  // A function, because each event puts another view in the container and a stored one would be
  // out of date.
  const view = () => panel.grp_container.getChildAt(0) as any
  const { formatAttrs } = cache.get(PLAYER_INFO).f
  const fp = (group: string, module: string) => formatAttrs[group][module].fp
  put(InfoViewEvents.show_contrast_wuxue_view)
  await stage.pass(100)
  const arts = rowsOf(view(), 2).map((row) => row.data.art.fp as number)
  // The sum of the listed arts must equal the module's power exactly; for the treasures below, a
  // difference of up to 2 points is allowed.
  expect(arts.reduce((sum, each) => sum + each)).toBe(fp('card', 'newCard'))
  put(InfoViewEvents.show_contras_booty_view)
  await stage.pass(100)
  const attack = rowsOf(view(), 2).reduce((sum, row) => sum + (row.data.attributes.get('atk') ?? 0), 0)
  // Two shares of a suit are cut to whole points apart from each other.
  expect(Math.abs(attack - formatAttrs.arm.booty.atk)).toBeLessThan(3)
  put(InfoViewEvents.show_contras_equip_view)
  await stage.pass(100)
  // Setting the index is followed by a change event sent by hand, which stands in for the tap that
  // would switch the view.
  view().tab.selectedIndex = 1
  view().tab.dispatch('change')
  await stage.pass(100)
  // The gem view is the second child, since the equipment view opened first and stays in the
  // container.
  const gems = view().grp_main.getChildAt(1)
  expect([shownPower(gems, 1), shownPower(gems, 2)]).toEqual([
    cache.get(PLAYER_INFO).u.formatAttrs.equip.gem.fp,
    fp('equip', 'gem'),
  ])
})

test('the cross leads back to all powers first, and two who have nothing are equals', async () => {
  // Neither record has any powers; the other player has nothing but an id.
  cache.set(PLAYER_INFO, { u: {}, f: { i: { uId: 7 } } })
  const panel = DataContrastPanel.show()
  await stage.pass(100)
  const total = panel.grp_container.getChildAt(0) as ContrastTotalView
  const [first] = total.list_contrast_all.children as any[]
  // Both bars stand at 1 although the label says 0, so two players without power look equal
  // instead of showing empty bars.
  expect([first.pro_my.value, first.pro_other.value, first.pro_my.labelDisplay.text]).toEqual([1, 1, '0'])
  tapOn(first.btn_detail)
  await stage.pass(600)
  expect(panel.grp_container.getChildAt(0)).not.toBe(total)
  tapOn(panel.btn_close)
  await stage.pass(600)
  // toBe asks for the same object, so the total view has to be kept and brought back, not built
  // again. Only a second tap on the cross closes the panel.
  expect(panel.grp_container.getChildAt(0)).toBe(total)
  tapOn(panel.btn_close)
  expect(boxNames()).toEqual([])
})

test('the list of taken pills opens and closes by its own button, and by a tap anywhere else', async () => {
  const panel = DataContrastPanel.show()
  await stage.pass(100)
  put(InfoViewEvents.show_contras_pill_view)
  await stage.pass(100)
  const view = panel.grp_container.getChildAt(0) as any
  const open = () => [view.g_tip_1.visible, view.g_tip_2.visible]
  const tap = async (part: DisplayObject) => {
    tapAt(part)
    await stage.pass(600)
    return open()
  }
  // The awaits in the array run one after another: the first tap opens list 1, the second opens
  // list 2 and closes list 1, the third closes list 2.
  expect([await tap(view.btn_pill_1), await tap(view.btn_pill_2), await tap(view.btn_pill_2)]).toEqual([
    [true, false],
    [false, true],
    [false, false],
  ])
  // A list is opened again first, so that the tap elsewhere has something to close. The result is
  // checked at once, without letting time pass.
  await tap(view.btn_pill_1)
  stage.finger.tap(375, 520)
  expect(open()).toEqual([false, false])
})
