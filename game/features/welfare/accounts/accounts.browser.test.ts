/*
 * Opens the welfare page with its sub-tabs on a real stage and walks through the tabs for groups,
 * proof of name, questionnaires and patrons. The publisher's windows are mocks, and the server is
 * a table of answers that tests fill in as they go. An answer often changes the cached record
 * before it returns, since the views read their state from there and not from the reply.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../../framework/data/cache'
import { display } from '../../../../framework/runtime/display'
import { put } from '../../../../framework/runtime/events'
import { OpenQuestionManager } from '../../../boot/platforms/openQuestions'
import { PlatformBase } from '../../../boot/platforms/platformBase'
import { setPlatform } from '../../../boot/platforms/registry'
import { WelfareType as Tab } from '../../../core/openers/viewTypes'
import { screens } from '../../../core/session/screens'
import { getSessionValue, setSessionValue } from '../../../core/session/sessionValues'
import { playTypical } from '../../../models/testing'
import { openQuestion } from '../../../shared/offers/rows/surveys'
import { boxNames, tapOn, testFeature } from '../../../ui/featureTest'
import { OtherWelfareView } from './otherWelfareView'

const { answers, told, pass } = testFeature(
  'fuli',
  ['welfare'],
  ['item', 'open_level', 'open_entrance', 'awards', 'npc', 'vip', 'open_question'],
)

/**
 * Refused requests count too, so the totals below include them.
 */
const asked = (route: string) => told.filter((line) => line.startsWith(`${route} `)).length
const set = (fields: object) =>
  cache.update({
    'User.getInfo': { i: Object.fromEntries(Object.entries(fields).map(([name, v]) => [`@s.${name}`, v])) },
  })
const platform = { auth: vi.fn(), webActivity: vi.fn(), joinQQGroup: vi.fn() }

beforeEach(() => {
  const edition = new PlatformBase()
  // mockReset clears the calls of the test before and returns the mock itself, so it can be set in
  // the same step.
  for (const [name, call] of Object.entries(platform)) edition.setConstant(name, call.mockReset())
  setPlatform(edition)
  const service = { show: 2, active: 10, able: ['line' as const], status: 0 as const }
  // The name is unproven, and vip 9 lies one below the 10 that the service asks for.
  playTypical(30, { moduleOff: '0', certification: 0, account: 2, vip: 9, vipExp: 5, vipExclusive: service })
  cache.set('Common.getSurveyList', { l: [{ id: 11, state: 0 }] })
  vi.spyOn(OpenQuestionManager.prototype, 'getQuestionList').mockReturnValue([openQuestion[11]!])
  answers['cm.a'] = () => ({
    i: { qq: '860', key: 'k', awds: [{ propId: 102, num: 5 }], fb: '/x', fbAwds: [] },
  })
})

/** The page with its sub-tabs, and the one that is open. */
async function open(tab?: Tab): Promise<{ page: any; view: any }> {
  // Has to be set before the page is built, which picks its first tab from it.
  if (tab) setSessionValue('welfateSub1', tab)
  const page: any = display.stage.addChild(new OtherWelfareView())
  await pass(400)
  return { page, view: page.host.getView(page.host.curSelect.name) }
}
const close = (page: any) => display.removeFromParent(page)

test('whoever was sent to a page finds it, the next one begins with the first', async () => {
  const { page } = await open(Tab.vipServer)
  const names = page.tab_integration.dataProvider.source.map(({ name }: any) => name)
  expect(names).toEqual([Tab.QQgroup, Tab.FBgroup, Tab.verify, Tab.question, Tab.vipServer])
  // The wish is used up: the value is back at 1, so the page opened next begins with the first
  // tab.
  expect([page.host.curSelect.name, getSessionValue('welfateSub1')]).toEqual([Tab.vipServer, 1])
  close(page)
  const { page: next, view } = await open()
  // The community has one reward, so the second cell is hidden.
  expect([next.host.curSelect.name, view.lbl_group_num.text, view.cop_icon_2.visible]).toEqual([
    Tab.QQgroup,
    '860',
    false,
  ])
  tapOn(view.btn_go)
  expect(platform.joinQQGroup).toHaveBeenCalledWith('k', '860')
  close(next)
})

