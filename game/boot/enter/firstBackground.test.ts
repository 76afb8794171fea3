import { beforeAll, expect, test, vi } from 'vitest'
import { resources } from '../../../engine/resource/resourceManager'
import { playAs, setTable, testClock } from '../../core/testing'
import type { UserRecord } from '../../shared/userRecord'
import { loadFirstBackground } from './firstBackground'

const loaded: string[] = []

beforeAll(() => {
  testClock.set(1000)
  vi.spyOn(resources, 'load').mockImplementation(async (name) => loaded.push(name))
  vi.spyOn(resources, 'loadGroup').mockImplementation(async (name) => void loaded.push(name))
  setTable('mission', { 100101: { chase: 1 }, 100102: { chase: 0 } })
  setTable('mission_daily', { 3: { type: 2 } })
})

const chase = (map: string, expire = 2000) => ({ bounty: { map, expire } })

test.each<[Partial<UserRecord>, string[]]>([
  [chase('main_100101'), ['bg_mission_100101_jpg']],
  [{ ...chase('main_100102'), hangId: 2 }, []],
  [chase('mission_100101_5'), ['bg_mission_100101_jpg']],
  [chase('dailyFb_3'), ['bg_dailyboss_battle_2_jpg']],
  [chase('heroLand_1'), ['bg_main_fight_1_jpg']],
  [{ ...chase('main_100101', 900), hangId: 2 }, ['bg_liangongfang_rect_2_jpg']],
  [{ ...chase(undefined as any), hangId: 2 }, ['bg_liangongfang_rect_2_jpg']],
  [{ guide: 0 }, ['bg_xiangyangcity_main_jpg']],
  [{ guide: 2047, group: 0 }, ['map']],
  [{ guide: 2047, group: 3 }, ['menpai_group_3']],
])('%j begins before %j', async (record, pictures) => {
  loaded.length = 0
  playAs({ hangId: 0, guide: 2047, group: 0, ...record })
  await loadFirstBackground()
  expect(loaded).toEqual(pictures)
})
