import { afterEach, expect, test } from 'vitest'
import { getConfig } from '../../../framework/data/tables'
import { setOption } from '../../../framework/runtime/options'
import { setReviewMode } from '../../core/session/accountFlags'
import { setTable } from '../../core/testing'
import { PlatformBase } from '../platforms/platformBase'
import { setPlatform } from '../platforms/registry'
import { applyEditionConfigs } from './editionConfigs'

afterEach(() => {
  setReviewMode(0)
  setOption('testKelm')
})

test('tables become the edition’s own, also when that is done twice', () => {
  setTable('recharge', { 1: { id: 1, name: '元宝' }, 2: { id: 2 } })
  setTable('recharge_shen', { 2: { id: 2, name: '审核' }, 3: { id: 3 } })
  setTable('npc', { 29: { name: 'a', icon: 1 }, 416: { name: 'b', icon: 2 } })
  setTable('icon_adjust', {})
  setTable('mission', { 200003: { bossPosition: { 234: [1], 416: [2] } } })
  const detail = [{ id: 1 }, { id: 2, platform: '1' }, { id: 3, platform: 0 }]
  setTable('activity', { sevenDayLogin: { list: { 1: { detail } } } })
  setReviewMode(1)
  setOption('testKelm', '1')
  setPlatform(Object.assign(new PlatformBase(), { enumNum: () => 1 }))

  for (let i = 0; i < 2; i++) {
    applyEditionConfigs()
    expect(getConfig('recharge_json')).toEqual({ 2: { id: 2, name: '审核' }, 3: { id: 3 } })
    expect(getConfig('npc_json', 29)).toEqual({ name: 'b', icon: 2 })
    expect(getConfig('mission_json', '200003.bossPosition.234')).toEqual([2])
    expect(getConfig('activity_json', 'sevenDayLogin.list.1.detail')).toEqual([
      { id: 1 },
      { id: 2, platform: '1' },
    ])
  }
})
