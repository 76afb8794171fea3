import { EVEN, ink, patch, ramp, soft } from '../brush/ink'
import { write } from '../brush/letters'
import type { Pen } from '../canvas'
import { cliff, figure, grove, vista } from './vista'

/** Down from the cliff: a valley, and a road that comes nearer. */
export function valley(pen: Pen, width: number, height: number): void {
  vista(pen, width, height, { hour: 'dawn', horizon: 520, sun: [300, 360, 90], ground: 'grass', seed: 12 })
  patch(
    pen,
    `${width * 0.46} 530, ${width * 0.5} 530, ${width * 0.62} 700, ${width * 0.48} 900, ${width * 0.74} ${height}, ${width * 0.2} ${height}, ${width * 0.36} 900, ${width * 0.54} 700`,
    ramp(pen, 0, 530, 0, height, '#f2dfb8', '#c9aa78'),
    3,
    '#7a6a4a',
  )
  grove(
    pen,
    [
      [130, 760, 3],
      [width - 150, 740, 3],
      [250, 660, 1.8],
      [width - 300, 650, 1.7],
    ],
    'pine',
    3,
  )
  cliff(pen, -40, height + 60, 560, 760, 'day', 4)
  cliff(pen, width + 60, height + 80, 560, 860, 'day', 9)
}

/** Riders under the flags of the road: whom one is glad to see. */
export function army(pen: Pen, width: number, height: number): void {
  pen.scale(width / 900, width / 900)
  const low = (height * 900) / width
  soft(pen, 450, low - 60, 1, '#1a120c', 0.7, 440, 60)
  const flag = (x: number, y: number, size: number, word: string) => {
    ink(pen, [x, y, x + 4, y - size * 2.4], size * 0.09, '#4a2a1a', EVEN)
    patch(
      pen,
      [
        x + 4,
        y - size * 2.36,
        x + size * 0.7,
        y - size * 2.5,
        x + size * 1.3,
        y - size * 2.28,
        x + size * 1.24,
        y - size * 1.5,
        x + size * 0.6,
        y - size * 1.66,
        x + 4,
        y - size * 1.5,
      ],
      ramp(pen, x, y - size * 2.5, x + size, y - size * 1.5, '#d2523a', '#a8321f', '#6a1a12'),
      4,
    )
    write(pen, word, x + size * 0.64, y - size * 1.98, size * 0.62, '#f7e3b0', { font: 'Brush' })
  }
  const crowd = [
    'man grown earth saber stern',
    'man young night spear calm',
    'woman grown red sword calm',
    'man old grey staff stern',
    'man grown ink spear fierce',
    'man young jade sword merry',
    'woman young plum sword stern',
    'man grown sky saber calm',
  ]
  for (const [i, look] of crowd.entries())
    figure(pen, look, 120 + i * 95, low - 210 + (i % 2) * 14, 260, { seed: i + 20, flip: i % 2 ? 1 : -1 })
  flag(150, low - 190, 120, '镖')
  flag(430, low - 230, 140, '援')
  flag(720, low - 190, 120, '镖')
  for (const [i, look] of crowd.slice(0, 5).entries())
    figure(pen, look, 150 + i * 150, low - 30 + (i % 2) * 12, 360, { seed: i + 40, flip: i % 2 ? -1 : 1 })
}
