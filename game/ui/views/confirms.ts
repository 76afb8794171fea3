import type { Label } from '../../../engine/text/label'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { BasicLayout } from '../../../engine/ui/layout'
import { tr } from '../../../framework/data/locale'
import {
  type ConfirmAnswer,
  ConfirmDialog,
  type ConfirmOptions,
  getConfirm,
} from '../../../framework/ui/confirm'
import { getItemIcon } from '../../core/items/itemIcons'
import { inTime } from '../../core/session/onSessionEnd'
import { DEEP_RED, INK } from '../../core/view/colours'
import { callLaterTwice } from '../../core/view/delays'
import { setHtmlText } from '../../core/view/richText'
import { EmojiLabel } from '../widgets/emojiLabel'

type GameDialog = ConfirmDialog & {
  g_content: Group
  g_cost: Group
  textname: Label
  img_item: Image
  textnum: Label
}

/**
 * The player's answer. A question may go without one, by the back key or with all that stands open: then he has closed it,
 * and whoever asked can ask again.
 */
export function ask(question: ConfirmOptions | string | ConfirmDialog): Promise<ConfirmAnswer> {
  const dialog = question instanceof ConfirmDialog ? question : getConfirm(question)
  const gone = new Promise<void>((resolve) => {
    dialog.exit(inTime(resolve))
  })
  // An answer takes the dialog away as well, and comes first.
  return Promise.race([dialog.promise(), gone.then(() => 'close' as const)])
}

/** A question whose answer costs items, which the dialog shows. */
export function confirmWithCost(
  question: string | ConfirmDialog,
  item: number,
  count: number,
): Promise<ConfirmAnswer> {
  return ask(askWithCost(question, item, count))
}

/** The same for callers who follow the dialog themselves. */
export function askWithCost(question: string | ConfirmDialog, item: number, count: number): ConfirmDialog {
  const dialog = (question instanceof ConfirmDialog ? question : getConfirm(question)) as GameDialog
  dialog.runOnSkinLoad(() => {
    dialog.g_cost.visible = dialog.g_cost.includeInLayout = true
    dialog.textname.text = tr('main@cost')
    dialog.img_item.source = getItemIcon(item)
    dialog.textnum.text = `x${count}`
    dialog.textnum.textColor = DEEP_RED
  })
  return dialog
}

interface RichTextLayout {
  /** Share of the dialog's width that the text may take. */
  percentWidth?: number
  left?: number
  verticalCenter?: number
  horizontalCenter?: number
  size?: number
  textAlign?: 'left' | 'center' | 'right'
}

/** A question with pictures of items among its words. Names in it must have gone through `escapeMarkup`. */
export function confirmRichText(
  text: string,
  layout: RichTextLayout = { left: 0, verticalCenter: 0 },
): Promise<ConfirmAnswer> {
  const dialog = getConfirm('') as GameDialog
  dialog.visible = false
  dialog.runOnSkinLoad(() => {
    dialog.g_content.removeChildren()
    callLaterTwice(() => {
      dialog.visible = true
      showRichText(dialog.g_content, tr(text), layout)
    })
  })
  return ask(dialog)
}

function showRichText(content: Group, text: string, { percentWidth = 1, ...place }: RichTextLayout): void {
  const label = new EmojiLabel()
  const look = { size: 28, textColor: INK, lineSpacing: 8, textAlign: 'left', ...place }
  Object.assign(label, { maxWidth: content.width * percentWidth, ...look })
  content.layout = new BasicLayout()
  content.addChild(label)
  setHtmlText(label, text)
  label.height = label.textHeight + 5
}
