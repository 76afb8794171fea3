import type { DisplayContainer } from '../../../engine/display/displayContainer'
import type { Label } from '../../../engine/text/label'
import { removeTweens, type Tween, tween } from '../../../engine/time/tween'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { display } from '../../../framework/runtime/display'
import { pool } from '../../../framework/runtime/pool'
import { setTimeout } from '../../../framework/runtime/timers'
import { Component } from '../../../framework/ui/component'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { playSound } from '../../core/audio/sounds'
import { getItemRow } from '../../core/items/itemTables'
import { uploadLog } from '../../core/report/uploadLog'
import { inSession, onSessionEnd } from '../../core/session/onSessionEnd'
import { serverNow } from '../../core/time/serverClock'
import { CREAM } from '../../core/view/colours'
import { parseLabelHtml } from '../../core/view/richText'
import { PropId } from '../../shared/propIds'
import { type FlyEntry, itemOf, LOSS, lineOf, tellConversions } from './flyLine'
import { refreshImageSources } from './refreshImageSources'

interface Place {
  x: number
  y: number
}

/** Between two lines, and before the first. */
const pace = 300
/** Rims of words: red ones would vanish within a dark one. */
const [DARK, PALE] = [0x1b1512, 0xffe9d2]
/** Later ones wait without a line of their own. */
const readyLines = 21

/** Until then the lines of former batches still set out; server milliseconds. */
let busyUntil = 0

/** A line about something won or lost, which rises from the middle of the screen. */
export class FlyPropItem extends Component {
  declare grp_item: Group
  declare quality: Image
  declare icon: Image
  declare lbl_get: Label
  declare num: Label
  private entry!: FlyEntry

  /** All lines of the game set out one after the other. `done` comes after the last one. */
  static show(
    entries: FlyEntry | readonly FlyEntry[] | null | undefined,
    parent: DisplayContainer = display.stage,
    offset: Place = { x: 0, y: 0 },
    done?: (() => unknown) | null,
  ): void {
    reportUnknown(entries)
    const queue = tellConversions(entries ? ([entries].flat() as FlyEntry[]) : [])
    if (!queue.length) {
      done?.()
      return
    }
    const { stage, stageW, stageH } = display
    const centre = { x: stageW / 2, y: stageH / 2 }
    const start = parent === stage ? centre : parent.toLocal(centre.x, centre.y)
    const now = serverNow(false)
    const base = pace + Math.max(0, busyUntil - now || 0)
    console.log('delay:', base)
    queue.forEach((entry, i) => {
      const fly = (wait: number) => {
        const line = pool(FlyPropItem).get(entry)
        refreshImageSources(line)
        const flight = line.show(start, wait, parent, offset)
        if (done && i === queue.length - 1) flight.call(done)
      }
      const wait = base + pace * i
      if (i < readyLines) fly(wait)
      else
        setTimeout(
          inSession(() => fly(0)),
          null,
          wait,
        )
    })
    busyUntil = now + base + pace * (queue.length - 1)
  }

  constructor() {
    super()
    this.touchEnabled = this.touchChildren = this.includeInLayout = false
    this.skinName = 'TipsGetItemSkin'
  }

  init(entry: FlyEntry): void {
    this.entry = entry
  }

  show(start: Place, wait: number, parent: DisplayContainer, offset: Place): Tween {
    this.x = start.x + offset.x
    this.y = start.y + offset.y
    this.alpha = 1
    playSound('normal_getitem_mp3')
    removeTweens(this)
    return tween(this)
      .wait(wait)
      .call(() => parent.addChild(this))
      .to({ y: this.y - 300 }, 1400)
      .call(this.leave, this)
  }

  /** Its tween may go on with what the caller has added. */
  leave(): void {
    display.removeFromParent(this)
    pool(FlyPropItem).recycle(this)
  }

  override onReady(): void {
    const { text, colour = CREAM, upper, icon, frame } = lineOf(this.entry)
    if ((this.entry as { toId?: number }).toId === PropId.gc) tooltipTR('main@lingPaiMax')
    this.grp_item.visible = this.grp_item.includeInLayout = !!icon
    if (icon) this.icon.source = icon
    if (frame) this.quality.source = frame
    this.lbl_get.visible = this.lbl_get.includeInLayout = !!upper
    for (const [label, words] of [
      [this.lbl_get, upper],
      [this.num, text],
    ] as const) {
      label.textColor = colour
      label.strokeColor = colour === LOSS ? PALE : DARK
      label.text = words ?? ''
      parseLabelHtml(label)
    }
    this.anchorOffsetX = this.width / 2
    this.anchorOffsetY = this.height / 2
  }
}

onSessionEnd(() => {
  busyUntil = 0
  for (const line of pool(FlyPropItem).used()) {
    removeTweens(line)
    line.leave()
  }
})

/** Callers hand over records of features, whose items may be missing in the tables. */
function reportUnknown(entries: unknown): void {
  const { prop } = (Object.values(entries ?? {}) as any[]).find((each) => each?.prop) ?? {}
  if (prop && !getItemRow(itemOf(prop))) uploadLog(`flyPropItemError:${JSON.stringify(entries)}`)
}
