/*
 * Checks where a view ends up on stages of different heights, with and without a notch. The mocked
 * stage and options are shared objects, which are filled before the tested module is imported. The
 * module registry is emptied before each test, so no module keeps what it worked out for an
 * earlier stage.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { FittedView } from './screenFit'

const stage = vi.hoisted(() => ({ stageW: 750, stageH: 1334 }))
const options = vi.hoisted(() => new Map<string, string>())
vi.mock('../../../framework/runtime/display', () => ({ display: stage }))
vi.mock('../../../framework/runtime/options', () => ({
  getOption: (name: string) => options.get(name) ?? '',
}))
vi.mock('../../../framework/ui/uiComponent', () => ({
  ComponentType: { Scene: 1, Panel: 2, Menu: 3, Box: 4 },
}))

const [menu, box] = [3, 4]

/**
 * A new object for each part, since fitting writes into it.
 */
const background = () => ({ left: 0, right: 0, top: 0, bottom: 0, verticalCenter: 0 })

/** How a view of that type stands on a stage of that height, below a notch of that many pixels. */
async function place(height: number, notch: number, view: object): Promise<Partial<FittedView>> {
  stage.stageH = height
  options.set('screenTop', notch ? String(notch) : '')
  const { fitToScreen } = await import('./screenFit')
  // Skin callbacks run at once, so the parts are already fitted when the view is returned.
  const fitted = Object.assign(view, { runOnSkinLoad: (fn: () => void) => fn() }) as unknown as FittedView
  fitToScreen(fitted)
  return fitted
}

beforeEach(() => vi.resetModules())

// Only the fields named in a row are compared. A menu is not among the scaled types: at 1200 it
// takes the stage's height, where a box would keep 1334 and shrink.
test.each([
  ['the design itself', 1334, 0, { componentType: box }, { width: 750, height: 1334, x: 0, y: 0, scaleX: 1 }],
  ['a higher stage below a notch', 1624, 60, { componentType: box }, { height: 1564, y: 60, scaleX: 1 }],
  ['a view that covers the notch', 1624, 60, { componentType: box, __fullui: 1 }, { height: 1624, y: 0 }],
  ['a menu on a low stage', 1200, 0, { componentType: menu }, { width: 750, height: 1200 }],
])('%s', async (_case, height, notch, view, expected) => {
  expect(await place(height, notch, view)).toMatchObject(expected)
})

test('a low stage shows the whole design smaller, with backgrounds out to the edges', async () => {
  const rect = background()
  const bg = { ...background(), scaleX: 1 }
  const { width, height, scaleX, scaleY, x, y } = await place(1206, 0, { componentType: box, rect, bg })
  // About 0.904, so 750 becomes 678 wide and leaves 36 at either side. Inside the scaled view
  // those 36 are 39.8 of its own units, which is how far rect must reach out.
  const scale = 1206 / 1334
  expect(bg.scaleX * scale).toBeCloseTo(1)
  expect([width, height, scaleX, scaleY, y]).toEqual([750, 1334, scale, scale, 0])
  expect(x).toBeCloseTo(36, 1)
  expect(rect.left * scale).toBeCloseTo(-x!)
  expect(rect.right).toBe(rect.left)
})

test('backgrounds reach over the notch', async () => {
  const [bg, commonBg, rect1] = [background(), background(), background()]
  await place(1624, 60, { componentType: box, bg, commonBg, rect1 })
  // The view begins 60 lower, which moves its middle down by 30; the background goes back up by
  // that much.
  expect(bg.verticalCenter).toBe(-30)
  for (const { top, left } of [commonBg, rect1]) expect([top, left]).toEqual([-60, 0])
})
