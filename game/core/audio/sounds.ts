import { resources } from '../../../engine/resource/resourceManager'
import { audio } from '../../../framework/audio/audio'
import type { AudioPlayer } from '../../../framework/audio/audioPlayer'
import { audioPorts } from './audioPorts'
import { isAudioPaused } from './music'

/** Plays an effect; one that does not exist is silence. */
export function playSound(name: string | null | undefined, loops = 1): AudioPlayer | undefined {
  const voice = isAudioPaused() || !name ? undefined : voiceOf(name)
  return voice ? audio.playEffect(voice, loops) : undefined
}

let storyVoice = ''

/** One at a time: the next line of a story ends the one before. */
export function playStoryVoice(name: string): AudioPlayer | undefined {
  const voice = isAudioPaused() ? undefined : voiceOf(name)
  if (!voice) return undefined
  stopStoryVoice()
  storyVoice = voice
  return audio.playEffect(voice, 1)
}

export function stopStoryVoice(): void {
  if (storyVoice) audio.disposeEffect(storyVoice)
  storyVoice = ''
}

let npcVoice: AudioPlayer | undefined

/** Of a person, or of a picture that has a voice of its own. */
export function playNpcVoice(npc: number | string): void {
  npcVoice?.off()
  npcVoice = playSound(`npc_${npc}_mp3`)
}

/** The name in the language that the player wants to hear. */
function voiceOf(name: string): string | undefined {
  const cantonese = audioPorts.isCantonese() ? name.replace('_mp3', '_hant_mp3') : ''
  if (cantonese && resources.knows(cantonese)) return cantonese
  return resources.knows(name) ? name : undefined
}
