/*
 * Checks ultimates, tokens and manuals together, because the token in use lengthens both ultimates
 * and manuals. The tables are laid once when the module loads; the player, his manuals and his
 * tokens are laid anew before each case. `hold` replaces the whole list of tokens, so a case names
 * all that it wants to be there.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { getLocale } from '../../../framework/data/locale'
import { DataCenter } from '../../../framework/data/models/dataCenter'
import { on, put } from '../../../framework/runtime/events'
import { setTable, useTexts } from '../../core/testing'
import wuxueTexts from '../../resource/locate/zh_cn/wuxue.json'
import { token } from '../../shared/growth/rows/token'
import { uniqueDefenseSkill, uniqueSkill } from '../../shared/growth/rows/uniqueSkill'
import { uniqueSkinSkill } from '../../shared/growth/rows/uniqueSkinSkill'
import { playTypical, useGrowthTables } from '../testing'
import { TokenItemModel } from '../token/tokenItemModel'
import {
  getJueXueDuration,
  getJueXueMovie,
  getJueXuePowerCost,
  getJueXueReleaseNum,
  JueXueRules,
} from './jueXueRules'
import { getMijiCD, getMijiDuration, isMijiFirstStratum, MijiModel, setMijiDesc } from './mijiModel'

/**
 * The mock below is lifted above the imports and needs this function when `uploadLog` is first
 * loaded; an ordinary constant would not be set by then.
 */
const upload = vi.hoisted(() => vi.fn())
vi.mock('../../core/report/uploadLog', () => ({ uploadLog: upload }))
vi.mock('../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../engine/net/httpRequest', () => ({}))

useGrowthTables()
useTexts()
// None that players come by is for one event only, but the game knows such.
Object.assign(uniqueSkinSkill[1510901]!, { limitScene: 'tomb' })
getLocale().add({ module: 'wuxue', ...wuxueTexts })
setTable('token', token)
setTable('unique_skill', uniqueSkill)
setTable('unique_defense_skill', uniqueDefenseSkill)
// Row 7 is made up for the waiting time: it exists but has 0 seconds, unlike row 8, which does not
// exist.
setTable('unique_skin_skill', { ...uniqueSkinSkill, 7: { propId: 7, cd: 0 } })

const hold = (...tokens: [cId: number, du: number, use: 0 | 1][]) =>
  cache.set('Token.getList', { l: tokens.map(([cId, du, use]) => ({ cId, du, use })) })

beforeEach(() => {
  put('dispose_game')
  // 60 power is more than any ultimate costs here, so that the cap in the text can be seen.
  playTypical(50, { uId: 7, group: 2, cardSkVal: 60, cardEso: 0 })
  cache.set('cardEsoterica.getList', { l: [] })
  hold()
})

test('whole tokens make ultimates cheaper, and the one in use makes them longer and more', () => {
  // The cost starts from 50. Token 81004 takes off 3 though it is not in use, and 81003 nothing
  // because its `du` is 0, which leaves 47. With `du` 5 it takes off 2 more, hence the 45 below.
  hold([81004, 10, 0], [81003, 0, 0])
  expect([getJueXuePowerCost(), getJueXueDuration(1, 2)]).toEqual([47, 5])
  hold([81004, 10, 1], [81003, 5, 0])
  expect([getJueXuePowerCost(), getJueXueDuration(1, 2, 'def')]).toEqual([45, 7])
  expect([81004, { cId: 81004 }, { cId: 0 }, 5].map((each) => getJueXueReleaseNum(each))).toEqual([
    3, 3, 1, 1,
  ])
  // Removes 81004 from the list. 81003 remains and is not in use, so no token adds anything, but
  // its 2 still come off the 50.
  cache.update({ 'Token.getList': { l: { '@d_cId_@81004': 1 } } })
  expect([TokenItemModel.getUseToken(), getJueXuePowerCost()]).toEqual([null, 48])
})

test('the text of an ultimate says what it takes and what tokens do to that', () => {
  const rules = new JueXueRules()
  expect(rules.conf(2).desc).toBe('消耗50点气力，5秒内以1.0秒/次的速度追加攻击，每次造成50%伤害，可施展1次')
  hold([81003, 5, 1], [81004, 10, 0])
  const shown = rules.conf(2, 1, false, 'atk', true)
  expect(shown.desc).toContain('消耗45/45(令牌-5)点气力，7(令牌+2)秒内')
  expect(shown.desc).toContain('可施展2(令牌+1)次')
  expect(shown.map).toEqual({ durationAdd: 2, releaseAdd: 1, nowPower: 45, power: 45 })
  // The table's row must come out of `conf` unchanged, or later readers would find the cost of
  // this player in it.
  expect(uniqueSkill[1]!.group2).not.toHaveProperty('power')
})

test.each([
  ['hit', 5, 3, 'unique_skill_hit_5_lower_ske_json'],
  ['hit', 5, 4, 'unique_skill_hit_5_ske_json'],
  ['ready', 5, 1, 'unique_skill_ready_5_ske_json'],
] as const)('an ultimate looks weaker at first (%s of sect %i at %i)', (stage, sect, level, movie) => {
  expect(getJueXueMovie(stage, sect, level)).toBe(movie)
})

test('a token is new until it was seen', () => {
  const heard = vi.fn()
  const listener = on('token_new_change_81005' as string, heard)
  const model = TokenItemModel.getById(81005)!
  expect([model.isNew(), model.isHas, model.du]).toEqual([true, false, 0])
  model.setIsNew(false)
  // Repeated on purpose: the second call changes nothing, so listeners must hear of it only once.
  model.setIsNew(false)
  expect([model.isNew(), TokenItemModel.getById(81004)!.isNew()]).toEqual([false, true])
  expect(heard).toHaveBeenCalledTimes(1)
  listener.dispose()
})

test('a manual can be worn once it is owned, that of the tomb only there', () => {
  const manual = (id: number) => DataCenter.get(MijiModel, 'propId', id)!
  cache.set('Bag.getList', { l: [1510401, 1510901].map((cId) => ({ cId, num: 1 })) })
  cache.set('cardEsoterica.getList', { l: [{ id: 1510402, durability: 3 }] })
  // The first lies in the bag, the second has a record, the third has neither.
  expect([1510401, 1510402, 1510403].map((id) => manual(id).active)).toEqual([1, 2, 0])
  expect([1510401, 1510901].map((id) => manual(id).canWear)).toEqual([true, false])
  // `get` goes by records, so a manual that only lies in the bag gives null.
  expect([MijiModel.get(1510401), MijiModel.get(1510402)!.durability]).toEqual([null, 3])
  expect(MijiModel.getClassifyList()[0]!.info).toContain(1511001)
  expect([1511001, 1510403].map(isMijiFirstStratum)).toEqual([true, false])
})

test('a manual says what it does, and one that nobody knows is reported', () => {
  const label = { text: '', textFlow: null as { text: string }[] | null }
  setMijiDesc(label, 1510401)
  expect(label.textFlow!.map(({ text }) => text).join('')).toBe(
    '6秒内以1.0秒/次的速度追加5次攻击，每次造成30%伤害',
  )
  hold([81004, 10, 1])
  // 6 seconds of its own and 2 of the token make 8. Row 7 has a waiting time of 0, which becomes 1
  // without a report; the unknown 8 below gives 1 as well, but is reported.
  expect([getMijiDuration(1510401, 2), getMijiCD(7, 1), upload.mock.calls]).toEqual([8, 1, []])
  expect(getMijiCD(8, 1)).toBe(1)
  expect(upload).toHaveBeenCalledWith('getMijiCD error:8 group:1')
})
