/*
 * Reuses the landscape and portrait painters as small pictures, giving each a position and scale
 * that fit a thing's square. Materials, words and quality are ignored, because the wrapped
 * painters receive only the pen. In scenes with several pieces, the later ones stand in front.
 */
import { dot, ramp } from '../brush/ink'
import type { Pen } from '../canvas'
import { gate, hall, house, pagoda, THATCH, town } from '../land/houses'
import { ship, tent } from '../land/marks'
import { BLUE, fold, GREEN } from '../land/mountains'
import { readLook } from '../people/look'
import { portrait } from '../people/portrait'
import type { Thing } from './materials'

/** Shrunk to what a thing's picture holds: about 100 across, the middle at 0, 0. */
const small = (paint: (pen: Pen) => void): Thing => ({ of: ['timber', 'gold'], paint })

/** Somebody's head in a disc, leaning out of its upper half. */
const head = (look: string, light: string, dark: string): Thing =>
  small((pen) => {
    dot(pen, 0, 4, 42, ramp(pen, 0, -38, 0, 46, light, dark))
    // The clip joins a rectangle down to y 4 with the lower half of the disc. The head may
    // therefore rise above the disc, while shoulders are cut to its round edge. A fresh path is
    // needed, or earlier outlines could join the clip.
    pen.beginPath()
    pen.rect(-60, -70, 120, 74)
    pen.arc(0, 4, 42, 0, Math.PI)
    pen.clip()
    // Move and scale come after the clip, so the clip keeps the disc's units while only the
    // portrait shrinks.
    pen.translate(0, 3)
    pen.scale(0.37, 0.37)
    portrait(pen, readLook(look, 3))
  })

/** Places and people that stand for where a button leads. */
export const sights: Record<string, Thing> = {
  gate: small((pen) => gate(pen, 0, 40, 0.72)),
  hall: small((pen) => hall(pen, 0, 38, 0.86, { half: 52 })),
  pagoda: small((pen) => pagoda(pen, 0, 46, 0.72, 5)),
  town: small((pen) => town(pen, 0, 30, 0.6)),
  home: small((pen) => {
    house(pen, -8, 24, 1.06, { width: 62 })
    house(pen, 28, 36, 0.7, { tile: THATCH })
  }),
  ship: small((pen) => ship(pen, 0, 30, 0.42)),
  camp: small((pen) => {
    tent(pen, -20, 18, 0.86)
    tent(pen, 16, 34, 1.1)
  }),
  world: small((pen) => {
    dot(pen, 14, -18, 19, '#d8492b')
    // The blue fold precedes the green one, which is taller and overlaps it from the left.
    fold(pen, 16, 38, 76, 52, BLUE, 4, { lines: 0.4, moss: 0.3 })
    fold(pen, -14, 40, 74, 70, GREEN, 7, { lines: 0.4, moss: 0.3 })
  }),
  chief: head('man grown tan red plain wild black band beard fierce scar nothing', '#e8603c', '#8f2412'),
}
