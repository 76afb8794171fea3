import { beforeEach, expect, test, vi } from 'vitest'
import { safeMultiply, safeSubtract } from './decimalMath'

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

const stage = vi.hoisted(() => ({ stageW: 750, stageH: 1334 }))
vi.mock('../../../framework/runtime/display', () => ({ display: stage }))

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
  expect(background).toEqual(area.top ? { top: -area.top, bottom: -0 } : { top: 1, bottom: 2 })
})
