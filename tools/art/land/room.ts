import { icon } from '../brush/icons'
import { write } from '../brush/letters'
import { paper } from '../brush/paper'
import { type Pen, sheet } from '../canvas'
import { blend, faint } from '../palette'
import { random } from '../random'
import { lantern } from './buildings'
import type { Hour } from './hours'
import { HEIGHT, landscape, mist, range, WIDTH } from './land'

const WINDOW = { x: 375, y: 620, radius: 178 }
const FLOOR = 1014

/** A room for training: a round window, a sign on either side, boards that shine in its light. */
export function room(pen: Pen, hour: Hour, seed: number, words = '武道'): void {
  const wood = blend(hour.near, '#6b3a20', 0.5)
  const wall = pen.createLinearGradient(0, 250, 0, FLOOR)
  wall.addColorStop(0, blend(wood, '#000000', 0.35))
  wall.addColorStop(1, blend(wood, hour.mist, 0.42))
  pen.fillStyle = wall
  pen.fillRect(0, 0, WIDTH, FLOOR)
  view(pen, hour, seed, wood)
  const [left = '', right = ''] = [...words]
  scroll(pen, 92, left, wood, seed)
  scroll(pen, 658, right, wood, seed + 1)
  icon(pen, 'spears', 40, 880, 104, faint(hour.near, 0.85))
  icon(pen, 'crossed-swords', 606, 880, 104, faint(hour.near, 0.85))
  timber(pen, wood)
  boards(pen, hour, wood, seed)
  for (const x of [215, 535]) lantern(pen, { ...hour, lit: true }, x, 411, 22)
}

/** Sun or moon stands in the window at every hour. */
function view(pen: Pen, hour: Hour, seed: number, wood: string): void {
  const { x, y, radius } = WINDOW
  const outside = sheet(WIDTH, HEIGHT)
  landscape(outside.pen, hour, seed, (land) => {
    range(land, hour, { foot: hour.disc.y + 260, height: 190, seed, depth: 0.4, pitch: 200 })
    mist(land, hour, hour.disc.y + 150, 160, 0.8, seed)
  })
  pen.save()
  pen.beginPath()
  pen.arc(x, y, radius, 0, 7)
  pen.clip()
  pen.drawImage(outside.canvas, x + 35 - hour.disc.x, y - 60 - hour.disc.y)
  pen.strokeStyle = faint(hour.near, 0.75)
  pen.lineWidth = 5
  for (let bar = -radius; bar <= radius; bar += 59) {
    pen.beginPath()
    pen.moveTo(x + bar, y - radius)
    pen.lineTo(x + bar, y + radius)
    pen.moveTo(x - radius, y + bar)
    pen.lineTo(x + radius, y + bar)
    pen.stroke()
  }
  pen.restore()
  pen.strokeStyle = blend(wood, '#000000', 0.3)
  pen.lineWidth = 16
  pen.beginPath()
  pen.arc(x, y, radius + 6, 0, 7)
  pen.stroke()
}

function scroll(pen: Pen, x: number, sign: string, wood: string, seed: number): void {
  pen.save()
  pen.shadowColor = 'rgba(0,0,0,.4)'
  pen.shadowBlur = 8
  pen.fillRect(x - 44, 490, 88, 270)
  pen.restore()
  paper(pen, x - 44, 490, 88, 270, seed)
  write(pen, sign, x, 625, 78, '#221c18', { font: 'Brush' })
  pen.fillStyle = wood
  pen.fillRect(x - 52, 482, 104, 10)
  pen.fillRect(x - 52, 758, 104, 10)
}

function timber(pen: Pen, wood: string): void {
  for (const x of [0, WIDTH]) {
    const post = pen.createLinearGradient(x - 30, 0, x + 30, 0)
    post.addColorStop(0, blend(wood, '#000000', 0.5))
    post.addColorStop(0.5, blend(wood, '#b0452a', 0.4))
    post.addColorStop(1, blend(wood, '#000000', 0.6))
    pen.fillStyle = post
    pen.fillRect(x - 30, 0, 60, FLOOR)
  }
  pen.fillStyle = blend(wood, '#000000', 0.45)
  pen.fillRect(0, 330, WIDTH, 44)
  pen.fillRect(0, 990, WIDTH, 26)
}

function boards(pen: Pen, hour: Hour, wood: string, seed: number): void {
  const chance = random(seed)
  const floor = pen.createLinearGradient(0, FLOOR, 0, HEIGHT)
  floor.addColorStop(0, blend(wood, hour.mist, 0.3))
  floor.addColorStop(1, blend(wood, '#000000', 0.3))
  pen.fillStyle = floor
  pen.fillRect(0, FLOOR, WIDTH, HEIGHT)
  pen.strokeStyle = 'rgba(20,10,4,.34)'
  pen.lineWidth = 2
  for (let i = -16; i <= 16; i++) {
    pen.beginPath()
    pen.moveTo(WIDTH / 2 + i * 44, FLOOR)
    pen.lineTo(WIDTH / 2 + i * 150, HEIGHT)
    pen.stroke()
  }
  for (let i = 0; i < 90; i++) {
    const y = FLOOR + 6 + chance() ** 1.5 * 640
    pen.strokeStyle = `rgba(20,10,4,${chance() * 0.16})`
    pen.beginPath()
    pen.moveTo(chance() * WIDTH, y)
    pen.lineTo(chance() * WIDTH, y)
    pen.stroke()
  }
  const light = pen.createRadialGradient(WIDTH / 2, 1090, 20, WIDTH / 2, 1090, 330)
  light.addColorStop(0, faint(hour.disc.glow, 0.3))
  light.addColorStop(1, faint(hour.disc.glow, 0))
  pen.fillStyle = light
  pen.fillRect(0, FLOOR, WIDTH, 500)
}
