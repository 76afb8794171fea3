import { iconPath, type Pen } from '../canvas'
import { ramp } from './ink'

/** A silhouette from the icon set. */
export function icon(pen: Pen, name: string, x: number, y: number, size: number, colour: string): void {
  pen.save()
  pen.translate(x, y)
  pen.scale(size / 512, size / 512)
  pen.fillStyle = colour
  pen.fill(iconPath(name))
  pen.restore()
}

/** An icon that lies on something: shadow below, lit from above. */
export function raisedIcon(pen: Pen, name: string, x: number, y: number, size: number, colour: string): void {
  icon(pen, name, x, y + 2.2, size, 'rgba(0,0,0,.5)')
  icon(pen, name, x, y, size, colour)
  const path = iconPath(name)
  pen.save()
  pen.translate(x, y)
  pen.scale(size / 512, size / 512)
  pen.fillStyle = ramp(
    pen,
    0,
    0,
    0,
    512,
    'rgba(255,255,255,.45)',
    [0.45, 'rgba(255,255,255,0)'],
    [1, 'rgba(80,40,0,.42)'],
  )
  pen.fill(path)
  pen.restore()
}
