/*
 * Pins down exact decimal arithmetic, the cutting of large amounts, disposers that act once and
 * the measuring of the safe area. The first three work on plain values and a real dispatcher. The
 * last replaces the display with a stage whose height each case sets, and loads its modules
 * afresh.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { EventDispatcher } from '../../../engine/events/eventDispatcher'
import { getLocale } from '../../../framework/data/locale'
import { safeMultiply, safeSubtract } from '../../shared/decimalMath'
import { formatBigNumber } from './bigNumber'
import { addDisposableListener } from './disposables'

// Plain floating point gives 7.000000000000001 for the first row. The last two have factors that
// JavaScript prints with an exponent, so their decimals cannot be counted after a point.
test.each([
  [0.07, 100, 7],
  [-1.5, 2, -3],
  [1.1, 120, 132],
  [1e-7, 3, 3e-7],
  [1.5e21, 2, 3e21],
])('%d × %d is exactly %d', (a, b, product) => {
  expect(safeMultiply(a, b)).toBe(product)
})

test('differences are exact too', () => {
  expect([safeSubtract(1, 0.9), safeSubtract(0.3, 0.1), safeSubtract(2.5e-7, 1)]).toEqual([
    0.1, 0.2, -0.99999975,
  ])
})

test('large amounts never look larger than they are', () => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  getLocale().add({ module: 'main', wan: '万', yi: '亿' })
  // 1,239,999 is 123.9999万 and must not round up to 124万. Negative amounts are cut towards zero.
  const amounts = [undefined, 999_999, 1_000_000, 1_200_000, 1_239_999, 12_345_678_900, -1_234_567]
  expect(amounts.map((amount) => formatBigNumber(amount))).toEqual([
    '0',
    '999999',
    '100万',
    '120万',
    '123.99万',
    '123.45亿',
    '-123.45万',
  ])
  expect(formatBigNumber(1_234_567, 0)).toBe('123万')
  expect(formatBigNumber(99_999_999, 2, ['', '', '亿'])).toBe('99999999')
})

test('a disposer acts once', () => {
  const target = new EventDispatcher()
  const heard = vi.fn()
  const first = addDisposableListener(target, 'tap', heard)
  first.dispose()
  addDisposableListener(target, 'tap', heard)
  // The same function is registered again by now. This second call must leave that registration
  // alone, or the tap would reach nobody.
  first.dispose()
  target.dispatch('tap')
  expect(heard).toHaveBeenCalledTimes(1)
})

/**
 * `vi.mock` is moved above the imports, so its factory can only use what `vi.hoisted` has made
 * before.
 */
const stage = vi.hoisted(() => ({ stageW: 750, stageH: 1334 }))
vi.mock('../../../framework/runtime/display', () => ({ display: stage }))

// The safe area is kept in its module after the first measuring, so without a reset the later
// cases would get the first one's result.
beforeEach(() => vi.resetModules())

test.each([
  [1334, 40, { notch: true, top: 40, bottom: 0, height: 1294 }],
  [1624, undefined, { notch: false, top: 60, bottom: 0, height: 1564 }],
  [1200, undefined, { notch: false, top: 0, bottom: 0, height: 1334 }],
])('a stage %d high with a bar of %s', async (height, bar, area) => {
  stage.stageH = height
  const { setOption } = await import('../../../framework/runtime/options')
  setOption('screenTop', bar)
  const { applySafeArea, getSafeArea } = await import('./safeArea')
  const background = { top: 1, bottom: 2 }
  applySafeArea(background)
  expect(getSafeArea()).toEqual(area)
  // Negating a bottom of 0 gives -0, which `toEqual` tells apart from 0. With a top of 0 the
  // background stays untouched.
  expect(background).toEqual(area.top ? { top: -area.top, bottom: -0 } : { top: 1, bottom: 2 })
})
