/*
 * Checks letters, boxes and gifts of FateService against a socket that never leaves the process.
 * Each request notes its route and parameters in `told`, then gets whatever `answer` makes. What
 * the service would put on screen lands in `shown` through the two replaced model ports. A test
 * therefore sets `answer` first, calls the service, and compares both lists.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../framework/data/cache'
import { getSocket } from '../../framework/net/socket'
import { on } from '../../framework/runtime/events'
import { playAs, setTable, useTexts } from '../core/testing'
import { FateService } from './fateService'
import { modelPorts } from './modelPorts'

setTable('npc', {
  1: { id: 1, name: '白芷', mail: [{ id: 7, desc: '展信佳', nextId: '0' }] },
  2: { id: 2, name: '阿萝' },
})
useTexts()

/** What the server says next; nothing is a refusal. */
let answer: (() => object) | undefined
const told: string[] = []
const shown: unknown[] = []

beforeEach(() => {
  playAs({ uId: 1 })
  told.length = shown.length = 0
  answer = undefined
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(getSocket(), 'connected', 'get').mockReturnValue(true)
  // Without `answer` the call rejects with status 400. Since `answer` is run during the request,
  // it can also change the cache, as a server's news would.
  vi.spyOn(getSocket(), 'request').mockImplementation(async ({ route, p }: any) => {
    told.push(`${route} ${JSON.stringify(p)}`)
    if (!answer) throw { status: 400 }
    return answer() as any
  })
  modelPorts.showWon = (awards) => shown.push(...awards.map(({ name, num }: any) => `${name}+${num}`))
  // The whole list goes in as one entry, so the length of `shown` counts calls here, whereas
  // `showWon` adds one text for each line.
  modelPorts.showRewards = (awards) => shown.push(awards)
})

test('letters are found by numbers and their digits', () => {
  expect(FateService.Inst.getMsg(1, '7')?.desc).toBe('展信佳')
  expect(FateService.Inst.getMsg(2, 7)).toBeUndefined()
})

test('boxes show what was in them; refused or empty ones show nothing', async () => {
  answer = () => ({ awards: [{ propId: 101, num: 5 }] })
  await FateService.Inst.storyBox(1, 3)
  expect(told).toEqual(['fa.g {"cId":1,"pId":3}'])
  expect(shown).toEqual([[{ propId: 101, num: 5 }]])
  answer = () => ({ awards: [] })
  await FateService.Inst.fateBox(1)
  answer = undefined
  expect(await FateService.Inst.fateBox(1)).toBeUndefined()
  expect(shown).toHaveLength(1)
})

test('a gift for all tells who thinks more of the player: levels first, and nobody new', async () => {
  const risen: unknown[] = []
  on('ON_FATE_LV_CHANGE', (id: number) => risen.push(id))
  cache.set('Fate.getList', {
    l: [
      { cId: 1, lv: 1, pg: 10 },
      { cId: 2, lv: 3, pg: 5 },
    ],
  })
  // The new block replaces the old one only after `reqFateGift` has cloned the records. Person 1
  // goes from level 1 to 2 and from 10 to 14 points, giving +1 and +4; person 2 is unchanged, and
  // person 3 is missing from the clone.
  answer = () => {
    cache.set('Fate.getList', {
      l: [
        { cId: 1, lv: 2, pg: 14 },
        { cId: 2, lv: 3, pg: 5 },
        { cId: 3, lv: 1, pg: 1 },
      ],
    })
    return {}
  }
  await FateService.Inst.reqFateGift()
  // `reqFateGift` resolves without waiting for its request, so the lines may come later.
  await vi.waitFor(() => expect(shown).toEqual(['白芷等级+1', '白芷亲密度+4']))
  expect(risen).toEqual([1])
})
