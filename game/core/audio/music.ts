import { TouchEvent } from '../../../engine/display/touch'
import { resources } from '../../../engine/resource/resourceManager'
import { audio } from '../../../framework/audio/audio'
import { display } from '../../../framework/runtime/display'
import { is } from '../../../framework/runtime/is'
import { onSessionEnd } from '../session/onSessionEnd'
import { isMiniGamePlatform } from '../view/platform'

/** What the places that the player has come through play; the last one sounds. */
let stack: string[] = []
let current = ''
let paused = false
/** Web pages are silent until they are tapped. */
let unlocked = false

/** False when it is the current music already. */
export function playBgm(name: string): boolean {
  console.log('load1:', name)
  if (name === current) return false
  console.log('load2:', name)
  stack.push(name)
  current = name
  if (!paused) void start(name)
  return true
}

/** Back to the music before this one. The last one goes on. */
export function popBgm(): void {
  stack.pop()
  const before = stack.pop()
  if (before) playBgm(before)
}

export function stopBgm(): void {
  for (const player of audio.getAudiosByType('music')) player.off()
}

export function pauseAllAudio(): void {
  paused = true
  audio.stopEffect()
  stopBgm()
}

export function resumeAllAudio(): void {
  paused = false
  // It stands on the stack already.
  if (current) void start(current)
}

export function isAudioPaused(): boolean {
  return paused
}

async function start(name: string): Promise<void> {
  if (isMiniGamePlatform() || is.android()) {
    audio.playMusic(name)
    return
  }
  await resources.load(name).catch(() => console.warn(`music ${name} cannot be loaded`))
  if (!isWanted(name)) return
  if (unlocked || globalThis.navigator?.userActivation?.hasBeenActive) audio.playMusic(name)
  else (await display.getStage()).once(TouchEvent.TAP, () => startByTap(name))
}

function startByTap(name: string): void {
  console.log('stage touch audio')
  if (!isWanted(name)) return
  unlocked = true
  audio.playMusic(name)
}

const isWanted = (name: string) => name === current && !paused

// The login's own music has taken over by then: the next player's home must not think that its music sounds.
onSessionEnd(() => {
  stack = []
  current = ''
})
