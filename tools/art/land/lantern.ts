/*
 * Paints one lantern from back to front, so that the body hides the middle of the cord and the
 * caps close it above and below.
 */
import { EVEN, INK, ink, soft } from '../brush/ink'
import type { Pen } from '../canvas'

/**
 * `size` is a little less than half the body's width. `lit` adds the glow and changes the two
 * inner colours; the dark edge stays the same.
 */
export function lantern(pen: Pen, x: number, y: number, size: number, lit: boolean): void {
  if (lit) soft(pen, x, y, size * 4, '#ffb45a', 0.8)
  ink(pen, [x, y - size * 2.2, x, y + size * 2], Math.max(1.4, size / 9), INK, EVEN)
  const light = pen.createRadialGradient(x, y, size * 0.1, x, y, size * 1.1)
  light.addColorStop(0, lit ? '#ffec8e' : '#ee7a52')
  light.addColorStop(0.6, lit ? '#f0703a' : '#cf4526')
  light.addColorStop(1, '#a82a14')
  pen.beginPath()
  pen.ellipse(x, y, size * 1.1, size * 0.9, 0, 0, 7)
  pen.fillStyle = light
  pen.fill()
  pen.strokeStyle = INK
  pen.lineWidth = Math.max(1.2, size / 12)
  pen.stroke()
  pen.fillStyle = '#d9a94c'
  pen.fillRect(x - size * 0.5, y - size * 1.02, size, size * 0.22)
  pen.fillRect(x - size * 0.5, y + size * 0.8, size, size * 0.22)
}
