/*
 * Starts the login screen's track through the shared audio object.
 */
import { audio } from '../../../framework/audio/audio'

export function playLoginMusic(): void {
  audio.playMusic('bgm_land_mp3')
}
