/*
 * Holds a table of small scenes, each put together from shared drawing parts around the origin of
 * the pen it is given. A caller moves the pen to the spot, looks a sight up by name and hands it a
 * `Site`. `plant` and `hill` take that whole object, because they turn its id into seeds, and
 * hills also take their tints from its place. Later calls paint over earlier ones, so the order of
 * calls within a sight is its depth, and moving a line can bring something from behind to the
 * front.
 */
import { EVEN, INK, ink, patch, ramp, soft } from '../brush/ink'
import type { Pen } from '../canvas'
import { archway, gate, hall, house, pagoda, THATCH, town } from '../land/houses'
import { boat, bridge, cave, stele, tent, waterfall } from '../land/marks'
import { mountain } from '../land/mountains'
import { type Tree, tree } from '../land/trees'
import { countryAt } from './country'

/** Draws one sight around 0, 0. `at` is its place on the scroll, which decides its colours; `id` tells sights apart. */
interface Site {
  /**
   * The origin must already lie at the foot of the sight, in its middle; scenery rises from there
   * into negative y.
   */
  pen: Pen
  /**
   * Passed on to trees, hills and waterfalls; `sect` also reads the name for its gate from it.
   */
  id: number
  at: number
}

type Planted = [x: number, y: number, size: number]

/**
 * Each place adds its position in the list to the id, so the trees of one call get different
 * numbers. A second call in the same sight counts from the same id again.
 */
const plant = ({ pen, id }: Site, kind: Tree, ...places: Planted[]) =>
  places.forEach(([x, y, size], i) => {
    tree(pen, x, y, size, kind, id + i)
  })

/**
 * The foot is fixed at y = -8, a little behind the origin. The seed takes x without its sign, so
 * the two hills of `pass` at -62 and 62 share one seed and differ by their heights, 150 and 138.
 */
const hill = ({ pen, id, at }: Site, x: number, width: number, height: number, folds = 4) =>
  mountain(pen, x, -8, width, height, countryAt(at).mountains, id * 5 + Math.abs(x), folds)

/**
 * `width` is half the real width. `height` counts in full upward but only by half downward, from a
 * middle line near y = -8.
 */
function pond({ pen }: Site, width: number, height: number, colour = '#86aaa8'): void {
  const w = width
  const h = height
  patch(
    pen,
    [-w, -6, -w * 0.5, -6 - h, w * 0.4, -5 - h, w, -8, w * 0.6, 2 + h * 0.5, -w * 0.4, 3 + h * 0.5],
    colour,
    1.3,
    'rgba(34,26,22,.6)',
  )
  // Seven glints move from left to right and cycle through y = -8, -3 and 2. With `width` 70 they
  // begin at -42 and the last ends near 43, inside the outline.
  for (let i = 0; i < 7; i++) {
    const x = w * (i * 0.17 - 0.6)
    const y = -8 + (i % 3) * 5
    ink(pen, [x, y, x + w * 0.1, y - 2, x + w * 0.2, y], 1.2, 'rgba(250,246,228,.7)')
  }
}

const fence = (pen: Pen, from: number, to: number, y: number) => {
  // One post every 12, so the last falls on `to` only if the span divides by 12. From -76 to 88 it
  // stands at 80, and the rail runs on for 8 more.
  for (let x = from; x <= to; x += 12) ink(pen, [x, y + 8, x, y - 6], 2.8, '#8a6242', { from: 1 })
  ink(pen, [from, y, to, y], 2.6, '#8a6242', EVEN)
}

/**
 * The cloth is one broad bent stroke whose points follow `height`: at 60 it runs from y = -56.4
 * through -38.4 to -19.2.
 */
const flag = (pen: Pen, x: number, height: number) => {
  ink(pen, [x, 0, x, -height], 3.4, INK, EVEN)
  ink(pen, [x + 2, -height * 0.94, x + 13, -height * 0.64, x + 6, -height * 0.32], 15, '#a8321f', {
    from: 0.9,
    to: 0.8,
  })
}

/**
 * Callers find a sight by its key, so a key can't be renamed here alone.
 */
