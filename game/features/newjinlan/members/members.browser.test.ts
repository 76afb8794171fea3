/*
 * Drives the member views against a server played by the tests: answers holds the reply for each
 * route, told collects what was sent, and pass lets time go by. Changes made by the server are
 * imitated by writing to the cache, which the views follow. roles, home and notices are shared by
 * the tests and set back before each one. Boxes are opened by taps as a player would do it, and
 * then checked by their visible buttons, the open boxes and the requests sent.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../../framework/data/cache'
import { on } from '../../../../framework/runtime/events'
import { tooltip, tooltipTR } from '../../../../framework/ui/tooltip'
import { UI } from '../../../../framework/ui/ui'
import { screens } from '../../../core/session/screens'
import { playAs, testClock } from '../../../core/testing'
import { DEPUTY, ELDER, LEADER, MEMBER, type Role } from '../../../shared/guild/roles'
import { boxNames, openBoxes, tapOn, testFeature } from '../../../ui/featureTest'
import { JinLanApplyListView } from './applyListView'
import type { JinLanMemberItem } from './memberItem'
import { JinLanMemberListView } from './memberListView'
import type { JinLanMemberMenu } from './memberMenu'
import { JinLanNoticeEditBox } from './noticeEditBox'

const notices: string[] = []
// With spy the module keeps its real exports but they can be replaced; the two functions below
// then write to notices and show nothing.
vi.mock('../../../../framework/ui/tooltip', { spy: true })
const tell = (text: string) => void notices.push(text)
vi.mocked(tooltip).mockImplementation(tell)
// tell takes the first argument alone, so for tooltipTR the key is noted and not the translated
// text.
vi.mocked(tooltipTR).mockImplementation(tell)

const tables = ['item', 'param', 'brother_contract', 'brother_contract_build', 'open_level', 'level']
const { answers, told, pass } = testFeature('jinlanpu', ['jinlan'], tables)

const [me, bai, wu] = [200_007, 200_008, 200_009]
let roles: Record<number, Role>
let home: object

/**
 * Object.entries gives number-like keys in ascending order, so the player with 200007 comes first
 * however roles is written. The tag in each name lets a test tell escaped names from raw ones.
 */
const members = () =>
  Object.entries(roles).map(([uId, role]) => ({
    uId: Number(uId),
    name: `<b>${uId}`,
    role,
    lv: 30,
    fp: 9,
    online: 1,
  }))

/** As the server's own changes do, ahead of its answer. */
function become(next: Record<number, Role>): void {
  // Must come first, as both blocks below are built from roles.
  roles = next
  cache.set('guild_member.home', { ...home, role: roles[me] })
  cache.set('guild_member.getMembers', { l: members() })
}

beforeEach(() => {
  testClock.set(100_000)
  playAs({ uId: me, uNa: '我', guildId: 9, guildLv: 2, lv: 30, nextDayTime: 200_000 })
  roles = { [me]: LEADER, [bai]: DEPUTY, [wu]: MEMBER }
  home = { guildId: 9, name: '听雪楼', lv: 2, exp: 30, mNum: 3, mMaxNum: 12, notice: '' }
  // Emptied in place, because tell writes to this same array.
  notices.length = 0
  // The replies read home and roles when they are asked for, so a test may change either one after
  // this point.
  answers['lg.e'] = () => ({ ...home, role: roles[me] })
  answers['lg.f'] = () => ({ l: members() })
  for (const route of ['f.a', 'f.c', 'uem.c']) answers[route] = () => ({ l: [] })
})

/**
 * The box opened last. The type is merely claimed by the caller and not checked.
 */
const latest = <T>() => openBoxes().at(-1) as T

async function open() {
  await JinLanMemberListView.show()
  await pass(300)
  const view = latest<JinLanMemberListView>()
  const row = (at: number) => view.list.getElementAt(at) as unknown as JinLanMemberItem
  return { view, row }
}

