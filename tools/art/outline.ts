import type { Pen } from './canvas'

export type Point = [x: number, y: number]

/** A brush line that swells in its middle and ends in points. */
export function line(pen: Pen, colour: string, width: number, from: Point, over: Point, to: Point): void {
  const steps = 14
  const left: Point[] = []
  const right: Point[] = []
  for (let i = 0; i <= steps; i++) {
    const t = i / steps
    const back = 1 - t
    const x = back * back * from[0] + 2 * back * t * over[0] + t * t * to[0]
    const y = back * back * from[1] + 2 * back * t * over[1] + t * t * to[1]
    const dx = back * (over[0] - from[0]) + t * (to[0] - over[0])
    const dy = back * (over[1] - from[1]) + t * (to[1] - over[1])
    const half = ((Math.sin(t * Math.PI) ** 0.7 * width) / 2 + 0.3) / (Math.hypot(dx, dy) || 1)
    left.push([x - dy * half, y + dx * half])
    right.unshift([x + dy * half, y - dx * half])
  }
  pen.beginPath()
  for (const [x, y] of [...left, ...right]) pen.lineTo(x, y)
  pen.closePath()
  pen.fillStyle = colour
  pen.fill()
}

/** A closed shape: "x y" where it starts, then "x y x y" for every curve: what it bends towards, where it leads. */
export function shape(pen: Pen, outline: string): void {
  const [startX, startY, ...curves] = outline.split(/[\s,]+/).map(Number) as [number, number, ...number[]]
  pen.beginPath()
  pen.moveTo(startX, startY)
  for (let i = 0; i < curves.length; i += 4)
    pen.quadraticCurveTo(curves[i]!, curves[i + 1]!, curves[i + 2]!, curves[i + 3]!)
  pen.closePath()
}
