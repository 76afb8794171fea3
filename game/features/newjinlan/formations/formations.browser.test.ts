/*
 * Plays through the formations view in a browser, once as leader and once as member. Server
 * answers are canned, the guild's state lies in the cache under guild_member.home, and tooltips
 * are gathered in tips instead of being shown. The tests tap buttons and then compare the widgets,
 * the requests in told and the tips.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../../framework/data/cache'
import { tooltip, tooltipTR } from '../../../../framework/ui/tooltip'
import { OpenModule } from '../../../core/openers/openModule'
import { playAs } from '../../../core/testing'
import { LEADER, MEMBER } from '../../../shared/guild/roles'
import { PropId } from '../../../shared/propIds'
import { tapOn, testFeature } from '../../../ui/featureTest'
import type { JinLanZhenfaTabItem } from './zhenfaTabItem'
import { JinLanZhenfaView } from './zhenfaView'

const tips: string[] = []
// With spy the module keeps its exports but they can be given other implementations, which the
// next lines do for both tooltip functions.
vi.mock('../../../../framework/ui/tooltip', { spy: true })
const tell = (text: string) => void tips.push(text)
vi.mocked(tooltip).mockImplementation(tell)
vi.mocked(tooltipTR).mockImplementation(tell)

const tables = ['item', 'param', 'getway', 'faction_zf', 'faction_zf_lv', 'open_level', 'level']
const { answers, told, pass } = testFeature('jinlanpu', ['jinlan'], tables)

/**
 * Formation 1 stands at level 1 and the others have none, unless a test changes it.
 */
const home = (change: object = {}) =>
  cache.set('guild_member.home', {
    guildId: 9,
    lv: 3,
    role: LEADER,
    wealth: 2500,
    tactics: { 1: 1 },
    ...change,
  })

beforeEach(() => {
  playAs({ uId: 7, guildId: 9, guildLv: 3, tactics: 1 })
  home()
  // Emptied in place, because tell writes to this same array.
  tips.length = 0
})

async function open() {
  const view = JinLanZhenfaView.show()
  await pass(300)
  const tab = (at: number) => view.tab_zhenfa.getElementAt(at) as unknown as JinLanZhenfaTabItem
  return { view, tab }
}

test('the leader raises a formation once for two taps, and sees the level that he has got', async () => {
  const { view, tab } = await open()
  // The first tab is in use and the funds of 2500 suffice, so its hint shows; the second is not in
  // use and has none.
  expect([tab(0).img.visible, tab(0).img_chuzhan.visible, tab(1).img.visible]).toEqual([true, true, false])
  // The answer itself changes the cached guild, as the view reads level and funds from there and
  // not from the reply.
  answers['lg.mc'] = () => {
    home({ wealth: 500, tactics: { 1: 2 } })
    return {}
  }
  tapOn(view.btn_shengji)
  tapOn(view.btn_shengji)
  await pass(300)
  expect(told).toEqual(['lg.mc {"cId":1}'])
  // With 500 left the hint on the tab is gone, yet the upgrade button stays, since it goes by
  // level and not by funds.
  expect([view.lbl_level_now.text, view.btn_shengji.visible, tab(0).img.visible]).toEqual([
    '北斗剑阵2级',
    true,
    false,
  ])
  const openBag = vi.spyOn(OpenModule, 'openBag').mockResolvedValue(undefined)
  tapOn(view.btn_shengji)
  await pass(100)
  // Too little money leads to the bag page for guild coins, and the count of requests stays at 1.
  expect([told.length, openBag.mock.calls]).toEqual([1, [['getway', PropId.guildCoin]]])
})

test('members only look: at what there is, and one level ahead', async () => {
  home({ role: MEMBER })
  const { view } = await open()
  tapOn(view.btn_shengji)
  tapOn(view.img_arrow_right)
  await pass(100)
  expect([view.grp_jianjie.visible, view.btn_shengji.visible, view.img_arrow_left.visible]).toEqual([
    true,
    false,
    true,
  ])
  view.tab_zhenfa.selectedIndex = 1
  // The change event is sent by hand, as a tap on the tab would do, so that the view draws the
  // second formation.
  view.tab_zhenfa.dispatch('change')
  tapOn(view.btn_activation)
  await pass(100)
  expect([view.lbl_zhenfaname.text, view.btn_activation.visible]).toEqual(['不动磐阵', true])
  // One tip for the upgrade and one for the activation, both refused before any request was made.
  expect([tips, told]).toEqual([['jinlan@lvtip', 'jinlan@lvtip'], []])
})