test.each<[Role, string[]]>([
  [LEADER, ['btn_manage', 'btn_apply', 'btn_set', 'btn_dismiss']],
  [ELDER, ['btn_manage', 'btn_apply', 'btn_set', 'btn_tuichu']],
  [MEMBER, ['btn_back']],
])('whoever has place %i finds what he may do', async (role, offered) => {
  roles = { [wu]: LEADER, [me]: role }
  const { view } = await open()
  tapOn(view.btn_manage)
  const buttons = ['btn_back', 'btn_manage', 'btn_apply', 'btn_set', 'btn_dismiss', 'btn_tuichu'] as const
  const inMenu = (name: string) => !['btn_back', 'btn_manage'].includes(name)
  // visible tells nothing about a parent, so a button in the menu counts only with the menu open.
  // btn_manage must be visible as well, since a tap from the test may open the menu even where
  // that button is hidden.
  const isShown = (name: (typeof buttons)[number]) =>
    view[name].visible && (!inMenu(name) || (view.g_manage.visible && view.btn_manage.visible))
  expect(buttons.filter(isShown)).toEqual(offered)
})

test('who hands the guild over has nothing more to give, whatever is open', async () => {
  const { view, row } = await open()
  tapOn(view.btn_manage)
  // Row 0 is the player himself, and his own head opens no menu.
  tapOn(row(0).player)
  expect(boxNames()).toEqual(['JinLanMemberListView'])
  tapOn(row(1).player)
  await pass(300)
  const menu = latest<JinLanMemberMenu>()
  expect([menu.btn_rise.visible, menu.btn_add.visible, menu.btn_chat.visible]).toEqual([true, true, false])
  tapOn(menu.btn_rise)
  await pass(300)
  screens.confirm = async () => 'yes'
  answers['lg.s'] = () => {
    // The cache changes before the reply returns, so the views already know the new leader when
    // the request ends.
    become({ [me]: DEPUTY, [bai]: LEADER, [wu]: MEMBER })
    return {}
  }
  tapOn(latest<{ comp_position_1: JinLanMemberMenu['btn_rise'] }>().comp_position_1)
  await pass(600)
  expect(told).toContain(`lg.s {"tId":${bai},"gId":9}`)
  // The appointing box closes by the callback of changeOwner, the menu below it by its own check,
  // as the player can no longer manage that member.
  expect(boxNames()).toEqual(['JinLanMemberListView'])
  expect([view.btn_dismiss.visible, view.btn_tuichu.visible]).toEqual([false, true])
  tapOn(row(2).player)
  await pass(300)
  // Row 2 is still a plain member, yet the former leader, now a deputy, is not offered to dismiss
  // him.
  expect(latest<JinLanMemberMenu>().btn_kick.visible).toBe(false)
})

test('a place that somebody has is given to another one only with his name in the question', async () => {
  const questions: unknown[] = []
  screens.confirm = async (options) => {
    questions.push(typeof options === 'string' ? options : options?.text)
    return 'yes'
  }
  answers['lg.u'] = () => ({})
  const { row } = await open()
  tapOn(row(2).player)
  await pass(300)
  tapOn(latest<JinLanMemberMenu>().btn_rise)
  await pass(300)
  const box = latest<Record<`comp_position_${1 | 2 | 3}`, JinLanMemberMenu['btn_rise']>>()
  tapOn(box.comp_position_2)
  // The second tap falls while the first is still being dealt with and is dropped by singly: one
  // question and one request are expected.
  tapOn(box.comp_position_2)
  await pass(600)
  expect(questions).toEqual([expect.stringContaining(`&lt;b&gt;${bai}`)])
  expect(told.filter((each) => each.startsWith('lg.u'))).toEqual([`lg.u {"tId":${wu},"role":2,"gId":9}`])
})

