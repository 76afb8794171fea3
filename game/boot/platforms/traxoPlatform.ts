/*
 * Registers the platform named traxo, which connects the game with the page or shell around it.
 * During init it offers customer service, a way back to the login and video playback as constants
 * and components. A video is a round trip: playVideo stores its resolver, calls the shell, and the
 * playVideoDone callback settles the promise.
 */
import { externalInterface } from '../../../engine/host/capabilities'
import { session } from '../../core/session/currentSession'
import type { LoginResult } from '../../core/session/loginResult'
import { AccountPlatform } from './nativePlatform'
import type { PlatformParams } from './platformParams'
import { platformPorts } from './platformPorts'
import { regPlatform } from './registry'

/** Accounts are made up by the user centre; the page around the game has the customer service. */
class TraxoPlatform extends AccountPlatform {
  private videoEnded: (() => void) | null = null

  override async init(params: PlatformParams): Promise<void> {
    await super.init(params)
    // The panel is looked up at the moment of opening; if the page has none, nothing happens.
    const open = () => (globalThis as { KeFuPanel?: { show(): void } }).KeFuPanel?.show()
    this.regComponent('kefu', { support: true, getText: () => '', open })
    this.setConstant('backLoginScene', () => session.reload(false))
    this.setConstant('playVideo', (path: string) => this.playVideo(path))
    externalInterface.addCallback('playVideoDone', () => {
      this.videoEnded?.()
      // Cleared after use, so a repeated report has nothing left to settle.
      this.videoEnded = null
    })
  }

  override setConstants(): void {
    this.setConstant('getLocate', () => 'zh_hant')
  }

  playVideo(path: string): Promise<void> {
    // Without a shell nobody would ever report the end.
    if (!externalInterface.available) return Promise.resolve()
    return new Promise((resolve) => {
      // Stored before the call, since a shell may report the end at once.
      this.videoEnded = resolve
      externalInterface.call('playVideo', path)
    })
  }

  override login(): Promise<LoginResult> {
    return platformPorts.askAccount()
  }

  override get loginType(): string {
    return 'vandok'
  }
}

regPlatform('traxo')(TraxoPlatform)
