/*
 * Plays a day of the game at high speed and checks that nothing piles up in the client. Rounds of
 * two hours give the player things, open and close a view that uses lists, watchers and an
 * activity timer, and let the rest of the time pass. The server's clock is moved ahead in slices
 * and the client's timers follow by the second, held back while requests are open. What the client
 * holds is counted after two rounds and again after ten more, and the counts must be equal.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { DisplayContainer } from '../../../engine/display/displayContainer'
import type { DisplayObject } from '../../../engine/display/displayObject'
import { resources } from '../../../engine/resource/resourceManager'
import { runFrame, tickNames } from '../../../engine/time/frame'
import { pendingTimers } from '../../../engine/time/timers'
import { Group } from '../../../engine/ui/group'
import { Image } from '../../../engine/ui/image'
import { HorizontalLayout } from '../../../engine/ui/layout'
import { ItemRenderer, List } from '../../../engine/ui/lists'
import { cache } from '../../../framework/data/cache'
import { getSocket } from '../../../framework/net/socket'
import { SocketHeartbeat } from '../../../framework/net/socketHeartbeat'
import { display } from '../../../framework/runtime/display'
import { bus } from '../../../framework/runtime/events'
import { hooks, type NetworkEntry } from '../../../framework/runtime/hooks'
import { singleton } from '../../../framework/runtime/singleton'
import { UI } from '../../../framework/ui/ui'
import { ComponentType, UIComponent } from '../../../framework/ui/uiComponent'
import { pageGame } from '../../../server/testing/page'
import { ActivityManager } from '../../core/activity/activityManager'
import { funOpen } from '../../core/gates/funOpen'
import { PropModel } from '../../core/items/propModel'
import { cachedRequest } from '../../core/net/requests'
import { getUserField } from '../../core/player/userField'
import { UserInfoService } from '../../core/player/userInfoService'
import { serverNow } from '../../core/time/serverClock'
import { type HeadView, setHeadView } from '../../core/view/heads'
import { PropId } from '../../shared/propIds'
import { loadedMap } from '../../ui/memory/loadedPictures'
import { UIOpen } from '../../ui/views/uiOpen'
import { setListData } from '../../ui/widgets/listData'
import { logInAs, setPace, startClient, waitUnderMask } from './testing'

const game = pageGame('day')

beforeAll(async () => {
  await startClient(game)
  await logInAs('lin')
})

afterAll(() => localStorage.clear())

class Neighbour extends ItemRenderer {
  private readonly head = Object.assign(new Group(), { img_bg: new Image(), img_head: new Image() })

  constructor() {
    super()
    this.width = this.height = 120
    for (const part of [this.head.img_bg, this.head.img_head]) this.head.addChild(part)
    this.addChild(this.head)
  }

  /**
   * Rows may be used again for other data, so everything shown is set anew from the current data.
   */
  override dataChanged(): void {
    setHeadView(this.head as HeadView, this.data)
  }
}

/** What a feature's view does: it shows players, counts an item and waits for an activity. */
class Street extends UIComponent {
  private readonly list = Object.assign(new List(), {
    itemRenderer: Neighbour,
    layout: new HorizontalLayout(),
  })

  constructor() {
    super()
    this.addChild(this.list)
  }

  override onReady(round: number): void {
    const { disposeArr, list } = this
    // The last value moves with the round and wraps at 11: round 0 shows 1, 2, 3 and round 9 shows
    // 10, 0, 1. So the rows differ from round to round.
    setListData(
      list,
      [1, 2, 3].map((n) => ({ sex: n % 2, icon: n % 2 ? 2 : 4, cShow: (round + n) % 11 })),
    )
    // Whatever the view watches goes in here to be released with it. A watcher left out could stay
    // behind after each opening and raise the count of listeners.
    disposeArr.push(
      PropModel.watchNum(PropId.ArmIntensify, () => {}),
      PropModel.watchNum(PropId.sc, () => {}),
      funOpen.watch('sign', list),
    )
    // Takes the same array, so that its timer is released with the watchers.
    ActivityManager.onActivityTimer('sign', ['end'], () => {}, this, disposeArr)
  }
}

/** Requests that wait for their answer. */
const asked = new Set<NetworkEntry>()

/** Answers heartbeats at once, since there is one for every five seconds of the day. */
function shortenHeartbeats(): void {
  const socket = getSocket()
  // Bound before the spy replaces the method, so that other routes still reach the real one.
  const send = socket.send.bind(socket)
  vi.spyOn(socket, 'send').mockImplementation((route, params) => {
    // Twelve rounds of 7200 seconds would otherwise send some 17,280 of these to the server.
    if (route === 'g.ht') socket.getHookByType(SocketHeartbeat)!.heartbeat()
    else send(route, params)
  })
  // Keeps the set of open requests, which is what holds back the clock.
  hooks.network.register({
    onRequest: (entry) => void asked.add(entry),
    onComplete: (entry) => void asked.delete(entry),
  })
}

