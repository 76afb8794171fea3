import { afterAll, afterEach, beforeAll, beforeEach, expect, vi } from 'vitest'
import { WebSocket } from 'ws'
import { webSockets } from '../../../engine/net/engineWebSocket'
import { put } from '../../../framework/runtime/events'
import { deployment, loginListUrls } from '../config/deployment'
import { disposeCrossSockets } from './crossServer'
import { SessionManager } from './sessionManager'
import { sessionPorts } from './sessionPorts'
import { TestPlayer } from './testPlayer'

interface GameServer {
  url: string
  server: {
    faults: { add(fault: any): void; clear(): void }
    log: { entries(): readonly { name: string; params?: unknown }[]; clear(): void }
  }
  close(): Promise<void>
}

export type FaultOf<G extends GameServer> = Parameters<G['server']['faults']['add']>[0]

const stepMs = 5
const hostInterval = setInterval
const hostClear = clearInterval

/** A game server for the tests of one file, and a session manager of its own for each of them. */
export class TestSession<G extends GameServer> {
  game!: G
  manager!: SessionManager
  readonly player = new TestPlayer()

  /** Everything waits that many times shorter; what a server on this machine needs for an answer still fits in. */
  constructor(start: () => Promise<G>, speed = 20) {
    let clock: ReturnType<typeof setInterval>

    beforeAll(async () => {
      // As in a page, whatever waits for one message has its turn before the next.
      webSockets.create = (url) => new WebSocket(url, { allowSynchronousEvents: false }) as any
      this.game = await start()
      deployment.loginServers.main = this.game.url
      deployment.userCentre = `${this.game.url}/user-center/`
      sessionPorts.loginType = () => 'vandok'
    })

    beforeEach(() => {
      vi.spyOn(console, 'log').mockImplementation(() => {})
      vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
      clock = hostInterval(() => vi.advanceTimersByTime(stepMs * speed), stepMs)
      SessionManager.inGame = false
      this.manager = new SessionManager({ loginList: loginListUrls() })
      this.player.forget()
      this.game.server.log.clear()
    })

    afterEach(() => {
      this.manager.reset(true)
      disposeCrossSockets()
      put('dispose_game')
      this.game.server.faults.clear()
      hostClear(clock)
      vi.useRealTimers()
      vi.restoreAllMocks()
    })

    afterAll(() => this.game.close())
  }

  until(condition: () => unknown): Promise<void> {
    return vi.waitFor(() => expect(condition()).toBeTruthy(), { interval: stepMs })
  }

  /** Seconds of the game, which takes its time where the machine is busy. */
  wait(seconds: number): Promise<void> {
    return new Promise((done) => {
      setTimeout(done, seconds * 1000)
    })
  }

  /** How often the server was asked for this. */
  asked(name: string): number {
    return this.game.server.log.entries().filter((entry) => entry.name === name).length
  }

  fail(on: string, kind: FaultOf<G>['kind'], more: Partial<FaultOf<G>> = {}): void {
    this.game.server.faults.add({ on, kind, ...more })
  }

  async logIn(uName = 'lin'): Promise<void> {
    await this.manager.getLoginCenterUrl()
    await this.manager.initServers({ uName, uPass: 'secret1' })
  }

  async enter(uName?: string): Promise<void> {
    await this.logIn(uName)
    await this.manager.initSockets()
    SessionManager.inGame = true
  }
}
