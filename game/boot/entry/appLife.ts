import { lifecycle } from '../../../engine/host/capabilities'
import { socketPromise } from '../../../framework/net/socket'
import { SocketRequestHook } from '../../../framework/net/socketRequestHook'
import { put } from '../../../framework/runtime/events'

/** In the background no request runs out of time. */
export function followApp(): void {
  lifecycle.onPause = () => {
    void requestHook().then((hook) => hook?.pause())
    put('game_pause')
  }
  lifecycle.onResume = () => {
    void requestHook().then((hook) => hook?.resume())
    put('game_resume')
  }
}

async function requestHook(): Promise<SocketRequestHook | null> {
  return (await socketPromise).getHookByType(SocketRequestHook)
}
