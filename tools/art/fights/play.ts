import type { Key } from '../../../engine/movie/format'
import type { Figure, PartPlace, PartTracks } from '../figure'
import { random } from '../random'

/** How parts of fight movies come, move and go. Parts hang on the bone "at", which `stage` puts where the movie's middle lies. */
export const stage = (figure: Figure, drop = 0, flat = 1): Figure =>
  figure.part('at', null, { y: drop, scaleY: flat })

const keys = (...list: Key[]): Key[] => list.filter(([frame], i) => i === 0 || frame > list[i - 1][0])

interface Pop {
  from?: number
  /** When it is gone. */
  end: number
  /** How large it is at first and last. */
  grow?: [from: number, to: number]
  turn?: number
  strength?: number
  place?: PartPlace
  moves?: PartTracks
}

/** Something that is there at once, grows, and fades. */
export function pop(figure: Figure, name: string, picture: string, { from = 0, end, ...look }: Pop): Figure {
  const { grow = [0.4, 1.1], turn = 0, strength = 1, place, moves } = look
  const peak = from + Math.max(1, (end - from) * 0.25)
  return figure.part(
    name,
    picture,
    { parent: 'at', alpha: from ? 0 : strength, ...place },
    {
      alpha: keys(
        [0, from ? 0 : strength * 0.8, 'step'],
        [from, strength * 0.8],
        [peak, strength, 'in'],
        [end, 0],
      ),
      scale: `${from} ${grow[0]} out, ${end} ${grow[1]}`,
      ...(turn && { rotation: `${from} 0 out, ${end} ${turn}` }),
      ...moves,
    },
  )
}

interface Flight {
  count: number
  from?: number
  end: number
  /** From how far to how far from the middle. */
  reach: [from: number, to: number]
  add?: boolean
  /** Points along the way out instead of tumbling. */
  aimed?: boolean
  /** How far pieces sink while they fly. */
  sink?: number
  /** Height of their circle beside its width. */
  flat?: number
  seed?: number
  size?: [least: number, most: number]
}

/** Pieces that fly apart, or together when they begin far out. */
export function fly(figure: Figure, picture: string, flight: Flight): Figure {
  const { count, from = 0, end, reach, add = false, aimed = false, sink = 0, flat = 1 } = flight
  const { seed = count, size = [0.5, 1.1] } = flight
  const chance = random(seed)
  const gathers = reach[0] > reach[1]
  for (let i = 0; i < count; i++) {
    const angle = ((i + chance() * 0.7) / count) * Math.PI * 2
    const far = 0.65 + chance() * 0.35
    const late = from + Math.floor(chance() * 2)
    const last = end - Math.floor(chance() * 2)
    const at = (part: number) => [Math.cos(angle) * part * far, Math.sin(angle) * part * far * flat]
    const [x0, y0] = at(reach[0])
    const [x1, y1] = at(reach[1])
    const aim = (angle * 180) / Math.PI + 90
    figure.part(
      `${picture}${from}-${i}`,
      picture,
      {
        parent: 'at',
        alpha: 0,
        scale: size[0] + chance() * (size[1] - size[0]),
        ...(add && { blend: 'add' }),
        ...(aimed && { rotation: gathers ? aim + 180 : aim }),
      },
      {
        x: `${late} ${x0} out, ${last} ${x1}`,
        y: `${late} ${y0} out, ${last} ${y1 + sink}`,
        ...(!aimed && { rotation: `${late} ${chance() * 360}, ${last} ${chance() * 720}` }),
        alpha: keys(
          [0, 0, 'step'],
          [late, late ? 0 : 1],
          [late + 1, 1],
          [late + (last - late) * 0.6, 1, 'in'],
          [last, 0],
        ),
      },
    )
  }
  return figure
}

interface Flow {
  count: number
  frames: number
  /** Where a piece is when `t` of its way is done, 0 to 1; `i` tells the pieces apart. */
  way(t: number, i: number): [x: number, y: number]
  turn?: number
  add?: boolean
  strength?: number
  size?: [least: number, most: number]
}

/** Pieces on an endless way, each somewhere on it when the round begins. */
export function flow(figure: Figure, picture: string, { count, frames, way, ...look }: Flow): Figure {
  const { turn = 0, add = false, strength = 1, size = [0.6, 1.1] } = look
  const chance = random(count + frames)
  const steps = 8
  for (let i = 0; i < count; i++) {
    const start = Math.floor(chance() * steps)
    const tracks = { x: [] as Key[], y: [] as Key[], rotation: [] as Key[], alpha: [] as Key[] }
    const put = (frame: number, t: number, curve: Key[2] = 'linear') => {
      const [x, y] = way(t, i)
      tracks.x.push([frame, x, curve])
      tracks.y.push([frame, y, curve])
      tracks.rotation.push([frame, t * turn, curve])
      tracks.alpha.push([frame, strength * Math.min(1, t * 5, (1 - t) * 5), curve])
    }
    for (let step = 0; step <= steps; step++) {
      const frame = (step / steps) * frames
      const t = ((start + step) % steps) / steps
      if (t === 0 && step > 0) put(frame - 0.5, 1, 'step')
      put(frame, t)
    }
    const place = { parent: 'at', scale: size[0] + chance() * (size[1] - size[0]), alpha: 0 }
    figure.part(`${picture}~${i}`, picture, add ? { ...place, blend: 'add' } : place, {
      x: tracks.x,
      y: tracks.y,
      alpha: tracks.alpha,
      ...(turn && { rotation: tracks.rotation }),
    })
  }
  return figure
}
