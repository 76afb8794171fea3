/*
 * Fills the middle of a fight's picture with the thing that marks the place, chosen by name from
 * `MIDDLES`. An entry takes the canvas and paints on its pen, or through `things`, or both. Places
 * on firm ground are built by `ground`, which lays the slabs of `steps` first and then lets the
 * entry paint over them. The helpers below draw one object each, mostly in units of their own
 * through `local`, and later strokes cover earlier ones; `steps` and `rug` work in pixels of the
 * sheet.
 */
import { dot, EVEN, INK, ink, local, patch, polygon, ramp, soft } from '../brush/ink'
import { mist } from '../brush/mist'
import type { Pen } from '../canvas'
import { blend, faint } from '../palette'
import { random } from '../random'
import { HEIGHT } from './ground'
import { hall, shadow } from './houses'
import { lantern } from './lantern'
import { ship, stele } from './marks'
import { stall } from './stall'
import { tree } from './trees'
import type { Canvas, Place } from './view'
import { bank, matBoat, moonBridge } from './waterside'

/**
 * What fills a place of fights between the fighters' heads and the player's own: one large thing that belongs there,
 * smaller ones before it, and a way that leads from the player into the picture.
 */
export const MIDDLES: Record<string, Place> = {
  lake: ({ pen }) => matBoat(pen, 540, 1030, 0.86),
  sea: ({ things }) => things((pen) => ship(pen, 250, 1030, 1.5)),
  // The tree's foot at 960 lies just above the bank's 962, and the bank is painted first, so the
  // tree stands on it. The mist follows the bridge and therefore drifts before it.
  garden(canvas) {
    canvas.things((pen) => {
      bank(pen, 716, 962, 120, canvas.hour.air)
      tree(pen, 724, 960, 3, canvas.hour.trees[1], 6)
    })
    moonBridge(canvas.pen, 310, 950, 1.02, canvas.hour.air)
    mist(canvas.pen, -80, 930, 920, 70, 0.5, canvas.seed, canvas.hour.air)
  },
  graves: ground((pen, { hour }) => {
    buried(pen, 214, 1120, 1.04, -0.1, hour.air)
    for (const [x, y, size, lean] of [
      [590, 900, 0.32, 0.2],
      [660, 960, 0.4, -0.14],
      [560, 1040, 0.4, 0.1],
      [676, 1110, 0.5, 0.24],
      [60, 940, 0.34, 0.16],
    ])
      buried(pen, x, y, size, lean)
  }),
  arena: ({ things }) =>
    things((pen) => {
      // 375 is the middle of a sheet 750 wide, and the racks mirror each other around it: 750 - 92
      // = 658.
      cauldron(pen, 375, 1030, 1.1)
      rack(pen, 92, 1120, 1)
      rack(pen, 658, 1120, 1)
    }),
  room: ({ things }) =>
    things((pen) => {
      // The rug goes down first, since the cauldron stands on it.
      rug(pen)
      cauldron(pen, 375, 960, 0.72)
    }),
  cave: ({ pen, hour, seed }) => {
    // The cave calls `steps` itself because `ground` would choose the colour by the hour's cover.
    // The pool comes second and lies over the slabs where they meet.
    steps(pen, '#7f8d8a', seed)
    pool(pen, 190, 960, hour.lit ? '#ffb060' : '#9fd6e6')
  },
  mountains: ground((pen, { hour }) => {
    hall(pen, 600, 960, 3.2, { half: 34, floors: 1, lit: hour.lit })
    tree(pen, 726, 990, 3, 'pine', 3)
    tree(pen, 90, 1060, 2, 'pine', 8)
  }),
  city: ({ pen, hour, things }) => {
    things((pen) => {
      // Both shadows are placed outside `local`, so 190 and 220 are pixels and don't grow with the
      // stalls' scale. The stall with the lower foot, at 1256, is painted last because it is
      // nearer.
      shadow(pen, 110, 1146, 190, 0.5)
      shadow(pen, 640, 1256, 220, 0.5)
      local(pen, 110, 1146, 2.3, () => stall(pen, 0, 0, 70, '#a8321f', [['cake'], ['buns'], ['fish']]))
      local(pen, 640, 1256, 2.7, () => stall(pen, 0, 0, 70, '#35567d', [['fan'], ['teapot'], ['gourd']]))
    })
    lantern(pen, 296, 970, 22, hour.lit)
    lantern(pen, 424, 1044, 26, hour.lit)
  },
  village: ground((pen, { hour, seed }) => {
    tree(pen, 646, 1010, 4.4, hour.trees[1], seed)
    well(pen, 210, 1010, 1)
  }),
  pass: ground((pen) => {
    drum(pen, 190, 980, 1.2)
    rack(pen, 620, 1010, 1.1)
  }),
  camp: ground((pen) => {
    drum(pen, 590, 1010, 1.2)
    rack(pen, 130, 1060, 1.1)
  }),
  walls: ground((pen) => drum(pen, 200, 980, 1.2)),
  field: ground((pen, { hour, seed }) => {
    tree(pen, 590, 1010, 4.6, hour.trees[0], seed)
    stele(pen, 180, 1000, 3)
  }),
  grove: ground((pen, { hour }) => hall(pen, 590, 960, 3, { half: 36, floors: 1, lit: hour.lit })),
  ravine: (canvas) => {
    // `ground` only builds a painter, hence the second call with the canvas. The pool follows on
    // the canvas's own pen, after slabs and tree.
    ground((pen, { hour }) => tree(pen, 620, 1060, 3.4, hour.trees[0], 5))(canvas)
    pool(canvas.pen, 190, 960, blend('#9fd6e6', canvas.hour.air, 0.4))
  },
}

