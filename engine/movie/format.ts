/**
 * The files of animations. A skeletal movie X is three resources: X_ske_json (SkeletonFile), X_tex_json (AtlasFile)
 * and X_tex_png, the picture that the atlas cuts up. All angles are degrees, y grows downwards, times are frames.
 *
 * A value track is a list of keys in the order of their frames. Between two keys the value runs from the first to the
 * second by the first one's curve; before the first key and after the last it stands still.
 */
export type Curve = 'linear' | 'step' | 'in' | 'out' | 'inOut'
export type Key<V = number> = [frame: number, value: V, curve?: Curve]

export interface SkeletonFile {
  format: 'skeleton'
  version: 1
  /** The file's name, and that of its main figure. */
  name: string
  /** Frames per second the tracks were made for; 24 is the usual one. */
  frameRate: number
  armatures: ArmatureData[]
}

export interface ArmatureData {
  name: string
  /** Parents stand before their children. */
  bones: BoneData[]
  /** Drawn in this order, the last on top. */
  slots: SlotData[]
  animations: AnimationData[]
}

/** Placement in the parent bone, or in the figure's own space. Left out: 0, scales 1. */
export interface Placement {
  x?: number
  y?: number
  rotation?: number
  scaleX?: number
  scaleY?: number
}

export interface BoneData extends Placement {
  name: string
  parent?: string
}

export interface SlotData {
  name: string
  bone: string
  displays: DisplayData[]
  /** Which display shows at first; -1 none. Left out: 0. */
  show?: number
  alpha?: number
  /** Multiplies the picture's colours, 0xrrggbb. */
  colour?: number
  /** Adds light instead of covering. */
  blend?: 'normal' | 'add'
}

/** A picture of the atlas, placed in its bone by its middle, or by `pivot` as parts of its size. */
export interface DisplayData extends Placement {
  picture: string
  pivot?: [x: number, y: number]
}

export interface AnimationData {
  name: string
  /** Length in frames. */
  duration: number
  /** Passes when the player asks for none; 0 repeats without end. */
  times: number
  bones?: BoneTrack[]
  slots?: SlotTrack[]
  /** Slot names from bottom to top, taken at that frame. */
  order?: [frame: number, slots: string[]][]
  events?: [frame: number, name: string][]
}

/** Offsets to the bone's placement: x, y and rotation are added, scales multiplied. */
export interface BoneTrack {
  bone: string
  x?: Key[]
  y?: Key[]
  rotation?: Key[]
  scaleX?: Key[]
  scaleY?: Key[]
}

export interface SlotTrack {
  slot: string
  /** Index of the display that shows, -1 none; always steps. */
  show?: Key[]
  alpha?: Key[]
  colour?: Key[]
}

export interface AtlasFile {
  name: string
  imagePath: string
  width: number
  height: number
  pictures: AtlasPicture[]
}

/**
 * A rectangle of the picture. Where transparent edges were cut away, `frameWidth` and `frameHeight` tell the size before,
 * `frameX` and `frameY` where the rest lay in it.
 */
export interface AtlasPicture {
  name: string
  x: number
  y: number
  width: number
  height: number
  frameX?: number
  frameY?: number
  frameWidth?: number
  frameHeight?: number
}

/** Fast movies (X_ske_dbmv with X_tex_png): one figure's animations baked to frames, for many at once. */
export interface FastMovieFile {
  format: 'fastMovie'
  version: 1
  name: string
  frameRate: number
  pictures: AtlasPicture[]
  clips: FastClip[]
}

export interface FastClip {
  name: string
  times: number
  /** Per frame the sprites from bottom to top: picture index, matrix, alpha. */
  frames: [
    picture: number,
    a: number,
    b: number,
    c: number,
    d: number,
    tx: number,
    ty: number,
    alpha: number,
  ][][]
  events?: [frame: number, name: string][]
}

/** Frame clips (X_json with X_png). */
export interface FrameClipFile {
  format: 'frameClip'
  version: 1
  pictures: AtlasPicture[]
  clips: {
    name: string
    frameRate: number
    frames: { picture: string; x?: number; y?: number; hold?: number }[]
    labels?: [frame: number, name: string][]
  }[]
}
