/*
 * Paints a board and its two cords and puts them together as a figure. Each painter works around
 * its own centre, and the offsets of the parts then place the cords and the board below the
 * origin. Cords, board and text share the empty parent "swing", so that a rotation of that one
 * part turns them all about the point from which they hang.
 */
import { dot, EVEN, INK, ink, ramp } from '../brush/ink'
import type { Pen } from '../canvas'
import { Figure } from '../figure'
import { random } from '../random'

const [WIDTH, HEIGHT, CORD] = [92, 176, 34]

function board(pen: Pen): void {
  // Half the size, negated: -46 and -88. So -x and -y are the right and the lower edge.
  const [x, y] = [-WIDTH / 2, -HEIGHT / 2]
  const chance = random(7)
  pen.beginPath()
  pen.roundRect(x, y, WIDTH, HEIGHT, 12)
  pen.fillStyle = ramp(pen, x, 0, -x, 0, '#8a3420', [0.3, '#a8452a'], [0.7, '#8f3822'], '#5e2014')
  pen.fill()
  pen.lineWidth = 5
  pen.strokeStyle = INK
  pen.stroke()
  // The clip takes the rounded outline that is still the current path and keeps the streaks inside
  // it. Only restore() lifts it again; without that, it would also cut whatever is drawn
  // afterwards.
  pen.save()
  pen.clip()
  for (let i = 0; i < 9; i++) {
    const at = x + chance() * WIDTH
    ink(pen, [at, y, at + chance() * 8 - 4, 0, at + chance() * 8 - 4, -y], 1.4, 'rgba(50,14,8,.4)', EVEN)
  }
  pen.restore()
  pen.beginPath()
  pen.roundRect(x + 8, y + 8, WIDTH - 16, HEIGHT - 16, 7)
  pen.lineWidth = 2.4
  pen.strokeStyle = ramp(pen, 0, y, 0, -y, '#fff0c4', '#c9953e', '#e8c070')
  pen.stroke()
  for (const side of [-1, 1]) dot(pen, side * 26, y + 4, 6, '#e8c070', 2, INK)
}

function cords(pen: Pen): void {
  for (const side of [-1, 1]) {
    // The lower end meets the centre of the board's dot: 17 + 21 = 38 below the origin here, 122 -
    // 84 = 38 there. Whoever moves one has to move the other.
    const line = [side * 26, CORD / 2 + 4, side * 25, -CORD / 2]
    ink(pen, line, 6, INK, EVEN)
    ink(pen, line, 3, '#c8402c', EVEN)
  }
}

/**
 * A board on two cords, hung up at the origin; what is written on it is in the slot "text", from the board's upper left
 * corner. It settles ("1"), or swings when somebody has touched it ("2").
 */
export function hangingBoard(): Figure {
  const figure = new Figure(20, 1)
    .picture('nobody', 2, 2, () => {})
    .picture('cords', 70, CORD + 12, cords)
    .picture('board', WIDTH + 8, HEIGHT + 8, board)
    .part('swing', null, {}, { rotation: '0 2 inOut, 7 -1.4 inOut, 14 0.6 inOut, 20 0' })
    .part('cords', 'cords', { parent: 'swing', y: CORD / 2 })
    .part('board', 'board', { parent: 'swing', y: CORD + HEIGHT / 2 })
    .part('text', 'nobody', { parent: 'swing', x: -WIDTH / 2, y: CORD })
  return figure
    .animation('2', 40, 1)
    .move('swing', { rotation: '0 0 out, 6 7 inOut, 15 -5 inOut, 24 3 inOut, 33 -1.2 inOut, 40 0' })
}
