/*
 * Ties the names of picture kinds to the fields they accept and the routine that draws them,
 * called with pen, width, height and recipe. Weapons, coffers and shelves are drawn elsewhere;
 * signs and menu buttons are built here around a painted thing, with a backdrop below it and
 * lettering after it. The order matters most for signs, where greying works on the pixels already
 * there.
 */
import { dot, ramp, soft } from '../brush/ink'
import { write } from '../brush/letters'
import { ring } from '../brush/strokes'
import type { Pen } from '../canvas'
import { blend, toneOf } from '../palette'
import type { PictureKind, PictureRecipe } from '../recipes'
import { weapon } from './blades'
import { cofferPicture } from './coffer'
import { paintThing } from './paint'
import { counter, shop } from './shelves'

/** A painted sign on a pool of ink, ringed with gold; its word stands below. Grey when it is off. */
function roundSign(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  // Room for the word is kept when there is one and the picture is taller than wide. At 100 by 130
  // that is 31.2, which leaves a radius of 44.4 around 50, 49.4.
  const below = recipe.words && height > width ? height * 0.24 : 0
  const radius = Math.min(width, height - below) / 2 - 5
  const [x, y] = [width / 2, (height - below) / 2]
  // A value starting with # is used as it is; otherwise it is looked up as the name of a tone.
  const colour = recipe.colour?.startsWith('#') ? recipe.colour : toneOf(recipe.colour, 'ink').light
  // Shadow settings stay on the pen, so they are confined to this first disc. Otherwise the pool,
  // the thing and the rings would cast shadows too.
  pen.save()
  pen.shadowColor = 'rgba(16,9,4,.55)'
  pen.shadowBlur = 5
  pen.shadowOffsetY = 2
  dot(pen, x, y, radius, '#17110d')
  pen.restore()
  // The inner circle sits above the centre, so the brightest spot lies high in the disc.
  const pool = pen.createRadialGradient(x, y - radius * 0.3, radius * 0.1, x, y, radius)
  pool.addColorStop(0, blend(colour, '#ffffff', 0.25))
  pool.addColorStop(0.62, blend(colour, '#1a1410', 0.4))
  pool.addColorStop(1, '#17110d')
  dot(pen, x, y, radius, pool)
  // The recipe's words are replaced for the thing, since the sign writes them below by itself.
  paintThing(pen, recipe.thing!, x, y - radius * 0.04, radius * 1.52, { ...recipe, words: '' })
  // A wide dark ring and then a narrower gold one on the same circle, so the gold keeps a dark
  // edge on both sides. The lower limits keep the rings visible on small signs.
  for (const [line, style] of [
    [Math.max(4, radius * 0.13), '#15100c'],
    [Math.max(2.2, radius * 0.07), ramp(pen, 0, y - radius, 0, y + radius, '#fff0c4', '#c9953e', '#7a5220')],
  ] as const) {
    pen.beginPath()
    pen.arc(x, y, radius, 0, 7)
    pen.strokeStyle = style
    pen.lineWidth = line
    pen.stroke()
  }
  // Must come before the lettering, which would otherwise turn grey as well.
  if (recipe.state === 'off') greyed(pen, width, height)
  if (!below) return
  // As large as the strip allows, but never wider than the picture if a character is about as wide
  // as it is high. Spreading counts characters by code point. At width 100 and strip 31.2, two
  // give 28.1 and four give 23.75.
  const size = Math.min(below * 0.9, (width * 0.95) / [...recipe.words!].length)
  const outline = { outline: 'rgba(30,18,8,.95)', outlineWidth: size * 0.25 }
  write(pen, recipe.words!, x, height - below * 0.6, size, '#fff4d8', outline)
}

/** A button of the long menu below every screen: its thing rises over the beam, a red ring marks where one is. */
function menuButton(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  const on = recipe.state === 'down'
  const x = width / 2
  const middle = height * 0.42
  // Glow and ring go down before the thing, which then rises 3 units and overlaps them.
  if (on) {
    soft(pen, x, middle, width * 0.5, '#ffb45a', 0.85)
    ring(pen, x, middle, width * 0.39, '#d8492b', 9, 5)
  }
  paintThing(pen, recipe.thing!, x, middle - (on ? 3 : 0), width * 0.74, { ...recipe, words: '' })
  write(pen, recipe.words!, x, height * 0.87, on ? 27 : 25, on ? ['#fff6d0', '#ffc860'] : '#f0e2c2', {
    font: 'Title',
    outline: 'rgba(20,10,4,.95)',
  })
}

function greyed(pen: Pen, width: number, height: number): void {
  // Reading and writing pixels ignores the pen's transform, so width and height count as canvas
  // pixels here.
  const image = pen.getImageData(0, 0, width, height)
  const { data } = image
  for (let i = 0; i < data.length; i += 4) {
    // The weights add up to 1 and follow how bright the eye finds red, green and blue; the factor
    // 0.8 then darkens, so white 255 becomes 204. The fourth value, alpha, is left alone, so clear
    // corners stay clear.
    const grey = (data[i] * 0.3 + data[i + 1] * 0.59 + data[i + 2] * 0.11) * 0.8
    data[i] = data[i + 1] = data[i + 2] = grey
  }
  pen.putImageData(image, 0, 0)
}

/** What can be owned, and signs that show it. */
export const thingKinds: Record<string, PictureKind> = {
  thing: {
    fields: 'thing! of words quality shape',
    // In a fighter's ring there is room where else a head would be.
    draw: (pen, width, height, recipe) =>
      recipe.shape === 'head'
        ? paintThing(pen, recipe.thing!, width / 2, height * 0.56, height * 0.74, recipe)
        : paintThing(pen, recipe.thing!, width / 2, height / 2, Math.min(width, height), recipe),
  },
  sign: { fields: 'thing! of words quality colour state', draw: roundSign },
  weapon: { fields: 'shape! of quality', draw: weapon },
  coffer: { fields: 'colour', draw: cofferPicture },
  shop: { fields: 'of', draw: shop },
  counter: { fields: '', draw: counter },
  menuButton: { fields: 'thing! of words! state', draw: menuButton },
}
