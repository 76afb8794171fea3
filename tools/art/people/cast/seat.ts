/*
 * Paints the lower body and chest of a sitting figure from back to front, and the small blossom
 * that other figures wear as well. Skirt, chest and sash overlap on purpose, so their order hides
 * the joins.
 */
import { dot, patch } from '../../brush/ink'
import type { Pen } from '../../canvas'
import { cloth, hem } from './cloth'
import type { Dye } from './dye'

/** A wide skirt over knees and rock, and who wears it. */
export function seat(pen: Pen, { coat, inner, sash, trim, thread }: Dye, hasBlossom: boolean): void {
  // Painted first, so that the skirt falls over its upper part.
  patch(pen, '-230 880, -262 896, -306 902, -318 920, -210 926, -180 900', '#ecd08a', 4)
  // lap and fall of the skirt
  cloth(
    pen,
    '-36 390, 96 384, 170 440, 230 540, 260 660, 330 800, 420 900, 330 884, 280 926, 200 890, 130 930, 50 892, -30 934, -110 896, -190 930, -270 888, -262 740, -268 600, -250 510, -180 460',
    coat,
    {
      line: 4.6,
      shade:
        '-140 520, -120 700, -150 930, -60 930, -60 640\n30 540, 60 740, 40 930, 130 930, 130 700\n150 500, 210 700, 250 920, 360 920, 260 640',
      folds: `10: 20 430, -120 470, -220 540, -244 700, -236 890
    9: 40 440, -80 510, -150 640, -160 900
    8: 60 450, -20 560, -70 720, -80 890
    8: 80 450, 60 600, 40 740, 20 890
    7: 100 440, 140 600, 160 740, 190 890
    6: 130 440, 200 600, 260 760, 330 880`,
      shine: '5: -40 420, -170 480, -236 560\n4: 10 470, -70 560, -110 700',
    },
  )
  hem(
    pen,
    '-268 880, -190 920, -110 886, -30 924, 50 882, 130 920, 200 880, 280 916, 330 876, 412 894',
    15,
    trim,
    thread,
  )
  if (hasBlossom)
    for (const [x, y] of [
      [-200, 800],
      [-40, 840],
      [110, 830],
      [260, 830],
    ] as const)
      plum(pen, x, y, 17)
  // chest
  cloth(
    pen,
    '-6 134, -44 150, -56 200, -46 300, -42 400, 94 396, 92 300, 108 200, 104 152, 70 132, 50 170, 30 206, 8 168',
    inner,
    {
      folds: '5: 70 220, 60 300, 66 390',
    },
  )
  hem(pen, '-8 134, -2 170, 16 210', 20, coat[1], thread)
  hem(pen, '62 126, 58 176, 22 236, -20 320', 20, coat[1], thread)
  // Comes last to cover the join: the chest ends near y 400, the skirt starts near 384, and the
  // sash spans 344 to 402.
  cloth(pen, '-48 350, 98 344, 102 392, -50 402', sash, {
    line: 3.8,
    folds: '3: -44 366, 24 374, 96 362\n3: -44 384, 24 390, 96 378',
  })
}

export function plum(pen: Pen, x: number, y: number, size: number): void {
  for (let i = 0; i < 5; i++) {
    // A step of 1.257 is a fifth of a full turn, and -1.57 puts the first petal straight up. At
    // size 17 its centre lies 9.35 above the middle.
    const a = i * 1.257 - 1.57
    dot(
      pen,
      x + Math.cos(a) * size * 0.55,
      y + Math.sin(a) * size * 0.55,
      size * 0.46,
      i % 2 ? '#fbe3cf' : '#f6cdb8',
      1.2,
      'rgba(120,40,30,.6)',
    )
  }
  dot(pen, x, y, size * 0.24, '#dcae54')
}