/** The way alone, for what has windows or chests before it: whatever else stood there would peep out at their edges. */
export const wayThrough = (place: string): Place =>
  place === 'room' ? ({ things }) => things(rug) : ground(() => {})

/** Firm ground has a way of flat stones. */
function ground(paint: (pen: Pen, canvas: Canvas) => void): Place {
  // Nothing is painted until the returned function gets a canvas. Slabs come before `paint`, so
  // whatever the place adds stands on the way and not under it.
  return (canvas) =>
    canvas.things((pen) => {
      steps(pen, canvas.hour.cover === 'snow' ? '#dfe6e6' : '#c3b99c', canvas.seed)
      paint(pen, canvas)
    })
}

/** Worn slabs, two or three beside each other, that wind away from the viewer. */
function steps(pen: Pen, colour: string, seed: number): void {
  // Slabs take their chances from one row of numbers, so the same seed lays the same way; one more
  // call of `chance` in the loop changes every slab after it.
  const chance = random(seed + 5)
  const place = (y: number) => {
    // `near` is 0 at 640 and 1 at the sheet's lower edge. As it grows, the way widens and its
    // swing around 375 shrinks. At 716 it is about 0.074, which gives a half width of about 24.5.
    const near = (y - 640) / (HEIGHT - 640)
    const middle = 375 + Math.sin(near * 5.4 + 0.5) * 130 * (1 - near) ** 1.2
    return { middle, half: 15 + near * 128 }
  }
  // A row is 0.36 of its half width high, so rows grow as they come nearer: the first is about 8.8
  // high, the next starts near 724.8 and is about 9.2.
  for (let y = 716, row = 0; y < HEIGHT; row++) {
    const [far, high] = [place(y), place(y).half * 0.36]
    const close = place(y + high)
    const at = ({ middle, half }: typeof far, part: number) => middle + half * part
    // Joints are parts of the half width, from -1 on the left to 1 on the right. Odd rows get two
    // slabs, even ones three. The ranges keep them in rising order: in a row of three the inner
    // ones lie in -0.5 to -0.2 and 0.3 to 0.6.
    const joints =
      row % 2 ? [-1, -0.1 + chance() * 0.5, 1] : [-1, -0.5 + chance() * 0.3, 0.3 + chance() * 0.3, 1]
    const gap = high * 0.09
    for (let i = 0; i < joints.length - 1; i++) {
      // Only the way's outer left edge varies on the left side, while each right edge is drawn in
      // by up to a tenth. For a joint at -0.5 that moves the edge right, towards the next slab, by
      // up to 0.05 of the half width. `gap` takes about 0.032 from both slabs, so a slit remains.
      const [left, right] = [
        joints[i] * (i ? 1 : 0.86 + chance() * 0.2),
        joints[i + 1] * (0.9 + chance() * 0.1),
      ]
      const slab = (lift: number) => [
        at(far, left) + gap,
        y + gap + lift,
        at(far, right) - gap,
        y + gap + lift,
        at(close, right) - gap,
        y + high - gap + lift,
        at(close, left) + gap,
        y + high - gap + lift,
      ]
      const top = blend(colour, '#5a564c', chance() * 0.26)
      // A positive `lift` moves the shape down, as y grows downwards. This dark copy goes first;
      // the slab then covers all but a strip below it, which reads as its thickness.
      polygon(pen, slab(high * 0.14), faint('#1c1c1c', 0.5))
      const light = ramp(pen, 0, y, 0, y + high, blend(top, '#ffffff', 0.16), top)
      polygon(pen, slab(0), light, 0.8 + high * 0.035, '#4a4438')
    }
    y += high
  }
}

