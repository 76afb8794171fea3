/*
 * Ties the host's pause and resume to the requests, the event bus and the sound. The event and the
 * audio follow at once, while the request hook is reached through the socket promise and so reacts
 * a little later.
 */
import { lifecycle } from '../../../engine/host/capabilities'
import { socketPromise } from '../../../framework/net/socket'
import { SocketRequestHook } from '../../../framework/net/socketRequestHook'
import { put } from '../../../framework/runtime/events'
import { pauseAllAudio, resumeAllAudio } from '../../core/audio/music'

/** In the background no request runs out of time, and nothing is heard. */
export function followApp(): void {
  lifecycle.onPause = () => {
    void requestHook().then((hook) => hook?.pause())
    put('game_pause')
    pauseAllAudio()
  }
  lifecycle.onResume = () => {
    void requestHook().then((hook) => hook?.resume())
    put('game_resume')
    resumeAllAudio()
  }
}

/**
 * Gives null if the socket has no such hook, which is why both callers use "?.".
 */
async function requestHook(): Promise<SocketRequestHook | null> {
  return (await socketPromise).getHookByType(SocketRequestHook)
}
