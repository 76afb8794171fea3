/*
 * Plays through finding, joining, founding and changing a guild with real views and scripted
 * server answers. Each test opens a view through a bus event, taps its controls, lets time pass
 * and then compares labels, open boxes, tooltips and sent requests. The arrays tips and events and
 * the log told collect what happened; beforeEach resets the player, the clock, the default answers
 * and the first two. Tests then override just the answers or player fields they are about.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { Event } from '../../../../engine/events/event'
import { cache } from '../../../../framework/data/cache'
import { netStatus } from '../../../../framework/net/errorTexts'
import { on, put } from '../../../../framework/runtime/events'
import { getConfirm } from '../../../../framework/ui/confirm'
import { UI } from '../../../../framework/ui/ui'
import { OpenModule } from '../../../core/openers/openModule'
import { screens } from '../../../core/session/screens'
import { playAs, testClock } from '../../../core/testing'
import { LEADER } from '../../../shared/guild/roles'
import { boxNames, openBoxes, tapOn, testFeature } from '../../../ui/featureTest'
import '../controller'
import { tr } from '../../../../framework/data/locale'
import { tooltip, tooltipTR } from '../../../../framework/ui/tooltip'

const { answers, told, pass } = testFeature(
  'jinlanpu',
  ['jinlan'],
  ['param', 'open_level', 'level', 'main_task', 'item', 'getway'],
)

const tips: string[] = []
// With spy the module stays real and its functions become spies. The two below are then replaced,
// so tooltips end up as translated text in tips.
vi.mock('../../../../framework/ui/tooltip', { spy: true })
vi.mocked(tooltip).mockImplementation((text) => void tips.push(tr(text)))
vi.mocked(tooltipTR).mockImplementation((key, params) => void tips.push(tr(key, params)))

/**
 * Defaults describe a guild with room, no level limit and entry by approval (open 3), so each test
 * changes just what it is about.
 */
const guild = {
  icon: 1,
  num: 3,
  maxNum: 10,
  open: 3,
  limitLv: 0,
  lv: 1,
  totalFp: 9,
  president: '燕南飞',
  declaration: '',
  apply: 0,
}
const card = (id: number, more: object = {}) => ({ id, name: `帮会${id}`, ...guild, ...more })
const events: string[] = []
on('*', (event: string) => events.push(event))
/** Any part of a view. */
const last = () => openBoxes().at(-1) as any
/**
 * Builds the row elements from the data provider's length, so rows come in the order of the data.
 */
const rows = (view: any) =>
  Array.from({ length: view.list.dataProvider.length }, (_, at) => view.list.getElementAt(at))
const names = (view: any) => rows(view).map((row: any) => row.data.name)

/**
 * 299 gc is one short of what founding takes, which the founding test relies on.
 */
const own = { uId: 7, lv: 30, guildId: 0, guildTime: 0, gc: 299, mainTask: { id: 400, do: 0 } }
const become = (more: object) => playAs({ ...own, ...more } as object)

beforeEach(() => {
  testClock.set(1000)
  become({})
  cache.set('Friend.getList', { l: [] })
  cache.set('Bag.getList', { l: [] })
  // Confirmations through screens are answered with yes; dialogs made by getConfirm are not
  // covered and get their answer in the test.
  screens.confirm = async () => 'yes'
  screens.clearBoxes = () => UI.clearBox()
  answers['lg.al'] = () => ({ l: [card(1), card(2)] })
  answers['lg.b'] = ({ name }) => ({ l: name === '2' ? [card(2)] : [] })
  // The reply claims apply 1 although the listed card has 0. The button must follow the card,
  // which the test on asking twice checks.
  answers['lg.j'] = ({ gId }) => ({ i: { ...card(gId, { apply: 1 }), members: [] } })
  answers['lg.q'] = () => ({})
  // Emptied in place, because the mocks and the listener hold on to these same arrays.
  tips.length = events.length = 0
})

async function openList() {
  put('guild.join')
  await pass(300)
  return last()
}

