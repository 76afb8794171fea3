/*
 * Shows a notice either opened, with its time, or folded into one line through which a long text
 * runs. onDataUpdate chooses by the channel's chatItemOpen flag, fills the labels, measures the
 * text and calls start() when it is too wide. The run object is the one target of the tweens, so
 * stop() can end them whatever pass() has chained. New data and leaving both go through stop().
 */
import { Rect } from '../../../engine/display/geometry'
import { removeTweens, tween } from '../../../engine/time/tween'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import { timestampFormat } from '../../core/time/timeTexts'
import { GREEN } from '../../core/view/colours'
import { ChatProxy } from '../../models/chat/chatProxy'
import type { ChatChannel, ChatRecord } from '../../models/chat/chatRecord'
import { formatSystemMessage, getSystemInfoConfig } from '../../models/chat/systemMessage'
import { ChatType } from '../../shared/chat'

const WIDTH = 564
const LINE = 30
const MS_PER_UNIT = 10
const PAUSE = 1000

/** By the template's kind of heading. */
const headings = ['', 'chat@xitong', 'chat@qiyu', 'chat@jinlan', 'chat@help', 'chat@cross', 'chat@notice']
const ADVENTURE = 2
const CROSS = 5

/** Where notices of a kind are shown. */
const channels: Record<number, ChatChannel> = {
  [ChatType.notices]: 'WORLD',
  [ChatType.guild]: 'GROUP',
  [ChatType.crossNotices]: 'CROSS',
}

/** What the game itself has to say. Folded up, a long one runs through its line. */
export class NoticeRow extends Item {
  declare img_bg: Image
  declare lbl_head: Label
  declare lbl_text: Label
  declare lbl_copy: Label
  declare lbl_time: Label
  private readonly run = { at: 0 }
  /**
   * The record whose text is moving, or null. Filling the row again with the same record then
   * leaves the run where it is instead of starting it over.
   */
  private running: ChatRecord | null = null

  override onDataUpdate(record: ChatRecord | null): void {
    const channel = channels[record?.type ?? 0]
    const isOpen = !!channel && !!ChatProxy.INSTANCE.chatItemOpen[channel]
    // With each new line of the chat all rows are filled again.
    if (record && record === this.running && !isOpen) return
    this.stop()
    if (!record) return
    if (!channel) console.error('非法消息类型', record)
    const kind = getSystemInfoConfig(record)?.systemTitle ?? 1
    this.lbl_head.text = tr(headings[kind] ?? '')
    this.lbl_head.textColor = kind === ADVENTURE ? GREEN : 0xff8726
    this.img_bg.source = kind === CROSS ? 'bg_chat_cross_png' : 'bg_chat_system_png'
    this.lbl_time.visible = this.lbl_time.includeInLayout = isOpen
    this.lbl_time.text = timestampFormat(record.time)
    // NaN lifts the fixed width, so that textWidth below measures the line unwrapped.
    this.lbl_text.width = isOpen ? WIDTH : Number.NaN
    this.lbl_text.textFlow = formatSystemMessage(record)
    const { textWidth } = this.lbl_text
    if (isOpen || textWidth <= WIDTH) return
    this.running = record
    this.start(textWidth)
  }

  override onExit(): void {
    this.stop()
  }

  /** Before its end has gone by, its beginning follows in a copy. */
  private start(width: number): void {
    const { lbl_text: text, lbl_copy: copy, run } = this
    // For a text 800 wide the copy shows from 518 on. The text then ends at 282, and the copy
    // starts from the right edge at 564.
    const follows = width - WIDTH / 2
    copy.textFlow = text.textFlow
    const show = () => {
      text.scrollRect = new Rect(Math.min(run.at, width + 1), 0, WIDTH, LINE)
      copy.visible = run.at >= follows
      // In the same example x goes from -564, where the copy is still outside at the right, to 0,
      // where it fills the line.
      copy.scrollRect = new Rect(run.at - follows - WIDTH, 0, WIDTH, LINE)
    }
    // That is 518 + 564 = 1082 units, or 10820 ms. The copy now stands exactly where the text
    // began, so pass() can go back to 0 without a visible jump.
    const way = follows + WIDTH
    const pass = () => {
      run.at = 0
      tween(run, { onChange: show })
        .to({ at: way }, way * MS_PER_UNIT)
        .call(pass)
    }
    run.at = 0
    show()
    // The pause comes before the first pass alone; later ones follow one another directly.
    tween(run).wait(PAUSE).call(pass)
  }

  private stop(): void {
    removeTweens(this.run)
    this.running = null
    this.lbl_text.scrollRect = null
    this.lbl_copy.visible = false
  }
}
