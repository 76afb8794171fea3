/*
 * Builds the short moving figures of a fight: the blow where it lands and the thing that flies
 * there. Both take a sect number from the recipe, which picks the colours in STYLES, and both
 * register pictures by name before parts refer to those names. hit hands its figure to the sect's
 * entry in STRIKES and then adds a glow common to all sects; missile looks up its shape in
 * MISSILES by the recipe's mark instead. STRIKES is read by position, so its order must stay in
 * step with STYLES.
 */
import { Figure } from '../figure'
import { burst, crescent, glow, type Mark, wave, wholeCrescent } from '../marks/light'
import { cracks, dust, needle, petal, shard } from '../marks/pieces'
import { blade, blossom, frost, gust, palm, taiji } from '../marks/signs'
import type { MovieRecipe } from '../recipes'
import { fly, pop, stage } from './play'
import { STYLES, type Style } from './styles'

/** Hits are seen for a third of a second: that much coarser does, and hundreds lie together in memory. */
const coarse = (size: number) => (size > 180 ? 2 : 1.5)

/** What a blow of each sect does where it lands; `frames` is its length, `size` how far it reaches. */
const STRIKES: ((figure: Figure, style: Style, size: number, frames: number, power: number) => void)[] = [
  (figure, { light }, size, frames) => {
    // The burst is asked for with half the size as radius, so it fills its picture when unscaled;
    // pop then grows it slightly beyond that.
    figure.picture('burst', size, size, burst(size / 2, light, 15), coarse(size))
    pop(figure, 'burst', 'burst', { end: frames, grow: [0.5, 1.1], turn: 14 })
  },
  // a struck bell, and the ground cracks
  (figure, { light, dark }, size, frames, power) => {
    figure
      .picture('cracks', size * 0.8, size * 0.8, cracks(size * 0.4, dark, 4 + power), 2)
      .picture('wave', size, size, wave(size / 2, light, dark, 0.16), coarse(size))
    pop(figure, 'cracks', 'cracks', { end: frames, grow: [0.7, 1], strength: 0.85 })
    pop(figure, 'wave', 'wave', { end: frames - 1, grow: [0.25, 1.05], turn: 40 })
    // A strong blow gets a second ring from the same picture, which costs no further drawing. It
    // starts three frames later and turns the other way, so the two do not move as one.
    if (power > 4) pop(figure, 'second', 'wave', { from: 3, end: frames, grow: [0.2, 0.8], turn: -40 })
  },
  // half-moons that cross
  (figure, { light, dark }, size, frames, power) => {
    // wholeCrescent yields the picture's height and its mark together, and the spread puts them in
    // those two places of the call.
    figure.picture('moon', size * 1.1, ...wholeCrescent(size * 1.06, size * 0.15, light, dark), coarse(size))
    // Each moon starts two frames after the last. The third would end at 12, so the end is held to
    // the figure's length, 11 for a normal hit. The list of rotations has three entries, as many
    // as the loop can ask for.
    for (let i = 0; i < (power > 5 ? 3 : 2); i++)
      pop(figure, `moon${i}`, 'moon', {
        from: i * 2,
        end: Math.min(frames, 8 + i * 2),
        grow: [0.4, 1.05],
        turn: i % 2 ? -24 : 24,
        place: { rotation: [-38, 42, 176][i] },
      })
  },
  // petals
  (figure, { light }, size, frames, power) => {
    figure
      .picture('burst', size * 0.8, size * 0.8, burst(size * 0.4, light, 13), coarse(size))
      .picture('petal', 26, 20, petal(11, '#f06a88'))
    // The burst is gone three frames before the end, so the petals have the last frames to
    // themselves.
    pop(figure, 'burst', 'burst', { end: frames - 3, grow: [0.4, 1.1], turn: 30 })
    fly(figure, 'petal', { count: 7 + power, end: frames, reach: [8, size * 0.56], sink: size * 0.1 })
  },
  // the air itself, and dust
  (figure, { light, dark }, size, frames, power) => {
    figure
      .picture('dust', size, size * 0.6, dust(size, size * 0.6, '#d9a868', power), 2.5)
      .picture('wave', size, size, wave(size / 2, light, dark, 0.2, 7), coarse(size))
      .picture('splinter', 12, 26, shard(11, '#c98a3c'))
    // The dust lies a little below the centre, by 0.12 of the size, while the ring stays on the
    // point of impact.
    pop(figure, 'dust', 'dust', { end: frames, grow: [0.5, 1.15], place: { y: size * 0.12 } })
    pop(figure, 'wave', 'wave', { end: frames - 2, grow: [0.3, 1.1], turn: 60 })
    fly(figure, 'splinter', { count: 3 + power, end: frames, reach: [10, size * 0.5], sink: 14 })
  },
  // a flake of frost
  (figure, { light }, size, frames, power) => {
    figure
      .picture('frost', size * 0.86, size * 0.86, frost(size * 0.42, light), coarse(size))
      .picture('splinter', 14, 30, shard(13, '#a9e2ff'))
    fly(figure, 'splinter', { count: 5 + power, end: frames, reach: [12, size * 0.58], aimed: true })
    pop(figure, 'frost', 'frost', { end: frames, grow: [0.3, 1.05], turn: 30 })
  },
  // a dark blossom, and what drips from it
  (figure, { light, dark }, size, frames, power) => {
    // The shift adds one to the blossom's count for each full four of power: 5 for powers 1 to 3,
    // 6 for 4 to 7, and 7 for 8.
    figure
      .picture(
        'blossom',
        size * 0.8,
        size * 0.8,
        blossom(size * 0.4, light, dark, 5 + (power >> 2)),
        coarse(size),
      )
      .picture('needle', 9, 60, needle(58, light))
    fly(figure, 'needle', { count: 4 + power, end: frames - 2, reach: [20, size * 0.6], aimed: true })
    pop(figure, 'blossom', 'blossom', { end: frames, grow: [0.25, 1.05], turn: 50 })
  },
]