/** A sword of giants that stands in the ground; `air` makes a far one pale. */
function buried(pen: Pen, x: number, y: number, scale: number, lean: number, air = ''): void {
  // Only colours passed through `tone` turn paler with `air`; rust, grip, tassels and mound keep
  // theirs.
  const tone = (colour: string) => (air ? blend(colour, air, 0.22) : colour)
  local(pen, x, y, scale, () => {
    shadow(pen, 20, 4, 110, 0.5)
    // The shadow is already painted and stays level. From here to `restore` everything turns
    // around 0, 0, the point where the blade enters the ground.
    pen.save()
    pen.rotate(lean)
    const steel = ramp(pen, -34, 0, 34, 0, tone('#e4e8e2'), tone('#a9b4b2'), tone('#5d696c'))
    polygon(pen, [-34, 20, -32, -292, 32, -292, 34, 20], steel, 3.4)
    // Darkening only the right half, from the centre line on, gives the blade its ridge.
    polygon(pen, [0, 20, 0, -288, 30, -290, 32, 20], faint('#2c3a40', 0.3))
    ink(pen, [0, 0, -1, -140, 0, -284], 5, tone('#6f7c7e'), EVEN)
    // rust, and what time has bitten out
    for (const [at, size] of [
      [-60, 18],
      [-130, 12],
      [-214, 16],
    ])
      soft(pen, -12, at, size * 1.6, '#8a4a2a', 0.6, 1, 1.5)
    polygon(pen, '34 -168, 20 -160, 24 -150, 33 -144', '#3c4446', 2)
    const gold = ramp(pen, -80, 0, 80, 0, tone('#f0d796'), tone('#b98a3a'), tone('#6a4a20'))
    // The guard reaches from -322 to -286 and so covers the blade's end at -292. Its gradient
    // serves the pommel too.
    patch(pen, '-86 -300, -50 -322, 0 -316, 50 -322, 86 -300, 48 -286, 0 -292, -48 -286', gold, 3.4)
    polygon(
      pen,
      [-15, -316, -13, -424, 13, -424, 15, -316],
      ramp(pen, -14, 0, 14, 0, '#8a3a2c', '#4a1a14'),
      3,
    )
    // Six windings, from -410 to -330. Each drops by 9, so the last ends at -321, still on the
    // grip, which stops at -316.
    for (let at = -410; at < -322; at += 16) ink(pen, [-14, at, 14, at + 9], 3.4, tone('#d8b25e'), EVEN)
    dot(pen, 0, -436, 17, gold, 3.4)
    for (const k of [0, 1, 2])
      ink(pen, [8, -430, 50 + k * 8, -420, 66 + k * 12, -360, 54 + k * 18, -300 + k * 8], 8, '#a8321f', {
        from: 0.8,
      })
    pen.restore()
    // Painted after `restore`, so the mound lies level however far the sword leans. It hides the
    // blade's lower end, which goes down to 20.
    patch(
      pen,
      '-78 20, -54 -8, -20 -16, 24 -14, 62 -4, 88 22, 30 30, -40 30',
      ramp(pen, 0, -16, 0, 30, '#a89a72', '#5c543c'),
      2.6,
    )
  })
}

