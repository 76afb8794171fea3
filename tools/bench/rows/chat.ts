/*
 * Times 200 lines arriving in an open chat panel that already holds 500, each followed by a frame,
 * against a ScrollBox of PixiJS texts that gains the same rows. Setup loads the resources, opens
 * the panel and builds the box, then plays our side once and throws unless the panel ends with 700
 * lines. Both sides begin a run with the 500 held lines: ours by setting the cache anew, the
 * reference by removing its additions afterwards.
 */
import { ScrollBox } from '@pixi/ui'
import { Container, Graphics, Texture as PixiTexture, Sprite, Text, WebGLRenderer } from 'pixi.js'
import { resources } from '../../../engine/resource/resourceManager'
import { runFrame } from '../../../engine/time/frame'
import { cache } from '../../../framework/data/cache'
import { getLocale } from '../../../framework/data/locale'
import { getSocket } from '../../../framework/net/socket'
import { UI } from '../../../framework/ui/ui'
import { ChatPanel } from '../../../game/features/chat'
import { ChatProxy } from '../../../game/models/chat/chatProxy'
import type { ChatRecord } from '../../../game/models/chat/chatRecord'
import type { Contest } from '../rows'
import { openItems } from './itemCells'
import { withoutFilling } from './pictures'
import '../../../game/ui/fillPorts'
import '../../../game/ui/registerViews'

const HELD = 500
const ARRIVING = 200
/** Of the list with what players say. */
const view = { width: 710, height: 1000 }

/** Answers pass through several hands on their way to the panel. */
const settled = async () => {
  // Each await of null gives up one microtask turn, so promise chains of some twenty links can
  // finish before the next frame.
  for (let hand = 0; hand < 20; hand++) await null
}

const line = (at: number): ChatRecord => ({
  type: 1,
  uId: 200_000 + at,
  name: `江湖客${at}`,
  msg: '昨夜城外一场大雨，可有人同去水寨？'.repeat(1 + (at % 4)),
  time: 1_800_000_000 + at,
  lv: 40,
  sex: 1 + (at % 2),
  skin: [1 + (at % 2), 1, 2, 1, 3, 1, 0, 0, 2],
  group: 1 + (at % 6),
})

/** A busy evening in the open chat, against a list that keeps all the same rows. */
export async function setup(): Promise<Contest> {
  const stage = await openItems()
  await getLocale().init('chat')
  for (const group of ['avatar', 'people', 'heads', 'chat']) await resources.loadGroup(group)
  Object.defineProperty(getSocket(), 'connected', { value: true })
  // Every request is answered with an empty list, so the panel opens without a server.
  getSocket().request = (async () => ({ l: [] })) as never
  // Numbers run on from one part to the other: 0 to 499 are held, 500 to 699 arrive.
  const [held, arriving] = [0, HELD].map((from, part) =>
    Array.from({ length: part ? ARRIVING : HELD }, (_, at) => line(from + at)),
  )
  void ChatPanel.show('WORLD')
  for (let frame = 0; frame < 10; frame++) {
    await settled()
    runFrame()
  }

  const renderer = new WebGLRenderer()
  await renderer.init(view)
  withoutFilling(renderer.canvas)
  const canvas = document.createElement('canvas')
  canvas.width = canvas.height = 110
  canvas.getContext('2d')!.fillRect(0, 0, 110, 110)
  const face = PixiTexture.from(canvas)
  const row = ({ name, msg }: ChatRecord) => {
    const text = new Text({ text: String(msg), style: { fontSize: 26, wordWrap: true, wordWrapWidth: 450 } })
    // The bubble outgrows its text by 40 and 28, and the text stands at 158, 54, which leaves 20
    // on each side and 14 above and below.
    const bubble = new Graphics().roundRect(138, 40, text.width + 40, text.height + 28, 11).fill(0xfbf4e2)
    const title = new Text({ text: name, style: { fontSize: 24 }, x: 138, y: 8 })
    const made = new Container()
    made.addChild(new Sprite(face), bubble, title, Object.assign(text, { x: 158, y: 54 }))
    return made
  }
  const box = new ScrollBox({ ...view, items: held!.map(row), disableEasing: true })
  renderer.render({ container: box })

  const ours = async () => {
    // A fresh array for each run, so that lines added to the cached list leave held at 500.
    cache.set('Chat.getWorldList', { l: [...held!] })
    for (const record of arriving!) {
      ChatProxy.INSTANCE.onReceiveMessage(record)
      await settled()
      runFrame()
    }
  }
  await ours()
  const shown = UI.getUIComponent<ChatPanel>(ChatPanel)?.list2.dataProvider?.length
  if (shown !== HELD + ARRIVING) throw new Error(`the chat shows ${shown} lines`)

  return {
    ours,
    reference() {
      for (const record of arriving!) {
        box.addItem(row(record))
        box.scrollBottom()
        renderer.render({ container: box })
      }
      // Backwards from 699 to 500, because removing an item shifts the indexes of those after it.
      for (let at = HELD + ARRIVING - 1; at >= HELD; at--) box.removeItem(at)
    },
    dispose() {
      stage.dispose()
      renderer.destroy({ removeView: true })
    },
  }
}
