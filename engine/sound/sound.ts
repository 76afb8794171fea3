import { EventDispatcher } from '../events/eventDispatcher'

/** Sound resources. Before the player's first tap browsers keep quiet: what plays then is heard from the tap on. */
export declare class Sound {
  constructor(data: ArrayBuffer)
  readonly length: number
  /** `loops` 0 without end, n for n plays. */
  play(startMs?: number, loops?: number): SoundChannel
  close(): void
  dispose(): void
}

/** COMPLETE after the last play. A volume of 0 keeps it running. */
export declare class SoundChannel extends EventDispatcher {
  volume: number
  readonly position: number
  stop(): void
}
