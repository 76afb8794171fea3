import { type Label, LinkEvent } from '../../../engine/text/label'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { addDisposableListener } from '../../core/util/disposables'
import { getClipboard, getPlatConstant } from '../platforms/registry'

const copyMark = 'copy_'
const openMark = 'openURL_'

/** Links of announcements copy a code, open a page, or both. */
function followLink(target: string): void {
  let text = target
  if (text.includes(copyMark)) {
    text = text.replace(copyMark, '')
    getClipboard()?.copy(text)
    tooltipTR('common@copy')
  }
  if (text.includes(openMark)) openPage(text.replace(openMark, ''))
}

/** Announcements are written elsewhere: nothing but web pages may open, and those may not reach back. */
export function openPage(address: string): void {
  if (!URL.canParse(address) || !/^https?:$/.test(new URL(address).protocol)) return
  const open = getPlatConstant('openURL')
  if (open) open(address)
  else window.open(address, '_blank', 'noopener,noreferrer')
}

/** Released with the row that has the label. */
export function listenToLinks(
  row: { disposeArr: { dispose(): void }[] },
  label: Label,
  follow: (target: string) => void = followLink,
): void {
  row.disposeArr.push(
    addDisposableListener(label, LinkEvent.LINK, (event) => follow((event as LinkEvent).text)),
  )
}