test('leaving and dissolving are asked about, and left to the guild’s controller', async () => {
  const events: string[] = []
  on('guild.quit', () => events.push('quit'))
  on('guild.dissolution', () => events.push('dissolution'))
  const { view } = await open()
  // The first tap is answered with "no" and must put nothing, so a single dissolution is left in
  // the list at the end.
  screens.confirm = async () => 'no'
  tapOn(view.btn_dismiss)
  await pass(100)
  screens.confirm = async () => 'yes'
  tapOn(view.btn_dismiss)
  await pass(100)
  tapOn(view.btn_back)
  await pass(100)
  expect(events).toEqual(['dissolution', 'quit'])
})

test('applicants are let in while there is room; the newest stand first', async () => {
  // Fills the cache by hand, since this box is opened without the member list, whose show would
  // fetch the members.
  become(roles)
  const waiting = [
    { uId: 200_020, uName: '先', lv: 22, fp: 1, time: 10 },
    { uId: 200_021, uName: '后', lv: 22, fp: 1, time: 20 },
  ]
  answers['lg.r'] = () => ({ l: waiting })
  answers['lg.o'] = ({ ac, tId }) => {
    // waiting itself never changes. Accepting 200021 leaves 200020 in the cache, but the fetch
    // before accepting all brings back both, and slice(1) then leaves one over, as if the guild
    // had room for one.
    const left = ac === 1 ? waiting.filter(({ uId }) => uId !== tId) : waiting.slice(1)
    cache.set('guild_member.applyList', { l: left })
    return { alreadyGuild: 0 }
  }
  await JinLanApplyListView.show()
  await pass(300)
  const view = latest<JinLanApplyListView>()
  expect([view.lbl_applyNum.text, view.lbl_peopleNum.text]).toEqual(['2/30', '3/12'])
  // The applicant with time 20 stands before the one with time 10, so this row is 200021.
  const first = view.list.getElementAt(0) as unknown as { btn_agree: JinLanMemberMenu['btn_rise'] }
  tapOn(first.btn_agree)
  await pass(100)
  expect(told).toContain('lg.o {"ac":1,"tId":200021,"gId":9}')
  expect(view.lbl_applyNum.text).toBe('1/30')
  tapOn(view.btn_agreeAll)
  await pass(100)
  expect(told.at(-1)).toBe('lg.o {"ac":3,"gId":9}')
  // One applicant was left over, so the callback of dealUser reports that there is no room.
  expect(notices).toEqual(['jinlan@userMax'])
  // With 12 of 12 the next tap ends at isFull: the count of lg.o requests stays 2, and a second
  // notice is added.
  home = { ...home, mNum: 12 }
  become(roles)
  tapOn(view.btn_agreeAll)
  await pass(100)
  expect([told.filter((each) => each.startsWith('lg.o')).length, notices.length]).toEqual([2, 2])
  UI.remove(view)
  await pass(300)
  // Something was decided while the box was open, so closing it fetches the members again.
  expect(told.at(-1)).toMatch(/^lg.f/)
})

test('a notice is one line of plain text, and stays to be mended when it was refused', async () => {
  become(roles)
  UI.openBox(new JinLanNoticeEditBox())
  await pass(300)
  const box = latest<JinLanNoticeEditBox>()
  const save = async (text: string) => {
    box.input_2.text = text
    tapOn(box.btn_ok)
    await pass(300)
  }
  await save('  ')
  await save('<@')
  await save(`${'字'.repeat(44)}\n字`)
  // Each of the three texts brings one notice, and none of them reaches the server.
  expect([notices.length, told]).toEqual([3, []])
  await save('今夜\n<聚义>')
  // lg.n has no reply yet, so the save fails and the box must stay open with its text.
  expect(boxNames()).toEqual(['JinLanNoticeEditBox'])
  answers['lg.n'] = () => ({})
  await save('今夜\n<聚义>')
  // The line break and the "<" each turn into a space, hence two spaces in a row, while the ">"
  // stays.
  expect(told.at(-1)).toBe(`lg.n {"notice":"${encodeURIComponent('今夜  聚义>')}","encode":1,"gId":9}`)
  expect(boxNames()).toEqual([])
})
