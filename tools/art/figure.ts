import type {
  AnimationData,
  AtlasFile,
  BoneData,
  Curve,
  DisplayData,
  Key,
  Placement,
  SkeletonFile,
  SlotData,
} from '../../engine/movie/format'
import { asPng, type Pen, sheet } from './canvas'
import { pack } from './pack'

export interface MovieFiles {
  ske: SkeletonFile
  tex: AtlasFile
  png: Buffer
}

/** "frame value curve" for every key, as in "0 0.2 out, 14 1". */
type Track = string | Key[]

export interface PartTracks {
  x?: Track
  y?: Track
  rotation?: Track
  scale?: Track
  scaleX?: Track
  scaleY?: Track
  alpha?: Track
}

function readKeys(track: Track): Key[] {
  if (typeof track !== 'string') return track
  return track.split(',').map((key) => {
    const [frame, value, curve] = key.trim().split(' ')
    return curve ? [Number(frame), Number(value), curve as Curve] : [Number(frame), Number(value)]
  })
}

export interface PartPlace extends Placement {
  parent?: string
  scale?: number
  pivot?: [number, number]
  alpha?: number
  blend?: 'add'
  colour?: number
}

interface MoviePicture {
  name: string
  width: number
  height: number
  /** How much larger it shows than it is stored. */
  coarse: number
  draw: (pen: Pen) => void
}

type Animation = AnimationData & Required<Pick<AnimationData, 'bones' | 'slots' | 'events'>>

/**
 * Puts a skeletal movie together: pictures, the parts that show them, and how each part moves. It begins with the
 * animation "1"; what an animation doesn't move rests as its part was placed.
 */
export class Figure {
  private readonly pictures: MoviePicture[] = []
  private readonly bones: BoneData[] = []
  private readonly slots: SlotData[] = []
  private readonly animations: Animation[] = []
  private current!: Animation

  constructor(
    frames: number,
    /** 0 repeats without end. */
    times = 0,
    /** Frames per second. */
    private readonly rate = 24,
  ) {
    this.animation('1', frames, times)
  }

  /** Another animation: moves and labels that follow belong to it. */
  animation(name: string, frames: number, times = 0): this {
    this.current = { name, duration: frames, times, bones: [], slots: [], events: [] }
    this.animations.push(this.current)
    return this
  }

  /** The player hears of it when this frame shows. */
  label(name: string, frame: number): this {
    this.current.events.push([frame, name])
    return this
  }

  /** `draw` works from the picture's middle. A coarse one is stored that much smaller than it shows. */
  picture(name: string, width: number, height: number, draw: (pen: Pen) => void, coarse = 1): this {
    const scaled = (pen: Pen) => {
      pen.scale(1 / coarse, 1 / coarse)
      draw(pen)
    }
    this.pictures.push({
      name,
      width: Math.ceil(width / coarse),
      height: Math.ceil(height / coarse),
      coarse,
      draw: scaled,
    })
    return this
  }

  /** A picture without clear edges, like light or mist: half the size does. */
  soft(name: string, width: number, height: number, draw: (pen: Pen) => void): this {
    return this.picture(name, width, height, draw, 2)
  }

  part(name: string, picture: string | null, place: PartPlace = {}, moves: PartTracks = {}): this {
    const { parent, scale, pivot, alpha, blend, colour, ...placement } = place
    const bone: BoneData = { name, ...placement }
    if (parent) bone.parent = parent
    if (scale !== undefined) bone.scaleX = bone.scaleY = scale
    this.bones.push(bone)
    if (picture) this.slots.push(this.slot(name, picture, { pivot, alpha, blend, colour }))
    return this.move(name, moves)
  }

  /** How a part that stands already moves in this animation. */
  move(part: string, moves: PartTracks): this {
    const keys = Object.fromEntries(Object.entries(moves).map(([field, track]) => [field, readKeys(track)]))
    const { alpha, scale, ...tracks } = keys
    if (scale) tracks.scaleX = tracks.scaleY = scale
    if (Object.keys(tracks).length) this.current.bones.push({ bone: part, ...tracks })
    if (alpha) this.current.slots.push({ slot: part, alpha })
    return this
  }

  private slot(name: string, picture: string, { pivot, alpha, blend, colour }: PartPlace): SlotData {
    const display: DisplayData = pivot ? { picture, pivot } : { picture }
    const coarse = this.pictures.find(({ name }) => name === picture)!.coarse
    if (coarse !== 1) display.scaleX = display.scaleY = coarse
    const slot: SlotData = { name, bone: name, displays: [display] }
    if (alpha !== undefined) slot.alpha = alpha
    if (blend) slot.blend = blend
    if (colour !== undefined) slot.colour = colour
    return slot
  }

  /** Of the sheet that all its pictures lie on. */
  get size(): [width: number, height: number] {
    const { width, height } = pack(this.pictures)
    return [width, height]
  }

  /** `plays` gives the only animation other names, each the same moves. */
  async files(name: string, plays?: string[]): Promise<MovieFiles> {
    if (plays && this.animations.length > 1) throw new Error('this kind names its animations itself')
    const { width, height, places } = pack(this.pictures)
    const { canvas, pen } = sheet(width, height)
    const pictures = this.pictures.map(({ name, width, height, draw }, i) => {
      const { x, y } = places[i]!
      pen.save()
      pen.beginPath()
      pen.rect(x, y, width, height)
      pen.clip()
      pen.translate(x + width / 2, y + height / 2)
      draw(pen)
      pen.restore()
      return { name, x, y, width, height }
    })
    const animations = plays?.map((play) => ({ ...this.current, name: play })) ?? this.animations
    const armatures = [{ name, bones: this.bones, slots: this.slots, animations }]
    return {
      ske: { format: 'skeleton', version: 1, name, frameRate: this.rate, armatures: rounded(armatures) },
      tex: { name, imagePath: `${name}_tex.png`, width, height, pictures },
      png: await asPng(canvas),
    }
  }
}

/** Longer numbers make the file larger and nothing finer. */
const rounded = <T>(data: T): T =>
  JSON.parse(
    JSON.stringify(data, (_, value) => (typeof value === 'number' ? Math.round(value * 100) / 100 : value)),
  )