/** Frames need not wait for the screen, since nobody looks; what the server sent arrives between them. */
async function frame(): Promise<void> {
  // A message arrives as a task of its own, so socket events get their turn, and it needs no
  // timer, which might be a faked one.
  const { port1, port2 } = new MessageChannel()
  await new Promise((arrived) => {
    port1.onmessage = arrived
    port2.postMessage(null)
  })
  // Closed each time, or the channels of many thousand frames would stay open.
  port1.close()
  runFrame(false)
}

const sliceSeconds = 300
const loads = resources.downloads as unknown as { running: number }

/** The server's clock goes ahead, and the client follows second by second. */
async function pass(seconds: number): Promise<void> {
  // A request that never completed would hold this loop for good, while downloads hold it for 3000
  // frames at most. With zero or negative seconds nothing happens.
  for (let second = 0; second < seconds; second++) {
    if (second % sliceSeconds === 0) {
      // The last slice is cut to what is left: 700 seconds go as 300, 300 and 100.
      const advance = Math.min(sliceSeconds, seconds - second) * 1000
      await game.control({ clock: { advance } })
    }
    vi.advanceTimersByTime(1000)
    // Files take no part in the day's haste, which would soon count as a lost connection; one that is tried again needs time to pass.
    for (let waits = 0; asked.size || (loads.running && waits < 3000); waits++) await frame()
  }
}

const boxes = () => UI.getUIComponentAll<UIComponent>(ComponentType.Box)

async function closeBoxes(): Promise<void> {
  // Looked up anew each time, because closing one box may let another open. The topmost in the
  // list goes first.
  while (boxes().length) {
    UI.remove(boxes().at(-1)!)
    await pass(1)
    await frame()
  }
}

/** Two hours of the game. */
async function playRound(round: number): Promise<void> {
  // The activity ends after 1800 seconds and its awards after 2400, so both are over well before
  // the round is.
  const start = serverNow()
  await game.control({
    activities: [{ id: 'sign', idx: round, cId: 1, start, end: start + 1800, awardEnd: start + 2400 }],
    player: { uId: getUserField('uId'), add: { sc: 50 }, exp: 500, items: [[PropId.ArmIntensify, 1]] },
  })
  // Time for what was just given to arrive, and for boxes it may open, which are then closed.
  await pass(10)
  await closeBoxes()
  // The view is opened once as a ready instance and once by its class, so both ways have to clean
  // up.
  for (const view of [new Street(), Street]) {
    UIOpen.openBox(view as Street, round)
    await frame()
    await frame()
    await cachedRequest('f.c', 'Friend.getBlackList', () => true)
    await pass(5)
    await closeBoxes()
  }
  // Counts from the round's start, so the steps above shorten this wait and each round takes two
  // hours in all.
  await pass(start + 7200 - serverNow())
}

/**
 * Adds up the entries, not the names, so a list that has been emptied counts for nothing.
 */
const sum = (lists: Map<string, { items: readonly unknown[] }>) =>
  [...lists.values()].reduce((count, { items }) => count + items.length, 0)

/**
 * A container counts itself and everything below it, so even an empty one left on the stage is
 * noticed.
 */
const objectsIn = (object: DisplayObject): number =>
  object instanceof DisplayContainer ? object.children.reduce((n, child) => n + objectsIn(child), 1) : 1

/** Whatever a day could pile up. */
function held() {
  const { store } = cache as unknown as { store: Map<string, unknown> }
  return {
    timers: pendingTimers().length,
    ticks: tickNames(),
    listeners: sum(bus.lists) + sum(cache._updateBoardcast.lists),
    blocks: store.size,
    pictures: Object.keys(loadedMap).length,
    objects: objectsIn(display.stage),
  }
}

test('a day of play leaves nothing that grows', async () => {
  shortenHeartbeats()
  await setPace(game, 0)
  // The regular sync has nothing new to tell at each of its times.
  Object.assign(singleton(UserInfoService), { syncSeconds: 600 })
  await waitUnderMask(frame)
  // With time in such haste its picture could come too late for the first rounds.
  await resources.load('fun_unlock_tex_png')
  // The first two rounds may fill what is kept once and for all, so the count to compare with is
  // taken after them.
  await playRound(0)
  await playRound(1)
  const morning = held()
  const begun = serverNow()
  for (let round = 2; round < 12; round++) await playRound(round)
  // Ten rounds make 20 hours. Asking for 19 proves that the clock really ran and leaves an hour's
  // margin.
  expect(serverNow() - begun).toBeGreaterThanOrEqual(19 * 3600)
  // Equal, not merely no greater: a tick that was lost or exchanged for another fails as well.
  expect(held()).toEqual(morning)
  // Shows that the gifts reached the client, one item in each of the twelve rounds; a client that
  // had stopped listening would hold nothing new either.
  expect([getUserField('lv') > 5, PropModel.getNum(PropId.ArmIntensify)]).toEqual([true, 52])
})
