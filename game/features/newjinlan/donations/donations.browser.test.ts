/*
 * Plays through the donations box in a browser with canned server answers. Each test opens the box
 * by show1, taps buttons, and compares what the rows show with the requests recorded in told. The
 * cache stands for what the server has pushed, so a test changes the cache to make the view
 * redraw.
 */
import { beforeEach, expect, test } from 'vitest'
import { cache } from '../../../../framework/data/cache'
import { UI } from '../../../../framework/ui/ui'
import { screens } from '../../../core/session/screens'
import { playAs, testClock } from '../../../core/testing'
import { PropId } from '../../../shared/propIds'
import { boxNames, tapOn, testFeature } from '../../../ui/featureTest'
import type { JinLanBuildItem } from './buildItem'
import { JinLanBuildView } from './buildView'

const tables = [
  'item',
  'param',
  'brother_contract',
  'brother_contract_build',
  'getway',
  'open_level',
  'level',
]
const { answers, told, pass } = testFeature('jinlanpu', ['jinlan'], tables)

/**
 * Nothing given by the player, and 9 by the guild, which leaves 1 of 10.
 */
const nothing = () => ({ l: [1, 2, 3].map((id) => ({ id, num: 0 })), isTrans: 0, buildNum: 9 })
const home = { guildId: 9, name: '听雪楼', lv: 1, exp: 30, role: 7 }

beforeEach(() => {
  testClock.set(1000)
  playAs({ uId: 7, guildId: 9, guildLv: 1, sc: 5000, gc: 20, nextDayTime: 9000 })
  // An empty bag means no tokens, so every row starts with its plain price.
  cache.set('Bag.getList', { l: [] })
  cache.set('guild_member.home', home)
  answers['lg.e'] = () => home
  answers['lg.f'] = () => ({ l: [] })
  answers['lg.g'] = nothing
  // Should a confirmation come up, it is declined, so no test goes on to a purchase.
  screens.confirm = async () => 'no'
})

async function open() {
  await JinLanBuildView.show1()
  await pass(300)
  const view = UI.getUIComponent(JinLanBuildView) as unknown as JinLanBuildView
  // The rows are looked up anew at each call, as a redraw may have changed them.
  const rows = () => [0, 1, 2].map((at) => view.list_build.getElementAt(at) as unknown as JinLanBuildItem)
  return { view, rows }
}

/**
 * Read from the widgets, not the data. The label is asked first, because a given row hides its
 * button and its enabled flag then says nothing.
 */
const state = ({ btn_build, lbl_already }: JinLanBuildItem) =>
  lbl_already.visible ? 'given' : btn_build.enabled ? 'open' : 'closed'

test('two quick taps give once, and nothing else can be given today', async () => {
  const { view, rows } = await open()
  expect([view.lbl_num.text, view.progress_exp.value]).toEqual(['1/10', 30])
  expect(rows().map(state)).toEqual(['open', 'open', 'open'])
  answers['lg.h'] = () => {
    // The answer writes the new list into the cache before it returns, and that makes the view
    // redraw: the first row is given and the others close.
    cache.set('guild_member.getBuildList', {
      l: [1, 2, 3].map((id) => ({ id, num: id === 1 ? 1 : 0 })),
      buildNum: 10,
    })
    return { awds: [{ propId: PropId.jinlanbi, num: 40 }] }
  }
  const [first] = rows()
  tapOn(first!.btn_build)
  tapOn(first!.btn_build)
  await pass(300)
  // Opening the box sends requests too, so the donations are filtered out before they are counted.
  expect(told.filter((each) => each.startsWith('lg.h'))).toEqual(['lg.h {"id":1}'])
  expect(rows().map(state)).toEqual(['given', 'closed', 'closed'])
  expect(view.lbl_num.text).toBe('0/10')
})

test('a token takes the place of the price; who has neither gives nothing', async () => {
  const { rows } = await open()
  expect(rows().map(({ lbl_cost }) => lbl_cost.text)).toEqual(['x5000', 'x50', 'x200'])
  // The second offer costs 50, more than the player can pay, so the tap must send no donation.
  tapOn(rows()[1]!.btn_build)
  await pass(300)
  expect(told.some((each) => each.startsWith('lg.h'))).toBe(false)
  // Two tokens turn the second and third price into 2/1; the first row doesn't take this token and
  // stays at x5000.
  cache.set('Bag.getList', { l: [{ cId: PropId.buildToken, num: 2 }] })
  await pass(300)
  expect(rows().map(({ lbl_cost }) => lbl_cost.text)).toEqual(['x5000', '2/1', '2/1'])
})

test('who has given to another guild today is told so, and without a guild there is nothing to see', async () => {
  answers['lg.g'] = () => ({ ...nothing(), isTrans: 1 })
  const { rows } = await open()
  // Having given elsewhere closes no button; the refusal comes at the tap.
  expect(rows().map(state)).toEqual(['open', 'open', 'open'])
  tapOn(rows()[0]!.btn_build)
  await pass(300)
  expect(told.some((each) => each.startsWith('lg.h'))).toBe(false)
  // The open box has to go first, or the check for no boxes at the end would find it.
  UI.clearBox()
  playAs({ uId: 7, guildId: 0 })
  await JinLanBuildView.show1()
  await pass(300)
  expect(boxNames()).toEqual([])
})