/** Bronze, on three legs, with the smoke of incense. */
function cauldron(pen: Pen, x: number, y: number, scale: number): void {
  local(pen, x, y, scale, () => {
    shadow(pen, 0, 6, 150, 0.5)
    const bronze = ramp(pen, -110, 0, 110, 0, '#b9c09a', '#6f8468', '#2f4238')
    // The middle leg comes last and stands before the others. All start at -60, above the belly's
    // lowest edge at -44, so the belly painted later hides where they join.
    for (const leg of [-74, 74, 0])
      patch(
        pen,
        [leg - 16, -60, leg + 16, -60, leg + 9, -10, leg + 14, 6, leg - 14, 6, leg - 9, -10],
        bronze,
        3,
      )
    // Multiplying by -1 or 1 mirrors the handle. Its foot at -150 vanishes behind the rim, which
    // spans -162 to -142 and is painted later.
    for (const ear of [-1, 1]) {
      polygon(pen, [ear * 66, -150, ear * 66, -206, ear * 98, -206, ear * 98, -150], bronze, 3)
      polygon(pen, [ear * 76, -158, ear * 76, -192, ear * 88, -192, ear * 88, -158], '#26342e')
    }
    patch(pen, '-112 -150, -118 -110, -96 -66, -40 -44, 40 -44, 96 -66, 118 -110, 112 -150', bronze, 3.6)
    polygon(
      pen,
      '-122 -162, 122 -162, 118 -142, -118 -142',
      ramp(pen, -120, 0, 120, 0, '#d8d8ae', '#7f9272', '#3a4c40'),
      3,
    )
    for (const at of [-84, -50, -16, 18, 52]) {
      ink(
        pen,
        [at, -116, at + 12, -126, at + 24, -114, at + 14, -102, at + 4, -108],
        4,
        faint('#e8e2b4', 0.6),
        EVEN,
      )
    }
    soft(pen, 0, -164, 60, '#ff9a4a', 0.5, 1.3, 0.5)
    // Three sticks, 26 apart, with ember and smoke. The smoke fans out as it rises: at the top the
    // plumes stand 50 apart, at -30, 20 and 70.
    for (const k of [-1, 0, 1]) {
      ink(pen, [k * 26, -164, k * 26, -200], 3, '#7a2418', EVEN)
      dot(pen, k * 26, -202, 3.4, '#ff9a4a')
      ink(
        pen,
        [k * 26, -206, k * 40 + 16, -260, k * 20 - 14, -320, k * 50 + 20, -400],
        20,
        faint('#f4efe2', 0.26),
        { belly: 0.6 },
      )
    }
  })
}

