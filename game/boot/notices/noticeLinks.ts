import { type Label, LinkEvent } from '../../../engine/text/label'
import { addDisposableListener } from '../../core/util/disposables'
import { tellSuccess } from '../../ui/widgets/tellSuccess'
import { openPage } from '../platforms/openPage'
import { getClipboard } from '../platforms/registry'

const copyMark = 'copy_'
const openMark = 'openURL_'

/** Links of announcements copy a code, open a page, or both. */
function followLink(target: string): void {
  let text = target
  if (text.includes(copyMark)) {
    text = text.replace(copyMark, '')
    getClipboard()?.copy(text)
    tellSuccess('common@copy')
  }
  if (text.includes(openMark)) openPage(text.replace(openMark, ''))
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
