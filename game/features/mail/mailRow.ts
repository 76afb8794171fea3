/*
 * Draws one mail as a list row and opens it on a tap. New data picks the pictures from the mail's
 * state and fills the title and day. A tap goes through a guard shared by all rows, which marks an
 * unread mail as read before the detail box appears.
 */
import type { Image } from '../../../engine/ui/image'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import { singly } from '../../core/net/requests'
import { timeStamp } from '../../core/time/timeTexts'
import { MailModel, type MailState } from '../../models/mailModel'
import type { Mail } from '../../shared/letters'
import { MailDetailBox } from './mailDetailBox'
import { showWords } from './words'

/** The letter itself, and what it says beside it. */
const pictures: Record<MailState, [letter: number, mark: number]> = {
  closed_without_item: [1, 1],
  closed_with_item: [3, 1],
  open_without_item: [2, 5],
  open_with_item_1: [4, 4],
  open_with_item_2: [5, 5],
}

export class MailRow extends Item {
  declare img_icon: Image
  declare img_tip: Image
  declare lbl_name: Label
  declare lbl_time: Label

  override onReady(): void {
    this.tap(this, open, this)
  }

  override onDataUpdate(mail: Mail | null): void {
    if (!mail) return
    // A mail in state open_with_item_1 gives [4, 4], hence icon_letter_4_png and
    // icon_npc_letter_4_png.
    const [letter, mark] = pictures[MailModel.Instance.getState(mail)]
    this.img_icon.source = `icon_letter_${letter}_png`
    this.img_tip.source = `icon_npc_letter_${mark}_png`
    showWords(this.lbl_name, mail, 'title')
    this.lbl_time.text = timeStamp(mail.time, 'DAY')
  }
}

/** One at a time, whichever row is tapped. */
const openMail = singly(async ({ mId, isRe }: Mail) => {
  // A mail with isRe set skips the request; otherwise the box waits for it.
  if (!isRe) await MailModel.Instance.read(mId)
  MailDetailBox.show(mId)
})

/**
 * Reads the data at the moment of the tap, so a reused row opens the mail it shows now.
 */
function open(this: MailRow): void {
  if (this.data) openMail(this.data)
}