test('guilds are searched by name, and all come back with an empty field', async () => {
  const view = await openList()
  const search = async (name: string) => {
    view.input.text = name
    tapOn(view.btn_search)
    await pass(100)
    return names(view)
  }
  // Blank input keeps both guilds, 2 narrows them to one, and 3 finds nothing and leaves that one
  // standing.
  expect([await search('  '), await search('2'), await search('3')]).toEqual([
    ['帮会1', '帮会2'],
    ['帮会2'],
    ['帮会2'],
  ])
  expect(tips).toEqual(['请输入帮会名称', '没有找到这个帮会'])
  view.input.text = ''
  // Losing focus with an empty field restores the full list.
  view.input.dispatch(Event.FOCUS_OUT)
  await pass(50)
  expect(names(view)).toEqual(['帮会1', '帮会2'])
})

test('the list is fetched again every three seconds at most', async () => {
  const view = await openList()
  tapOn(view.btn_refresh)
  await pass(100)
  const shown = [view.btn_refresh.label]
  // Tapped while 3 seconds are left, which is the number the tooltip names.
  tapOn(view.btn_refresh)
  for (let second = 0; second < 3; second++) {
    await pass(1000)
    shown.push(view.btn_refresh.label)
  }
  expect([shown, tips]).toEqual([['3', '2', '1', ''], ['请稍候3秒']])
  // One request from opening the view and one from the first tap; the second tap sent none.
  expect(told.filter((each) => each.startsWith('lg.al'))).toHaveLength(2)
})

test('who has asked a guild cannot ask it again until it has refused him', async () => {
  const view = await openList()
  const look = async () => {
    tapOn(rows(view)[0])
    await pass(300)
    return last()
  }
  const detail = await look()
  expect(detail.btn_apply.label).toBe('申请加入')
  tapOn(detail.btn_apply)
  await pass(300)
  expect([detail.btn_apply.label, detail.btn_apply.enabled]).toEqual(['申请中', false])
  // Closing copies the new apply back to the row, which is what the second look depends on.
  UI.remove(detail)
  const again = await look()
  expect(again.btn_apply.label).toBe('申请中')
  // The refusal comes while the box is open, so the label must change without reopening it.
  put('guild.guildMessage', 'upush.ue', { guildId: 1 })
  expect(again.btn_apply.label).toBe('申请加入')
})

// The player is level 30 and in no guild. Open 2 takes nobody, limit 40 is above him, 10 of 10 is
// full, and a plain open 1 lets him in directly.
test.each([
  [{ open: 2 }, '暂不招人'],
  [{ open: 1, limitLv: 40 }, '等级不足'],
  [{ open: 1, num: 10 }, '帮会人数已满'],
  [{ open: 1 }, '加入帮会'],
])('a guild says whether it would have the player: %o', async (more, label) => {
  answers['lg.j'] = () => ({ i: { ...card(1, more), members: [] } })
  const view = await openList()
  tapOn(rows(view)[0])
  await pass(300)
  expect(last().btn_apply.label).toBe(label)
})

test('who is taken in while the answer is lost goes in all the same, and has asked once', async () => {
  answers['lg.j'] = () => ({ i: { ...card(1, { open: 1 }), members: [] } })
  let isLost = true
  answers['lg.q'] = () => {
    // The server takes the player in before its first answer fails with a timeout, so the client
    // has a guildId but no reply. Later calls would succeed.
    become({ guildId: 1 })
    if (isLost) {
      isLost = false
      throw { status: netStatus.requestTimeout }
    }
    return {}
  }
  tapOn(rows(await openList())[0])
  await pass(300)
  tapOn(last().btn_apply)
  await pass(3000)
  expect([boxNames(), events.includes('guild.open')]).toEqual([[], true])
})

test('who has just left a guild waits, and one tap brings whoever may come into a free one', async () => {
  const view = await openList()
  answers['lg.nd'] = () => ({})
  // The clock stands at 1000, which leaves 3661 seconds: one hour, one minute and one second.
  become({ guildTime: 1000 + 3661 })
  tapOn(view.btn_apply)
  await pass(100)
  expect(tips).toEqual(['刚刚离开帮会，01:01:01后方可加入'])
  become({ guildTime: 0 })
  tapOn(view.btn_apply)
  await pass(300)
  // Still without a guild, the player gets the message and the list stays open.
  expect([tips.at(-1), boxNames()]).toEqual(['申请已送出，请静候佳音', ['JinLanJoinView']])
  // A leader has agreed meanwhile.
  become({ guildId: 9 })
  // The earlier tap has marked the view as having asked, so this event closes it and opens the
  // guild.
  put('user_guild_change')
  expect([boxNames(), events.includes('guild.open')]).toEqual([[], true])
})

