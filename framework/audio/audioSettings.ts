import { getLocalStorage } from '../runtime/storage'
import type { AudioType } from './audioPlayer'

const defaults: Record<AudioType, number> = { music: 1, effect: 1 }
/** Players who have no limit stored of their own have this one. */
let copiesAtOnce = 0

/** What the player has chosen, kept on the device. */
export const audioSettings = {
  /** In the background everything that starts is silent. */
  inBackground: false,

  isOn: (type: AudioType): boolean => getLocalStorage().getBool(type, true),
  switch(type: AudioType, on: boolean): void {
    getLocalStorage().setBool(type, on)
  },

  volume: (type: AudioType): number => getLocalStorage().getFloat(`${type}_volume`, defaults[type]),
  setVolume(type: AudioType, volume: number): void {
    getLocalStorage().setFloat(`${type}_volume`, volume)
  },
  setDefaultVolume(type: AudioType, volume: number): void {
    defaults[type] = volume
  },

  /** Whether one more copy of a sound may play beside so many. */
  allowsCopy(playing: number): boolean {
    const limit = getLocalStorage().getInt('effect_max_play', copiesAtOnce)
    return !limit || playing < limit
  },
  setMaxPlay(count: number): void {
    copiesAtOnce = count
    getLocalStorage().setInt('effect_max_play', count)
  },
}
