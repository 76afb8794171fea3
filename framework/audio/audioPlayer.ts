export type AudioType = 'music' | 'effect'

/** Plays one sound resource, as music or as an effect. */
export interface AudioPlayer {
  readonly type: AudioType
  /** The resource's name. */
  readonly path: string
  /** A new play starts beside those that run. */
  readonly isMix: boolean
  readonly isPlaying: boolean
  status: 'on' | 'off'
  /** Plays; 0 without end. */
  loops: number
  load(): void
  on(): void
  off(): void
  setVolume(volume: number): void
  /** Back to the stored volume of its type. */
  resetVolume(): void
  setCallback(callback: (() => void) | null, context: unknown): void
  dispose(): void
}
