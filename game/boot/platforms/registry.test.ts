/*
 * Checks how the current platform is found and what its components do. The first tests go through
 * the platform info: a name leads to a registered class, and the adapter built from it is kept.
 * The component tests instead force an adapter with `setPlatform`, and a stubbed confirm window
 * answers for the player. Registrations and platform info are module state and carry over from
 * test to test.
 */
import { afterEach, describe, expect, test, vi } from 'vitest'
import { setOption } from '../../../framework/runtime/options'
import { platformPort } from '../../../framework/runtime/platformPort'
import { type ConfirmOptions, screens } from '../../core/session/screens'
import type { PlatformComponents } from './components'
import { PlatformBase } from './platformBase'
import { genPlatformInfo, getPlatformInfo, setPlatformInfo } from './platformInfo'
import { PlatformParams } from './platformParams'
import { getPlatComp, getPlatform, ispf, regPlatform, reloadConfirm, setPlatform } from './registry'

Object.assign(platformPort, { getPlatComp })

const go = (name: string) => setPlatformInfo({ name, version: 'local' })

test('the platform is told by the launch options, once', () => {
  setOption('pf', 'traxo')
  genPlatformInfo(() => undefined)
  const info = getPlatformInfo()
  expect(info).toEqual({ name: 'traxo', version: 'local' })
  setOption('pf')
  // The second call comes after the option is gone and offers another name, yet the very same
  // object stays.
  genPlatformInfo(() => ({ name: 'late', version: '' }))
  expect(getPlatformInfo()).toBe(info)
})

describe('adapters', () => {
  class First extends PlatformBase {}
  class Second extends PlatformBase {}

  test('stand under all their ids, the last registered one, one object for each', () => {
    // The doubled space must not produce an empty id.
    regPlatform('aaa  bbb')(First)
    regPlatform('bbb')(Second)
    go('aaa')
    const adapter = getPlatform()
    expect(adapter).toBeInstanceOf(First)
    go('bbb')
    expect(getPlatform()).toBeInstanceOf(Second)
    // Registering anew does not replace an adapter that has already been built, so 'aaa' keeps its
    // `First`.
    regPlatform('aaa')(Second)
    go('aaa')
    expect(getPlatform()).toBe(adapter)
  })

  test('are missing for unknown ids, where nothing can be done', async () => {
    // With no class under this id, `getPlatform` returns the fallback adapter, whose `login`
    // rejects.
    go('nowhere')
    await expect(getPlatform().login()).rejects.toThrow('未实现登录功能')
  })
})

// The name is 'aaa' and the version 'local'. A list needs all its ids to match, so 'release'
// spoils the fourth case. An empty list matches because nothing in it fails, while no ids at all
// match nothing.
test.each<[Parameters<typeof ispf>, boolean]>([
  [['aaa'], true],
  [['local'], true],
  [[['aaa', 'local']], true],
  [[['aaa', 'release']], false],
  [[[]], true],
  [[], false],
])('ispf(%j) is %s', (ids, answer) => {
  go('aaa')
  expect(ispf(...ids)).toBe(answer)
})

describe('components', () => {
  const asked: ConfirmOptions[] = []
  const reload = vi.fn()
  const start = (support: boolean) => {
    const adapter = new PlatformBase()
    setPlatform(adapter)
    adapter.init(new PlatformParams())
    adapter.regComponent('reload', { support, reload, confirm: reloadConfirm })
    // The player agrees each time, so whether a reload follows depends on `support` alone.
    screens.confirm = async (options) => {
      asked.push(options)
      return 'yes'
    }
    return adapter
  }

  afterEach(() => {
    // Lifts the forced adapter, so that the platform is looked up by its name again.
    setPlatform()
    asked.length = 0
    reload.mockClear()
  })

  test('the game starts over only where the host can', async () => {
    start(false)
    await reloadConfirm('again?')
    // The stub answers 'yes' even here, which shows that `reloadConfirm` checks `support` again
    // after the answer.
    expect([asked, reload.mock.calls.length]).toEqual([[{ text: 'again?', yes: '' }], 0])
    start(true)
    await reloadConfirm({ text: 'again?' })
    expect(reload).toHaveBeenCalledOnce()
  })

  test('prices are those of the currency, where the row has them', () => {
    const adapter = start(true)
    const locate = getPlatComp('locate') as PlatformComponents['locate']
    // A price of 0 in the currency's own column does not count, so the plain `recharge` of 6 is
    // shown.
    expect(locate.getRechargeObjectText({ recharge: 6, recharge_cny: 0 }, 'recharge')).toBe('￥6')
    adapter.regComponent('locate', { ...locate, currency: 'usd', symbol: 'US {money}' })
    // `locate` was fetched before the change, yet the text is in the new currency: it is looked up
    // when the text is made.
    expect(locate.getRechargeObjectText({ recharge: 6, recharge_usd: 0.99 }, 'recharge')).toBe('US 0.99')
  })
})
