import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { UI } from '../../../framework/ui/ui'
import { screens } from '../../core/session/screens'
import { playAs } from '../../core/testing'
import { boxNames, tapOn, testFeature } from '../../ui/featureTest'
import { ArenaMainPanel } from './panel/arenaMainPanel'

const { answers, told, pass } = testFeature('arena', ['arena'], ['param', 'pvp_week_award', 'item', 'npc'])

const info = { num: 2, nextTime: 0, win: 4, ids: [], rank: 9, score: 1000, firstLog: [] }

beforeEach(() => {
  playAs({
    uId: 7,
    uNa: '沈青崖',
    lv: 20,
    fp: 900,
    group: 2,
    pos: 1,
    sex: 1,
    skin: [1, 1, 1, 1, 1, 1, 1, 1, 1],
  })
  cache.set('NewArena.getInfo', { ...info })
  screens.confirm = async () => 'yes'
})

test('while a rival is looked for nothing else can be tapped, and who leaves the arena is led into no duel', async () => {
  const op = { name: '柳拂衣', fp: 910, rank: 8, score: 1010, skin: [1, 1, 1, 1, 1, 1, 1, 1, 1] }
  answers['nar.b'] = () => ({ tId: 8, op })
  const panel = ArenaMainPanel.show()
  await pass(100)
  expect(panel.lbl_count.text).toBe('可切磋次数:2/5')
  tapOn(panel.btn_qiecuo)
  await pass(200)
  expect(panel.touchChildren).toBe(false)
  expect(boxNames()).toContain('ArenaSearchView')
  UI.clearBox()
  await pass(5000)
  expect(boxNames()).toEqual([])
  expect(told.filter((line) => line.startsWith('m.a'))).toEqual([])
})

test('a refused search leaves the arena free', async () => {
  const panel = ArenaMainPanel.show()
  await pass(100)
  tapOn(panel.btn_qiecuo)
  await pass(200)
  expect(panel.touchChildren).toBe(true)
})

test('chests are opened once they are reached', async () => {
  const panel = ArenaMainPanel.show()
  await pass(100)
  answers['nar.e'] = () => ({ awards: [] })
  const claim = vi.fn(answers['nar.e'])
  answers['nar.e'] = claim
  for (const chest of panel.list.children) tapOn(chest)
  await pass(100)
  expect(claim).toHaveBeenCalledTimes(1)
  cache.update({ 'NewArena.getInfo': { ids: { '@a': [1] } } })
  await pass(100)
  expect((panel.list.children[0] as any).currentState).toBe('open')
})