test('a name that is proven while the page is open is rewarded at once, and once', async () => {
  const { page, view } = await open(Tab.verify)
  expect([view.btn_go.label, view.img_already.visible]).toEqual(['点击实名', false])
  // With certification at 0 the tap opens the publisher's window and claims nothing.
  tapOn(view.btn_go)
  expect(platform.auth).toHaveBeenCalledTimes(1)
  // The record moves to 2 before the reply is back, so the refresh after it already finds the
  // reward taken.
  answers['awd.b'] = () => {
    set({ certification: 2 })
    return { awards: [{ propId: 102, num: 100 }] }
  }
  set({ certification: 1 })
  // Two events in a row lead to a single claim.
  put('verify_done')
  put('verify_done')
  await pass(400)
  expect([asked('awd.b'), view.img_already.visible, view.btn_go.visible]).toEqual([1, true, false])
  expect(boxNames()).toEqual(['CommonRewardPanel'])
  close(page)
})

test('a questionnaire opens outside, and its box after the answer', async () => {
  const { page, view } = await open(Tab.question)
  const [row] = view.list_question.children
  tapOn(row.img_click)
  // Before the answer a tap opens questionnaire 11 outside, and the box stands still.
  expect([platform.webActivity.mock.calls, row.img_box.visible, row.mv.visible]).toEqual([
    [[11]],
    true,
    false,
  ])
  // The questionnaire now has state 1; the event makes the page ask for the list again.
  answers['cm.f'] = () => ({ l: [{ id: 11, state: 1 }] })
  put('activate_event')
  await pass(300)
  tapOn(row.img_click)
  // Still one call: once answered, the row no longer opens the questionnaire.
  expect([platform.webActivity.mock.calls.length, row.mv.visible]).toEqual([1, true])
  // Refused: the box waits on.
  tapOn(row.rect_box)
  await pass(200)
  expect(row.mv.file).toBe('daily_task_1_ske_json')
  answers['cm.g'] = () => {
    // Sets the state of the entry with id 11 to 2, which is what shows the finished mark.
    cache.update({ 'Common.getSurveyList': { l: { '@f_id_@11': { '@s.state': 2 } } } })
    return { awards: [] }
  }
  tapOn(row.rect_box)
  tapOn(row.rect_box)
  await pass(300)
  // One refused request, and one for the two quick taps.
  expect([asked('cm.g'), row.icon_finish.visible]).toEqual([2, true])
  close(page)
})

test('patrons see what they lack, choose once, and then read whom to ask', async () => {
  const { page, view } = await open(Tab.vipServer)
  const shown = () => [
    view.g_wechat.visible,
    view.g_line.visible,
    view.btn_goto.visible,
    view.btn_line.touchEnabled,
  ]
  expect([shown(), view.img_num_1.source, view.img_num_2.source]).toEqual([
    [false, true, true, false],
    'title_vip_kefu_1_png',
    'title_vip_kefu_0_png',
  ])
  // Reaches the 10 that is asked for, so the button that leads onward goes and the line button
  // takes taps.
  set({ vip: 10 })
  put('user_vip_change')
  await pass(200)
  expect(shown()).toEqual([false, true, false, true])
  // Choosing is confirmed first, and here the player agrees.
  screens.confirm = async () => 'yes'
  answers['u.ac'] = () => {
    set({ vipExclusive: { show: 2, active: 10, able: ['line'], status: 1, line: 'someone' } })
    return {}
  }
  tapOn(view.btn_line)
  await pass(300)
  // With status 1 the choice is made: the contact is shown and the button takes no more taps.
  expect([shown(), view.lbl_line.text, view.lbl_des.text]).toEqual([
    [false, true, false, false],
    'someone',
    '',
  ])
  close(page)
})