function rack(pen: Pen, x: number, y: number, scale: number): void {
  local(pen, x, y, scale, () => {
    shadow(pen, 0, 4, 90, 0.4)
    for (const [i, at] of [-52, -18, 18, 52].entries()) {
      // A wide stroke of ink under a narrower one in colour leaves an outline of 1.5 on both
      // sides; the bars and the drum's legs are made the same way.
      ink(pen, [at, -4, at + 4, -196], 7, INK, EVEN)
      ink(pen, [at, -4, at + 4, -196], 4, '#9a5a34', EVEN)
      // Plain spearheads and broad, hooked blades take turns, beginning with a hooked one.
      const tip =
        i % 2
          ? [at - 5, -196, at + 4, -246, at + 13, -196]
          : [at - 4, -192, at - 8, -236, at + 26, -252, at + 12, -192]
      polygon(pen, tip, ramp(pen, at - 8, 0, at + 20, 0, '#f2f4ee', '#8d999c'), 2.4)
      ink(pen, [at + 4, -192, at + 12, -176, at + 8, -162], 8, '#b5361f', { from: 0.9 })
    }
    for (const bar of [-54, -132]) {
      ink(pen, [-84, bar, 0, bar, 84, bar], 13, INK, EVEN)
      ink(pen, [-82, bar, 0, bar, 82, bar], 8, '#8a4a2c', EVEN)
    }
    // Posts come last, before the weapons and over the ends of the bars.
    for (const side of [-78, 78]) {
      polygon(
        pen,
        [side - 7, 6, side - 6, -156, side + 6, -156, side + 7, 6],
        ramp(pen, side - 7, 0, side + 7, 0, '#b0623a', '#55281a'),
        2.6,
      )
    }
  })
}

/** A war drum on its stand. */
function drum(pen: Pen, x: number, y: number, scale: number): void {
  local(pen, x, y, scale, () => {
    shadow(pen, 0, 4, 100, 0.45)
    for (const side of [-1, 1]) {
      ink(pen, [side * 74, 4, side * 34, -76], 15, INK, EVEN)
      ink(pen, [side * 74, 4, side * 34, -76], 10, '#8a4a2c', EVEN)
    }
    // Two discs of the same size, 16 apart: what the front one leaves of this one is the drum's
    // side.
    dot(pen, 16, -106, 76, ramp(pen, 60, -180, 90, -40, '#c8452c', '#5a1810'), 3.6)
    dot(pen, 0, -106, 76, ramp(pen, -50, -170, 50, -40, '#f6e6c0', '#d8b988', '#a87a4a'), 3.6)
    // Twenty nails, 18 degrees apart, on a circle of 69 inside the skin's 76, so that they stay
    // clear of its edge.
    for (let i = 0; i < 20; i++) {
      const angle = (i / 20) * Math.PI * 2
      dot(pen, Math.cos(angle) * 69, -106 + Math.sin(angle) * 69, 3.4, '#e0b860', 1.2)
    }
    dot(pen, 0, -106, 26, faint('#a8321f', 0.7))
    ink(pen, [-16, -106, 0, -122, 16, -106, 0, -90, -16, -106], 5, faint('#f6e6c0', 0.8), EVEN)
  })
}

function well(pen: Pen, x: number, y: number, scale: number): void {
  local(pen, x, y, scale, () => {
    shadow(pen, 0, 4, 96, 0.45)
    const stone = ramp(pen, -70, 0, 70, 0, '#d8d0b8', '#9a9480', '#5c5a50')
    // Posts end at -40, behind the wall that starts at -56, and their tops at -176 go under the
    // roof, which is therefore painted last.
    for (const side of [-56, 56])
      polygon(pen, [side - 6, -40, side - 5, -176, side + 5, -176, side + 6, -40], '#7a4a30', 2.6)
    polygon(pen, '-66 -56, 66 -56, 74 2, -74 2', stone, 3)
    patch(pen, '-66 -56, -40 -68, 40 -68, 66 -56, 40 -45, -40 -45', '#1c2426', 2.6)
    for (const [at, row] of [
      [-40, -30],
      [4, -30],
      [-18, -10],
      [34, -10],
    ])
      ink(pen, [at, row, at + 26, row], 2.4, faint(INK, 0.4), EVEN)
    ink(pen, '-52 -140, 0 -140, 52 -140', 9, '#5a3420', EVEN)
    // The rope hangs from the beam to the bucket's upper edge at -100, at x 6, the middle between
    // -10 and 22.
    ink(pen, '6 -138, 6 -100', 3, '#c9a06a', EVEN)
    polygon(pen, '-10 -100, 22 -100, 18 -72, -6 -72', ramp(pen, -10, 0, 22, 0, '#b0764a', '#5a3420'), 2.4)
    patch(
      pen,
      '-92 -166, -40 -186, 0 -206, 40 -186, 92 -166, 60 -160, 0 -164, -60 -160',
      ramp(pen, 0, -206, 0, -160, '#c9a05a', '#6a4a24'),
      3,
    )
  })
}

