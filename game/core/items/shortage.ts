import { tr } from '../../../framework/data/locale'
import { PropId } from '../../shared/propIds'
import { OpenModule } from '../openers/openModule'
import { screens } from '../session/screens'
import { getItemRow } from './itemTables'

/** "1" names the item, any other speaks of its number. */
export type MessageKind = '1' | (string & {})

/** Its way of getting more says enough. */
const silentItem = 19999

/** Tells the player that there is too little of an item, and offers a way to get more. */
export function tellShortage(itemId: number, kind: MessageKind): void {
  if (itemId === PropId.gc) {
    void offerRecharge()
    return
  }
  const row = getItemRow(itemId)
  if (row?.getway) void OpenModule.openBag('getway', itemId)
  if (itemId === silentItem) return
  screens.tooltip(tr(kind === '1' ? 'main@itemLack' : 'main@itemLack1', { name: tr(row?.name ?? '') }))
}

async function offerRecharge(): Promise<void> {
  if ((await screens.confirm({ text: 'main@gcLack' })) === 'yes') await OpenModule.openRecharge()
}
