import { resources } from '../../../engine/resource/resourceManager'
import type { Disposable } from '../../../framework/runtime/disposable'
import { on, put } from '../../../framework/runtime/events'
import { setTimeout } from '../../../framework/runtime/timers'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { setSessionValue } from '../../core/session/sessionValues'
import { releaseFeatureRes } from '../../ui/memory/resourceRelease'
import { collectTextures } from '../../ui/memory/textureCollector'
import { loginBackground, loginLogo } from '../bootView/loginArt'
import { closeLoginScene } from '../login/state'

const loginMovies = [
  'start_1',
  'start_1_1',
  'landing_eng_1',
  'login_preload',
  ...[1, 2, 3, 5].map((n) => `login_env_${n}`),
]

let waiting: Disposable | null = null

/** The first scene that stands puts "enter_game_evt", as long as this value says that somebody waits for it. */
export function releaseLoginWhenShown(): void {
  setSessionValue('wait_enter_game_evt', 1)
  waiting?.dispose()
  waiting = on('enter_game_evt', releaseLoginRes)
}

function releaseLoginRes(): void {
  stopWaiting()
  closeLoginScene()
  releaseFeatureRes('', [loginBackground(false), loginLogo(), 'btn_login_png'], loginMovies)
  put('top_scene_change', true)
  setTimeout(settle, null, 2000)
}

function settle(): void {
  collectTextures()
  // All else of the box that tells of a lost connection is there by now, and then it could not be loaded.
  resources.load('littletitle_fnt').catch(() => {})
}

function stopWaiting(): void {
  waiting?.dispose()
  waiting = null
}

onSessionEnd(stopWaiting)
