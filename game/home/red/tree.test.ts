/*
 * Checks that the names tying badges together exist. One test starts the game twice and compares
 * the rules that join; the others search the raw text of skins and code for names and look them up
 * in `RedPointManager` or the openers. The rules are registered by the two bare imports and stay
 * for the whole file, so the tests share them.
 */
import { expect, test, vi } from 'vitest'
import { RedPointManager } from '../../../framework/data/redPoint/redPointManager'
import { put } from '../../../framework/runtime/events'
import { installGameInited } from '../../core/flow/afterGameInited'
import { funOpen } from '../../core/gates/funOpen'
import { changePlayer, playAs, setTable } from '../../core/testing'
import { useGrowthTables } from '../../models/testing'
import './tree'
import './bornLater'

vi.mock('../../boot/platforms/openQuestions', () => ({ OpenQuestionManager: class {} }))

const skins = import.meta.glob<string>('../../**/*.exml', {
  eager: true,
  query: '?raw',
  import: 'default',
})
/**
 * Loaded as text and not run. Tests are left out, or names quoted in them would count as used.
 */
const code = import.meta.glob<string>(['../../**/*.ts', '!**/*.test.ts'], {
  eager: true,
  query: '?raw',
  import: 'default',
})

useGrowthTables()
setTable('map', { 2: { id: 2 }, 2001: { id: 2001 } })
// Both missions name 12, yet a single badge may come of it.
setTable('mission', { 100102: { id: 100102, npc: '11,12' }, 200003: { id: 200003, npc: '12,30' } })
// The hidden token 81002 is expected to bring no badge.
setTable('token', { 81001: { id: 81001 }, 81002: { id: 81002, hide: 1 } })
setTable('activity_rank', { levelRank: {}, levelCrossRank: {} })
setTable('npc', { 11: { id: 11 }, 12: { id: 12 }, 30: { id: 30 } })

/**
 * Read anew at each call, because rules join while the tests run.
 */
const names = () => RedPointManager.rules.map(({ name }) => name)

installGameInited()

test('what is known only in the game joins once, and the switches of competitions with it', () => {
  playAs({ uId: 1, lv: 1 })
  // New rules are appended, so everything from this position on was born by the event.
  const before = names().length
  expect(funOpen.has('rankActivity')).toBe(false)
  put('game_inited')
  const born = names().slice(before)
  expect(born).toEqual([
    'levelRank',
    'levelCrossRank',
    '地图|2',
    '地图|2001',
    '新令牌|81001',
    '令牌|81001',
    'npc红点|11',
    'npc红点|12',
    'npc红点|30',
    '背包令牌合成2',
  ])
  expect(funOpen.has('rankActivity')).toBe(true)
  // A second player starts the game in the same session; nothing may join twice, neither by name
  // nor by count.
  changePlayer()
  put('game_inited')
  expect(names()).toEqual([...new Set(names())])
  expect(names()).toHaveLength(before + born.length)
})

/** Bound by views, but nothing ever waits there. */
const dark = ['背包其他东西合成', '无', '好感度升级', '金兰商店']

test('every badge that a view names is there', () => {
  const bound = [
    ...Object.values(skins).flatMap((skin) => [...skin.matchAll(/ funName="([^"{]+)"/g)]),
    // Side buttons say it beside what they open.
    ...Object.entries(skins)
      .filter(([file]) => /Common(Activity|Module)BtnSkin/.test(file))
      .flatMap(([, skin]) => [...skin.matchAll(/ extra="([^"]+)"/g)]),
    ...Object.values(code).flatMap((text) => [
      ...text.matchAll(/\b(?:funName(?: =|:)|redName:|redFun:|isRed\() ?'([^']+)'/g),
    ]),
  ].map(([, name]) => name!)
  // Guards the search itself: patterns that find nothing would let the next check pass empty.
  expect(bound).toContain('寻宝')
  expect(bound.filter((name) => !names().includes(name) && !dark.includes(name))).toEqual([])
})

test('groups and rules follow badges that are there, and features that can be opened', () => {
  // Keys are relative to this folder, so `./` picks the files of the badges themselves.
  const own = Object.entries(code).filter(([file]) => file.startsWith('./'))
  const rows = own.map(([, text]) => text).join('\n')
  // Takes calls that begin a line, and their quoted names up to the first closing bracket.
  const members = [...rows.matchAll(/^(?:group|dynamic)\(([^)]*)\)/gm)].flatMap(([, list]) => [
    ...list!.matchAll(/'([^']+)'/g),
  ])
  expect(members.length).toBeGreaterThan(150)
  expect(members.map(([, name]) => name).filter((name) => !names().includes(name!))).toEqual([])

  const openers = Object.entries(code).filter(([file]) => file.includes('/core/openers/'))
  const bundles = openers.map(([, text]) => text).join('\n')
  // Finds the property as well as a shared `const feature = '…'`, which rows then use by
  // shorthand.
  const features = [...rows.matchAll(/\bfeature(?::| =) '(\w+)'/g)].map(([, name]) => name!)
  expect(features.length).toBeGreaterThan(10)
  expect(features.filter((name) => !bundles.includes(`'${name}'`))).toEqual([])
})