export const SIGHTS: Record<string, (site: Site) => void> = {
  village(site) {
    plant(site, 'plum', [-56, -8, 0.8], [52, -12, 0.75])
    house(site.pen, -26, -12, 0.72)
    house(site.pen, 22, -2, 0.86)
    plant(site, 'willow', [-58, 6, 0.8])
  },
  cave(site) {
    hill(site, 0, 190, 122, 5)
    cave(site.pen, 0, 0, 0.95)
    plant(site, 'pine', [-50, 2, 0.7], [48, 0, 0.6])
  },
  forge(site) {
    hill(site, -10, 200, 130, 5)
    cave(site.pen, -20, 0, 0.9)
    house(site.pen, 38, 2, 0.7, { lit: true })
    soft(site.pen, 30, -50, 26, '#5a4a44', 0.5, 0.6, 1.6)
  },
  forest(site) {
    hill(site, -10, 170, 84)
    // Both limits are left out: a forest at 2350 or 3900 gets round trees, one at 2351 maples.
    const kind = site.at > 2350 && site.at < 3900 ? 'maple' : 'round'
    plant(
      site,
      kind,
      [-44, -14, 0.8],
      [-14, -18, 0.9],
      [20, -16, 0.8],
      [46, -8, 0.9],
      [-30, 0, 1],
      [4, 4, 1],
      [32, 4, 0.9],
    )
  },
  garden(site) {
    hill(site, 10, 150, 70)
    plant(site, 'plum', [-46, -10, 0.9], [44, -12, 0.9], [-20, -16, 0.7])
    house(site.pen, 4, -4, 0.7, { tile: THATCH })
    // Every third stroke from the first on is red, which makes five red and nine green.
    for (let i = 0; i < 14; i++)
      ink(site.pen, [-50 + i * 7, 8, -48 + i * 7, 0], 4, i % 3 ? '#5f8f5c' : '#d9694c')
  },
  lake(site) {
    pond(site, 70, 16)
    boat(site.pen, -10, -6, 0.8)
    plant(site, 'willow', [56, -10, 0.9], [-64, -10, 0.8])
  },
  ferry(site) {
    pond(site, 72, 12)
    house(site.pen, 32, -14, 0.72)
    ink(site.pen, '-6 -6, 20 -12', 6, '#6a4630', EVEN)
    boat(site.pen, -32, -4, 0.7)
    plant(site, 'willow', [66, -6, 0.9])
  },
  sea(site) {
    pond(site, 78, 20, '#5f93a0')
    // Goes in before the red hull, which then covers its foot.
    hall(site.pen, 2, -10, 0.5, { half: 44 })
    patch(
      site.pen,
      '-46 -12, -30 -6, 30 -6, 50 -16, 38 6, -34 6',
      ramp(site.pen, 0, -14, 0, 8, '#b5482e', '#4a1c12'),
      1.6,
    )
  },
  fort(site) {
    hill(site, 0, 210, 116, 5)
    hall(site.pen, 0, -14, 0.62, { half: 52 })
    ink(site.pen, '-62 0, 0 5, 62 0', 9, '#6a4630', EVEN)
    // Thirteen stakes from x = -54 to 54, drawn last so that they stand in front of the hall.
    for (let i = -6; i <= 6; i++) ink(site.pen, [i * 9, 5, i * 9, -12], 3.6, '#8a6242', { from: 1 })
  },
  bamboo(site) {
    plant(site, 'bamboo', [-48, -8, 0.9], [-22, -14, 1], [26, -14, 1], [50, -6, 0.9])
    house(site.pen, 0, 0, 0.8, { tile: THATCH })
    plant(site, 'bamboo', [-58, 6, 0.8], [62, 6, 0.7])
  },
  pass(site) {
    hill(site, -62, 150, 150)
    hill(site, 62, 150, 138)
    // The wall painted next starts at y = -24 and so hides the hall's foot at -22, which makes the
    // hall stand on top of it. The arch uses y = 3, the wall's lower edge.
    hall(site.pen, 0, -22, 0.5, { floors: 1 })
    site.pen.fillStyle = ramp(site.pen, 0, -24, 0, 3, '#b5aa92', '#857a68')
    site.pen.fillRect(-38, -24, 76, 27)
    site.pen.strokeStyle = INK
    site.pen.lineWidth = 1.6
    site.pen.strokeRect(-38, -24, 76, 27)
    archway(site.pen, 0, 3, 9)
  },
  hall(site) {
    hall(site.pen, 0, 0, 0.76)
    plant(site, 'round', [-60, -2, 0.8], [60, -4, 0.8])
  },
  palace(site) {
    hill(site, 0, 190, 110, 5)
    // The side halls come first so that the larger one in the middle overlaps them.
    hall(site.pen, -46, -6, 0.46, { floors: 1 })
    hall(site.pen, 46, -6, 0.46, { floors: 1 })
    hall(site.pen, 0, 0, 0.8, { floors: 3, tile: '#3f5f66' })
  },
  temple(site) {
    hill(site, 10, 200, 132, 5)
    hall(site.pen, -16, -2, 0.64)
    pagoda(site.pen, 46, -6, 0.64, 5)
    plant(site, 'pine', [-62, 0, 0.7])
  },
  pool(site) {
    hill(site, 0, 190, 140, 5)
    // The pond follows the waterfall, so its water lies on top where the two meet.
    waterfall(site.pen, 0, -94, 12, 84, site.id)
    pond(site, 46, 9, '#8fb8b6')
    plant(site, 'pine', [-56, 0, 0.7])
  },
  slope(site) {
    hill(site, -20, 200, 86)
    stele(site.pen, 32, 0, 0.85)
    stele(site.pen, 10, -8, 0.6)
    plant(site, 'pine', [-30, 2, 0.8], [58, 2, 0.6])
  },
  bridge(site) {
    pond(site, 80, 14)
    bridge(site.pen, 0, -6, 1)
    plant(site, 'willow', [-70, -4, 0.8], [72, -6, 0.8])
  },
  inn(site) {
    house(site.pen, -8, 0, 1, { width: 70 })
    flag(site.pen, 54, 60)
    plant(site, 'gold', [-60, 0, 0.8])
  },
  pine(site) {
    hill(site, 0, 210, 150, 6)
    plant(site, 'pine', [0, -4, 1.3], [-44, 2, 0.7])
  },
  falls(site) {
    hill(site, -50, 160, 170, 5)
    hill(site, 50, 160, 158, 5)
    waterfall(site.pen, 0, -128, 16, 122, site.id)
    pond(site, 34, 6, '#8fb8b6')
  },
  camp(site) {
    tent(site.pen, -36, -10, 0.8)
    tent(site.pen, 36, -12, 0.8)
    tent(site.pen, 0, 2, 1.05)
  },
  ice(site) {
    hill(site, 0, 190, 126, 5)
    pond(site, 60, 12, '#cfe6ea')
    plant(site, 'bare', [-54, 0, 0.8])
  },
  peak(site) {
    hill(site, 0, 240, 200, 7)
    hall(site.pen, 0, -2, 0.52, { floors: 1 })
    plant(site, 'pine', [46, 0, 0.6])
  },
  town: ({ pen }) => town(pen, 0, 0, 0.62),
  pagoda(site) {
    hill(site, -20, 190, 86)
    pagoda(site.pen, 8, -6, 0.9, 7)
    plant(site, 'pine', [-46, 0, 0.8])
  },
  isle(site) {
    soft(site.pen, 0, -2, 1, '#f1ead0', 0.8, 100, 22)
    hill(site, 0, 170, 96)
    plant(site, 'plum', [-38, -2, 0.8], [38, -4, 0.8], [8, 4, 0.9])
  },

  home(site) {
    const { pen } = site
    // This scale stays on the pen after the sight is done, so a caller that draws on needs a save
    // and restore around it.
    pen.scale(1.1, 1.1)
    plant(site, 'plum', [-74, -18, 1.15])
    house(pen, -6, -20, 1.1, { width: 72, tile: '#5f6a5c' })
    plant(site, 'bamboo', [-60, 6, 0.9])
    house(pen, 58, 0, 0.72, { tile: THATCH })
    fence(pen, -76, 88, 6)
  },
  city: ({ pen }) => town(pen, 0, 0, 1.25),
  guild(site) {
    hill(site, 0, 300, 140, 6)
    hall(site.pen, 0, 0, 1.1, { half: 66 })
    flag(site.pen, -94, 80)
    flag(site.pen, 94, 80)
  },
  sect(site) {
    const { pen, id } = site
    hill(site, 0, 400, 300, 10)
    // Size shrinks with height, from 0.54 at y = -84 to 0.36 at y = -196, so the upper halls look
    // farther away.
    for (const [x, y, size] of [
      [-34, -158, 0.42],
      [42, -112, 0.5],
      [-52, -84, 0.54],
      [20, -196, 0.36],
    ])
      hall(pen, x, y, size, { floors: 1 })
    // A winding stair of 15 steps. `half` falls from 21 to 8 while y climbs from -2 to -94. Steps
    // rise by about 6.6 but are 7 high, so they overlap slightly and leave no gaps.
    for (let step = 0; step < 15; step++) {
      const t = step / 14
      const half = 21 - t * 13
      const x = Math.sin(t * 3.4) * 13
      const y = -2 - t * 92
      pen.fillStyle = step % 2 ? '#e6dabb' : '#cfc09a'
      pen.fillRect(x - half, y - 7, half * 2, 7)
      pen.strokeStyle = 'rgba(60,44,30,.65)'
      pen.lineWidth = 1
      pen.strokeRect(x - half, y - 7, half * 2, 7)
    }
    // Needs an id from 1001 to 1006; 1001 takes the first name.
    gate(pen, 0, 0, 1.2, ['少林', '武当', '峨眉', '丐帮', '昆仑', '唐门'][id - 1001])
    plant(site, 'pine', [-98, 2, 1], [100, 0, 1])
  },
}
