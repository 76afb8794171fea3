/*
 * Runs the ranking panel in a browser against canned replies and checks what its labels and
 * buttons show. The shared setup plays a user who has already liked the second place, and answers
 * the player and guild routes with five players and one guild. Single tests replace an answer or
 * tap a control, then let time pass so that pending replies reach the panel before the checks.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { OpenModule } from '../../core/openers/openModule'
import { playAs } from '../../core/testing'
import { tapOn, testFeature } from '../../ui/featureTest'
import { NewRankPanel } from './newRankPanel'

const { answers, told, pass } = testFeature(null, [], ['npc', 'group', 'group_position', 'open_level'])

/**
 * Rank 1 becomes user 200001 at level 59 with score 999, so a higher place also has the higher
 * score.
 */
const somebody = (rank: number) => ({
  uId: 200_000 + rank,
  name: `侠客${rank}`,
  rank,
  lv: 60 - rank,
  score: 1000 - rank,
  group: 2,
  skin: [1, 1, 1, 1, 1, 1, 1, 1, 1],
})
const ext = 9_999_999_999

beforeEach(() => {
  playAs({
    uId: 7,
    uNa: '沈青崖',
    lv: 12,
    fp: 345,
    group: 2,
    sex: 1,
    pos: 1,
    guildId: 0,
    worship: ['svFp_2'],
  })
  // Without an open gate the like buttons would stay hidden.
  vi.spyOn(FunUnlockManager.i, 'isOpen').mockReturnValue(true)
  const l = [1, 2, 3, 4, 5].map(somebody)
  answers['r.a'] = () => ({ l, self: { uId: 7, rank: 0 }, ext })
  answers['lg.ra'] = () => ({
    l: [{ gId: 10_001, icon: 2, name: '听雪楼', lv: 3, fp: 12_345, rank: 1 }],
    self: {},
    ext,
  })
})

test('the first three stand apart, and each of them is liked once a day', async () => {
  const panel = await NewRankPanel.show('svFp')
  await pass(100)
  expect(panel.lbl_title.text).toBe('江湖排行榜')
  expect(panel.cop_role_rank_2.lbl_name.text).toBe('侠客2')
  // Five players less the three on the podium leave two for the list.
  expect(panel.list_other.dataProvider!.length).toBe(2)
  expect(panel.grp_own.lbl_rank.text).toBe('无')
  expect(panel.grp_own.lbl_1.text).toBe('沈青崖')

  expect(panel.btn_2.label).toBe('已膜拜')
  expect(panel.btn_2.enabled).toBe(false)
  // The answer changes the user's worship field itself, because the panel reads its buttons from
  // that field and takes only the rewards from the reply.
  answers['r.k'] = () => {
    playAs({ worship: ['svFp_1', 'svFp_2'] })
    return { awds: [] }
  }
  tapOn(panel.btn_1)
  await pass(100)
  expect(told.at(-1)).toBe('r.k {"type":"svFp_1"}')
  expect(panel.btn_1.enabled).toBe(false)
  expect(panel.btn_3.tip.visible).toBe(true)
})

test('guilds show flags, have no page among players, and leave places free', async () => {
  const panel = await NewRankPanel.show('svFp')
  const openGuild = vi.spyOn(OpenModule, 'openNewJinLan').mockResolvedValue()
  panel.tab_rank_switch.selectedIndex = 1
  panel.tab_rank_switch.dispatch('change')
  await pass(100)
  expect(panel.lbl_title.text).toBe('帮会排行榜')
  expect(panel.cop_role_rank_1.lbl_name.text).toBe('听雪楼(3级)')
  expect(panel.cop_role_rank_1.role.visible).toBe(false)
  // Only one guild is answered, so the second place is free. The own row has no gId, which brings
  // up the notice for players without a guild.
  expect(panel.cop_role_rank_2.lbl_no.visible).toBe(true)
  expect(panel.grp_own.lbl_no_guild!.visible).toBe(true)
  expect(panel.btn_1.visible).toBe(false)
  tapOn(panel.cop_role_rank_1)
  expect(openGuild).toHaveBeenCalledWith([10_001, false, 'rank'])
})

test('an answer about the tab before is not shown under the next one', async () => {
  const panel = await NewRankPanel.show('svFp')
  await pass(100)
  // Keeps the guild reply open until the test releases it.
  let late = (_: object) => {}
  answers['lg.ra'] = () => new Promise<object>((resolve) => (late = resolve))
  // Goes to the guilds and back to the players, so the guild question is out of date by the time
  // its answer comes.
  for (const index of [1, 0]) {
    panel.tab_rank_switch.selectedIndex = index
    panel.tab_rank_switch.dispatch('change')
    await pass(50)
  }
  late({ l: [], self: {}, ext })
  await pass(100)
  expect(panel.cop_role_rank_1.lbl_name.text).toBe('侠客1')
})

// Ten stages make a floor: 25 is the fifth stage of the third, while 20 is still the tenth of the
// second and not the start of a third.
test.each([
  [25, '3层5关'],
  [20, '2层10关'],
  [0, '无'],
])('%i points in the tower are "%s"', async (score, place) => {
  answers['r.a'] = () => ({ l: [somebody(1)], self: { uId: 7, rank: 0, score }, ext })
  const panel = await NewRankPanel.show('dyTower')
  expect(panel.grp_own.lbl_3.text).toBe(place)
})
