/*
 * Maps the name of a picture kind to a painter and a string of the recipe fields it goes with. A
 * painter gets the pen, the width and height to fill, the recipe and a seed, and draws from 0, 0.
 * Most entries point straight at functions of the neighbouring modules; the others are small
 * adapters that turn a recipe's colour, words and seed into the arguments of a brush function. An
 * adapter that reads `recipe.words!` lists the field as `words!`, because it makes no test for
 * missing words.
 */
import { seal, write } from '../brush/letters'
import { corners, panel, paper } from '../brush/paper'
import { stroke } from '../brush/strokes'
import type { Pen } from '../canvas'
import { COLOURS, faint, toneOf } from '../palette'
import type { PictureKind, PictureRecipe } from '../recipes'
import * as buttons from './buttons'
import * as controls from './controls'
import * as fighters from './fighters'
import * as frames from './frames'
import { logo } from './logo'
import * as signs from './signs'

/**
 * Fills the whole area with one colour. A colour that starts with '#' is used as it stands, and
 * other values go through toneOf. Only a missing opacity becomes 1, so 0 stays fully transparent;
 * the alpha is still set on the pen afterwards.
 */
const flat = (pen: Pen, width: number, height: number, recipe: PictureRecipe) => {
  pen.globalAlpha = recipe.opacity ?? 1
  pen.fillStyle = recipe.colour?.startsWith('#') ? recipe.colour : toneOf(recipe.colour, 'ink').dark
  pen.fillRect(0, 0, width, height)
}

/**
 * Only 'night' and 'ink' change the sheet; every other value, a missing one included, gives paper.
 */
const sheetOf = (tone: string | undefined) =>
  tone === 'night' ? COLOURS.night : tone === 'ink' ? COLOURS.ink : COLOURS.paper

/** Darkness that comes in from the upper edge, or the lower one, so that letters can be read on a painting. */
const shade = (pen: Pen, width: number, height: number, { shape, opacity = 0.8 }: PictureRecipe) => {
  // The gradient runs from the dark edge to the opposite one, so swapping the two ends is enough
  // to turn the shade over and the stops below serve both cases.
  const [edge, end] = shape === 'bottom' ? [height, 0] : [0, height]
  const fill = pen.createLinearGradient(0, edge, 0, end)
  // Opacity scales each stop, so the curve keeps its form. With the default 0.8 the alphas are
  // 0.8, 0.576, 0.176 and 0: on a height of 100 it is still 0.576 at 40 from the dark edge.
  for (const [at, part] of [
    [0, 1],
    [0.4, 0.72],
    [0.75, 0.22],
    [1, 0],
  ] as const)
    fill.addColorStop(at, faint('#120d0a', part * opacity))
  pen.fillStyle = fill
  pen.fillRect(0, 0, width, height)
}

/** What windows are made of. */
export const kitKinds: Record<string, PictureKind> = {
  flat: { fields: 'colour opacity', draw: flat },
  shade: { fields: 'shape opacity', draw: shade },
  panel: {
    fields: 'colour',
    draw: (pen, width, height, recipe, seed) => panel(pen, width, height, seed, sheetOf(recipe.colour)),
  },
  paper: {
    fields: '',
    draw: (pen, width, height, _recipe, seed) => {
      // The sheet goes first because the corners lie on it, 8 in from every side, which is why 16
      // comes off width and height.
      paper(pen, 0, 0, width, height, seed)
      corners(pen, 8, 8, width - 16, height - 16, 26)
    },
  },
  title: { fields: 'colour words', draw: frames.titleStroke },
  button: { fields: 'colour state words icon', draw: buttons.button },
  round: { fields: 'colour state words icon', draw: buttons.roundButton },
  close: { fields: 'colour state shape', draw: buttons.close },
  tab: { fields: 'colour state words icon shape', draw: buttons.tab },
  cell: { fields: 'quality', draw: frames.cell },
  track: { fields: '', draw: controls.track },
  fill: { fields: 'colour', draw: controls.fillBar },
  badge: { fields: 'icon words', draw: signs.badge },
  recess: { fields: 'colour shape', draw: frames.recess },
  row: { fields: 'colour state', draw: frames.row },
  check: { fields: 'state shape', draw: controls.check },
  knob: { fields: 'colour shape', draw: controls.knob },
  ribbon: { fields: 'colour', draw: frames.ribbon },
  slip: { fields: 'colour', draw: frames.slip },
  bubble: { fields: 'shape', draw: frames.bubble },
  ornament: { fields: 'colour', draw: signs.ornament },
  band: { fields: 'shape', draw: frames.band },
  divider: { fields: 'colour', draw: signs.divider },
  frame: { fields: 'colour quality shape', draw: frames.avatarFrame },
  lamp: { fields: 'colour', draw: signs.lamp },
  glint: { fields: 'colour', draw: signs.glint },
  shine: { fields: 'colour', draw: signs.shine },
  tag: { fields: 'colour words shape', draw: signs.tag },
  socket: { fields: 'colour', draw: signs.socket },
  arrow: { fields: 'state!', draw: signs.arrow },
  stamp: { fields: 'words! colour', draw: signs.stamp },
  icon: { fields: 'icon! colour words', draw: signs.mark },
  emblem: { fields: 'icon! colour', draw: signs.emblem },
  medal: { fields: 'words colour', draw: signs.medal },
  seal: {
    fields: 'words! colour',
    // Only the width sets the size here, with 2 left free at either side. Without a colour,
    // undefined is passed on and the choice is left to seal.
    draw: (pen, width, _height, recipe) =>
      seal(
        pen,
        2,
        2,
        width - 4,
        recipe.words!,
        recipe.colour ? toneOf(recipe.colour, 'red').dark : undefined,
      ),
  },
  words: {
    fields: 'words! colour',
    draw: (pen, width, height, recipe) => {
      // A '#' colour is written without an outline, while a tone brings the dark one along.
      const plain = recipe.colour?.startsWith('#')
      const colour = plain ? recipe.colour! : toneOf(recipe.colour, 'gold').light
      // The smaller limit wins. On 200 by 60, four signs get min(44.4, 46) = 44.4, and eight get
      // 23. Spreading the string counts whole code points, so a rare sign stored as two units
      // still counts once.
      const size = Math.min(height * 0.74, (width * 0.92) / [...recipe.words!].length)
      write(pen, recipe.words!, width / 2, height / 2, size, colour, {
        font: 'Title',
        outline: plain ? undefined : 'rgba(34,20,10,.9)',
      })
    },
  },
  inkLine: {
    fields: 'colour',
    draw: (pen, width, height, recipe, seed) =>
      stroke(pen, 0, 0, width, height, toneOf(recipe.colour, 'ink').dark, seed),
  },
  barRim: { fields: 'quality', draw: fighters.barRim },
  level: { fields: 'quality', draw: fighters.levelPlate },
  pennant: { fields: 'words colour', draw: fighters.pennant },
  chip: { fields: 'icon words colour state', draw: fighters.chip },
  shout: { fields: 'words! colour', draw: fighters.shout },
  greatWords: { fields: 'words! colour', draw: fighters.greatWords },
  result: { fields: 'colour', draw: fighters.result },
  caption: { fields: 'words! colour', draw: fighters.caption },
  logo: { fields: 'words! shape', draw: logo },
}