/** `power` 1 to 8: the better the art, the larger its hit. */
export function hit(recipe: MovieRecipe): Figure {
  const { sect = 0, power = 1, drop = 0 } = recipe
  const style = STYLES[sect]
  // A size in the recipe wins; otherwise power decides, from 172 at power 1 to 256 at power 8.
  // Powers up to 8 therefore stay below the 260 of the next line, and the longer run of 15 frames
  // needs a size given by the recipe.
  const size = recipe.size ?? 160 + 12 * power
  const frames = size > 260 ? 15 : 11
  const figure = stage(new Figure(frames, 1), drop)
  STRIKES[sect](figure, style, size, frames, power)
  // Added after the sect's own strike and gone by frame 6, well before it. So soft a picture bears
  // the coarse factor of 4.
  figure.picture('glow', size * 0.7, size * 0.7, glow(size * 0.35, style.light), 4)
  return pop(figure, 'glow', 'glow', { end: 6, grow: [0.5, 1.3], place: { blend: 'add' } })
}

/** What flies, its tip up. */
export const MISSILES: Record<string, (length: number, style: Style) => Mark> = {
  streak:
    (length, { light }) =>
    (pen) => {
      // The needle is drawn before the pen moves, so that just the burst is shifted towards the
      // tip. For a length of 260 it sits 83 above the centre.
      needle(length, light)(pen)
      pen.translate(0, -length * 0.32)
      burst(length * 0.12, light, 9)(pen)
    },
  palm: (length, { light, dark }) => palm(length * 0.62, light, dark),
  blade: (length, { light, dark }) => blade(length, light, dark),
  gust: (length, { light, dark }) => gust(length * 0.4, length * 0.9, light, dark),
  ice: (length) => (pen) => {
    for (const [x, y, size] of [
      [-length * 0.09, length * 0.12, 0.26],
      [length * 0.1, length * 0.2, 0.22],
      [0, -length * 0.08, 0.4],
    ]) {
      // Save and restore keep the offsets from adding up across the three shards. The largest, 104
      // long for a length of 260, comes last and lies over the other two.
      pen.save()
      pen.translate(x, y)
      shard(length * size, '#8fd6ff')(pen)
      pen.restore()
    }
  },
  needle: (length, { light }) => needle(length, light),
  moon:
    (length, { light, dark }) =>
    (pen) => {
      pen.translate(0, -length * 0.2)
      crescent(length * 0.44, length * 0.12, light, dark)(pen)
    },
  fish: (length, { light, dark }) => taiji(length * 0.2, light, dark),
}

/** Stands in full strength from its first frame on: most are never seen beyond that. */
export function missile(recipe: MovieRecipe): Figure {
  const { sect = 0, mark = 'streak', size = 260 } = recipe
  const style = STYLES[sect]
  const width = size * 0.46
  // The trail's strength is 1 at frame 0 and again at 12, so the flight can repeat without a jump.
  // The mark must be one of the keys of MISSILES, since it is called without a check.
  return stage(new Figure(12))
    .picture(
      'trail',
      width * 0.8,
      size * 0.8,
      (pen) => {
        // Squeezes a round glow into the narrow trail. At size 260 its radius is 104, and 0.46 of
        // that gives 48 to each side, just filling the picture's width of 96.
        pen.scale(0.46, 1)
        glow(size * 0.4, style.light, 0.8)(pen)
      },
      4,
    )
    .picture('body', width, size, MISSILES[mark](size, style), 1.5)
    .part('body', 'body', { parent: 'at' })
    .part(
      'trail',
      'trail',
      { parent: 'at', y: size * 0.1, blend: 'add' },
      { alpha: '0 1 inOut, 6 0.7 inOut, 12 1' },
    )
}
