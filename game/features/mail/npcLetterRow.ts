/*
 * Draws one correspondent in the letter list: head, status picture, name and the beginning of the
 * latest letter. The writer is looked up by the thread's cId, and both drawing and opening stop if
 * no such person is configured. A tap opens the whole conversation and reports a new thread as
 * read.
 */
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import { getUserField } from '../../core/player/userField'
import { uploadLog } from '../../core/report/uploadLog'
import { INK } from '../../core/view/colours'
import { getRoleImage } from '../../core/view/heads'
import { setForeignText } from '../../core/view/richText'
import { MailModel } from '../../models/mailModel'
import type { LetterThread } from '../../shared/letters'
import { letterText } from './letterText'
import { NpcLetterView } from './npcLetterView'

const ANSWERED = 2
/** Signs of the last letter. */
const SHOWN = 8
const colours = { name: [INK, 0x8a7a66], desc: [0x6b5a48, 0x9c8f7c] } as const

/** Somebody who writes to the player. */
export class NpcLetterRow extends Item {
  declare img_head: Image
  declare img_tip: Image
  declare lbl_name: Label
  declare lbl_desc: Label

  override onReady(): void {
    this.tap(this, this.open, this)
  }

  override onDataUpdate(thread: LetterThread | null): void {
    const npc = thread && writerOf(thread)
    if (!npc) return
    const { cId, status, info } = thread
    const isAnswered = status === ANSWERED
    this.img_head.source = getRoleImage(npc.id, 'head')!
    // Pictures count from 1 and status from 0, so status 2 shows icon_npc_letter_3_png.
    this.img_tip.source = `icon_npc_letter_${status + 1}_png`
    const name = tr(npc.name)
    setForeignText(this.lbl_name, name)
    // An empty thread asks for letter 0. Line breaks become commas to keep the preview on one
    // line.
    const text = letterText(cId, info.at(-1)?.mId ?? 0).replace(/[\r\n]/g, '，')
    // The name passed in is the reader's: the other person's once the player has answered, the
    // player's own before that.
    const words = MailModel.formatMsgDesc(text, isAnswered ? name : getUserField('uNa'))
    // Spreading counts whole code points, so a character made of two UTF-16 units is not cut in
    // half. The dots follow even a shorter text.
    setForeignText(this.lbl_desc, `${[...words].slice(0, SHOWN).join('')}...`)
    this.lbl_name.textColor = colours.name[isAnswered ? 1 : 0]
    this.lbl_desc.textColor = colours.desc[isAnswered ? 1 : 0]
  }

  private open(): void {
    const thread: LetterThread | null = this.data
    if (!thread || !writerOf(thread)) return
    NpcLetterView.show(thread.cId)
    // Only a thread with status 0 is reported; opening it again later sends nothing.
    if (thread.status === 0) MailModel.Instance.readMsg(thread.cId)
  }
}

function writerOf(thread: LetterThread) {
  const npc = getConfig('npc_json', thread.cId)
  // Callers return on a missing writer, so the row keeps what it showed before.
  if (!npc) uploadLog(`没有npcC:${thread.cId}.${JSON.stringify(thread)}`)
  return npc
}
