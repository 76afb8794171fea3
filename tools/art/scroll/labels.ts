import { dot, INK, polygon, ramp, soft } from '../brush/ink'
import type { Pen } from '../canvas'
import { COLOURS } from '../palette'
import type { PictureRecipe } from '../recipes'

/** How a region's label looks where one has been, is now, and can't go yet. */
const REGIONS = {
  up: { paper: ['#fdf6e4', '#e6d5ad'], lacquer: '#352a23', line: '#4a3626' },
  down: { paper: ['#fff6d6', '#f0cf82'], lacquer: COLOURS.seal, line: '#a8321f' },
  off: { paper: ['#cfc9bb', '#a9a292'], lacquer: '#6f6a60', line: '#4a3626' },
}

/** A region's label: lacquer for its level, 42 wide, then paper for its name. */
export function regionLabel(pen: Pen, width: number, height: number, { state = 'up' }: PictureRecipe): void {
  const { paper, lacquer, line } = REGIONS[state]
  const [x, y, w, h] = [4, 3, width - 8, height - 10]
  const plate = (wide: number, corners: number | number[]) => {
    pen.beginPath()
    pen.roundRect(x, y, wide, h, corners)
  }
  pen.save()
  pen.shadowColor = 'rgba(30,18,8,.55)'
  pen.shadowBlur = 5
  pen.shadowOffsetY = 3
  plate(w, 6)
  pen.fillStyle = paper[1]
  pen.fill()
  pen.restore()
  pen.fillStyle = ramp(pen, 0, y, 0, y + h, ...paper)
  pen.fill()
  plate(42, [6, 0, 0, 6])
  pen.fillStyle = lacquer
  pen.fill()
  plate(w, 6)
  pen.strokeStyle = line
  pen.lineWidth = 1.8
  pen.stroke()
}

/** The pin under a player's head: its disc, 33 in radius, lies in the upper part. */
export function pin(pen: Pen, width: number, height: number): void {
  const x = width / 2
  const y = height - 57
  soft(pen, x, height - 7, 1, '#1a120c', 0.6, 26, 6)
  polygon(pen, [x - 17, y + 26, x, y + 52, x + 17, y + 26], '#e0563a', 3)
  dot(pen, x, y, 33, '#cfdfe8')
  for (const [line, colour] of [
    [7, INK],
    [4, '#e0563a'],
  ] as const) {
    pen.beginPath()
    pen.arc(x, y, 33, 0, 7)
    pen.strokeStyle = colour
    pen.lineWidth = line
    pen.stroke()
  }
}