test('a guild has a proper name before anybody is asked to pay for it', async () => {
  put('guild.create')
  await pass(300)
  const view = last()
  const save = async (name: string) => {
    view.input_name.text = name
    tapOn(view.btn_build)
    await pass(200)
    return tips.splice(0)
  }
  // A full-width and a normal space trim to nothing, seven characters are one too many, and the
  // percent sign is forbidden.
  expect([await save('　 '), await save('一二三四五六七'), await save('百%')]).toEqual([
    ['请输入帮会名称'],
    ['帮会名称不能超过6字'],
    ['帮会名称含有非法字符'],
  ])
  // Names that fail the check send no request at all.
  expect(told).toEqual([])
  answers['lg.i'] = () => ({})
  // From the first condition, one step left wraps round to the last, level 90. Two steps right
  // pass the start and reach approval.
  tapOn(view.btn_condition_left)
  expect(view.lbl_condition.text).toBe('90级以上')
  tapOn(view.btn_condition_right)
  tapOn(view.btn_condition_right)
  expect(view.lbl_condition.text).toBe('需要审批')
  await save('一二三四五六')
  const confirm = last()
  expect(confirm.lbl_name.textFlow).toEqual([{ text: '一二三四五六' }])
  const offer = vi.spyOn(OpenModule, 'openRecharge').mockResolvedValue()
  tapOn(confirm.btn_ok)
  await pass(200)
  expect(offer).toHaveBeenCalled()
  // With 299 gc the player is offered a recharge instead, and no guild is founded.
  expect(told.some((each) => each.startsWith('lg.a '))).toBe(false)
  become({ gc: 300 })
  answers['lg.a'] = () => ({})
  // Two taps in a row must found one guild, not two.
  tapOn(confirm.btn_ok)
  tapOn(confirm.btn_ok)
  await pass(200)
  const sent = told.filter((each) => each.startsWith('lg.a '))
  expect(sent).toHaveLength(1)
  // Approval travels as open 3 with limitLv 0.
  expect(sent[0]).toContain('"open":3,"limitLv":0,"icon":1,"encode":1')
})

test('only a new name of the guild is sent, asked about and paid for', async () => {
  become({ guildId: 9, gc: 100 })
  cache.set('guild_member.home', { guildId: 9, name: '听雪楼', open: 1, limitLv: 20, icon: 3, notice: '<b>' })
  cache.set('guild_member.getMembers', { l: [{ uId: 7, role: LEADER }] })
  answers['lg.n'] = () => ({})
  const save = async (name?: string) => {
    put('guild.modify')
    await pass(300)
    const view = last()
    if (name) view.input_name.text = name
    tapOn(view.btn_modify)
    await pass(300)
    if (name) {
      last().callback('yes')
      await pass(300)
    }
    // Cuts off the command and its space, five characters, and parses the rest. Emptying told lets
    // the next save read its own request first.
    return JSON.parse(told.splice(0)[0]!.slice(5))
  }
  const sent = await save()
  // The opening bracket of the notice is sent as an encoded space, and the name is left out
  // because it did not change.
  expect(sent).toMatchObject({ notice: '%20b%3E', open: 1, limitLv: 20, icon: 3, encode: 1, gId: 9 })
  expect(sent).not.toHaveProperty('name')
  expect(boxNames()).toEqual([])
  expect(await save('风雨楼')).toMatchObject({ name: encodeURIComponent('风雨楼') })
})

test('the settings take their own question away with them, and nobody else’s', async () => {
  become({ guildId: 9, gc: 100 })
  cache.set('guild_member.home', { guildId: 9, name: '听雪楼', open: 1 })
  cache.set('guild_member.getMembers', { l: [{ uId: 7, role: LEADER }] })
  put('guild.modify')
  await pass(300)
  const view = last()
  view.input_name.text = '风雨楼'
  tapOn(view.btn_modify)
  await pass(300)
  expect(boxNames()).toEqual(['JinLanSettingsView', 'ConfirmDialog'])
  // Stands for a question from elsewhere that is open at the same time. Closing the settings must
  // leave it alone.
  const news = getConfirm('jinlan@confirm7')
  UI.remove(view)
  await pass(300)
  expect(openBoxes()).toEqual([news])
})