/** A runner from the hall's end to the player's feet. */
function rug(pen: Pen): void {
  // Half the rug's width at a given height: 40 at its far end, about 236 at the bottom of the
  // sheet.
  const half = (y: number) => 40 + (y - 690) * 0.2
  const band = (part: number) => [
    375 - half(690) * part,
    690,
    375 + half(690) * part,
    690,
    375 + half(HEIGHT) * part,
    HEIGHT,
    375 - half(HEIGHT) * part,
    HEIGHT,
  ]
  // Three shapes, each laid on the one before: the gold one shows only between 0.85 and 0.9 of the
  // half width, as a thin border.
  polygon(pen, band(1), ramp(pen, 0, 690, 0, HEIGHT, '#a8412c', '#7a2418', '#4a140e'), 3)
  polygon(pen, band(0.9), faint('#e0b860', 0.75))
  polygon(pen, band(0.85), ramp(pen, 0, 690, 0, HEIGHT, '#b8482e', '#86281a', '#4f160f'))
  // Diamonds and the steps between them grow with the rug's width. At 730 the half width is 48, so
  // the next one follows 43.2 further down.
  for (let y = 730; y < HEIGHT; y += half(y) * 0.9) {
    const [wide, high] = [half(y) * 0.42, half(y) * 0.2]
    polygon(pen, [375 - wide, y, 375, y - high, 375 + wide, y, 375, y + high], faint('#e0b860', 0.34))
    polygon(
      pen,
      [375 - wide * 0.6, y, 375, y - high * 0.6, 375 + wide * 0.6, y, 375, y + high * 0.6],
      faint('#7a2418', 0.7),
    )
  }
}

/** Still water that glows from below. */
function pool(pen: Pen, x: number, y: number, light: string): void {
  // With the fixed scale of 0.8 the left shore lies 200 pixels from `x`; at 190, where both
  // callers put it, the pool runs off the sheet's edge.
  local(pen, x, y, 0.8, () => {
    soft(pen, 0, 0, 1, light, 0.6, 360, 130)
    const shore = '-250 0, -180 -44, -60 -56, 80 -50, 200 -36, 256 4, 190 44, 60 58, -90 54, -200 38'
    patch(
      pen,
      shore,
      ramp(pen, 0, -56, 0, 58, blend(light, '#ffffff', 0.4), blend(light, '#2a4a54', 0.5), '#16303a'),
      4,
      '#10181a',
    )
    // The seed is fixed, so every pool has the same ripples, whatever the canvas's seed.
    const chance = random(9)
    for (let i = 0; i < 24; i++) {
      const [at, deep] = [(chance() - 0.5) * 360, (chance() - 0.5) * 76]
      ink(pen, [at - 30, deep, at, deep + 2, at + 30, deep], 2.4, faint('#ffffff', 0.4))
    }
    // Stones follow shore and ripples, to cover pieces of the outline.
    for (const [at, deep, size] of [
      [-236, 22, 34],
      [-150, 52, 26],
      [230, 34, 40],
      [140, 62, 24],
      [200, -34, 20],
      [-196, -36, 22],
    ])
      patch(
        pen,
        [
          at - size,
          deep + size * 0.3,
          at - size * 0.6,
          deep - size * 0.5,
          at + size * 0.3,
          deep - size * 0.6,
          at + size,
          deep + size * 0.3,
        ],
        ramp(pen, 0, deep - size, 0, deep + size * 0.4, '#8d9a98', '#2a3434'),
        2.6,
      )
  })
}
