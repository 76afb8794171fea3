/*
 * Drives the whole shop panel with canned answers: the ingot page, moving between tabs, the hint
 * for hidden tabs and the privilege cards. open prepares the player, an empty activity list and
 * the replies before it shows the panel, because the tabs are chosen from that state. Later
 * changes go into the cache through change, and the tests then let time pass so that listeners and
 * countdowns can react.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { PlatformBase } from '../../boot/platforms/platformBase'
import { setPlatform } from '../../boot/platforms/registry'
import { ActivityManager } from '../../core/activity/activityManager'
import { RechargeTabType as Tab } from '../../core/openers/viewTypes'
import { serverNow, setServerTime } from '../../core/time/serverClock'
import { playTypical } from '../../models/testing'
import { DAY } from '../../shared/time'
import { boxNames, tapOn, testFeature } from '../../ui/featureTest'
import { FullViewBehavior } from '../../ui/views/fullViewBehavior'
import { RechargePanel } from './index'

const tables = ['item', 'open_level', 'open_entrance', 'recharge', 'privilege_card', 'vip', 'activity']
const { answers, told, pass } = testFeature('recharge', [], [...tables, 'activity_gift', 'fund'])

const now = serverNow
/**
 * The blank after the route keeps a longer route that begins with the same letters from matching.
 */
const asked = (route: string) => told.filter((line) => line.startsWith(`${route} `))
const change = (fields: object) =>
  cache.update({
    'User.getInfo': { i: Object.fromEntries(Object.entries(fields).map(([name, v]) => [`@s.${name}`, v])) },
  })

/**
 * A bare page with the full view behaviour, enough to make the shop beneath it disappear.
 */
class FullPage extends UIComponent {
  constructor() {
    super()
    this.addBehavior(new FullViewBehavior('box'))
  }
}

async function open(tab?: Tab, player: object = {}): Promise<any> {
  const none = { time: 0, awardTs: 0 }
  const patron = { vip: 2, vipExp: 36, vipAward: 0, firstRecharge: 0, tq1: none, tq2: none }
  // player is spread last, so a test can replace any of the defaults, such as the card times.
  playTypical(30, { ...patron, nextDayTime: now() + 5000, moduleOff: '0', ...player })
  cache.set('Activity.getList', { l: [], v: 1 })
  ActivityManager.initActMap()
  answers['fd.a'] = () => ({})
  answers['pay.a'] = () => ({
    l: [1, 2, 3, 4, 5, 6].map((at) => ({ exNum: 0, firstChargeDouble: 1, buyNum: at === 2 ? 1 : 0 })),
  })
  void RechargePanel.show(tab)
  await pass(600)
  return UI.getUIComponent(RechargePanel)
}
const page = (panel: any) => panel.host.getView(panel.host.curSelect.name)

const payment = vi.fn()
beforeEach(() => {
  setServerTime(1_800_000_000)
  payment.mockReset().mockResolvedValue({ result: 0 })
  setPlatform(Object.assign(new PlatformBase(), { payment }))
})

test('ingots: how far the next level is, what is doubled, and one order for two taps', async () => {
  const panel = await open()
  const gold = page(panel)
  // The bar and the sentence must agree: 98 needed less 36 owned leaves the 62 named in the text
  // below.
  expect([gold.pro_vip.maximum, gold.pro_vip.value, gold.img_vip_2.source]).toEqual([
    98,
    36,
    'num_recharge_2_png',
  ])
  expect(gold.lbl_des.text).toBe('再获得62贵客经验，可升为3级贵客')
  const [first, second] = gold.list_pack.children
  expect([first.img_first.visible, first.lbl_extra.text, second.g_extra.visible]).toEqual([true, '60', false])
  tapOn(first)
  tapOn(first)
  await pass(300)
  // Two quick taps have to end in a single payment.
  expect(payment.mock.calls.map(([order]) => order.id)).toEqual([1])
  change({ vip: 10, vipExp: 7000 })
  put('user_vip_change')
  await pass(200)
  expect([gold.pro_vip.labelDisplay.text, gold.lbl_des.visible, gold.img_vip_1.visible]).toEqual([
    'MAX',
    false,
    true,
  ])
})

test('what is lacking within the shop leads to its own tab, and a closed module closes the shop', async () => {
  const panel = await open(Tab.tequan)
  expect(panel.host.curSelect.name).toBe(Tab.tequan)
  await RechargePanel.show(Tab.GC)
  await pass(300)
  // The second show has switched the tab of the open panel; a second shop would appear in
  // boxNames.
  expect([boxNames(), panel.host.curSelect.name]).toEqual([['RechargePanel'], Tab.GC])
  // Pages that the shop leads to lead back to it.
  UI.openBox(new FullPage())
  await pass(300)
  expect(panel.visible).toBe(false)
  await RechargePanel.show(Tab.GC)
  // Asking for the shop again removes the page above it and brings the same panel back into view.
  expect([boxNames(), panel.visible]).toEqual([['RechargePanel'], true])
  // "yuanbaopu" is the 45th of the modules.
  change({ moduleOff: `1${'0'.repeat(45)}` })
  put('fun_open_userInfo')
  await pass(300)
  expect(boxNames()).toEqual([])
})

test('a dot that stands for tabs out of sight leads on to them', async () => {
  const { scroller, tab, red_right } = await open()
  // Leaves room for one tab only, so the others are out of sight and one tap should move on by
  // exactly this width.
  scroller.width = tab.children[0].width
  red_right.visible = true
  tapOn(red_right)
  await pass(300)
  expect(tab.scrollH).toBe(scroller.width)
})

test('a card is bought, pays once a day, and ends while somebody looks at it', async () => {
  // Thirty hours left are shown as two days, so a started day counts in full. The last payout lies
  // a day back, which makes today's available.
  const panel = await open(Tab.tequan, { tq1: { time: now() + 30 * 3600, awardTs: now() - DAY } })
  const [month, year] = page(panel).list_card.children
  expect([month.lbl_time.text, month.btn_get.enabled, year.btn_buy.visible]).toEqual(['2天', true, true])
  answers['awd.a'] = () => {
    change({ tq1: { time: now() + 30 * 3600, awardTs: now() } })
    return { awards: [] }
  }
  tapOn(month.btn_get)
  tapOn(month.btn_get)
  await pass(300)
  expect([asked('awd.a'), month.btn_get.enabled, month.btn_get.label]).toEqual([
    ['awd.a {"rId":2001}'],
    false,
    '已领取',
  ])
  change({ tq1: { time: now() + 2, awardTs: now() } })
  await pass(300)
  // The card has two seconds left and the clock jumps by three; the wait after it gives the
  // running countdown time to notice.
  setServerTime(now() + 3)
  await pass(2200)
  expect([month.btn_buy.visible, month.g_time.visible]).toEqual([true, false])
  tapOn(month.btn_help)
  await pass(200)
  expect(boxNames()).toEqual(['RechargePanel', 'PrivilegeRewardBox'])
})
