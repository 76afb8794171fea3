/*
 * Opens the bag or a box about one item. An item id found in the argument is judged before
 * anything is loaded: a treasure goes to growthOpeners, a costume to its port, and the rest load
 * the bag bundle. A refusal to open the bag itself is worded by when it ends.
 */
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { ItemEffectType } from '../../shared/itemKinds'
import { funOpen } from '../gates/funOpen'
import { getRefuseEnd } from '../gates/moduleSwitches'
import { screens } from '../session/screens'
import { timeStamp } from '../time/timeTexts'
import { type Bundles, openFeature } from './bundles'
import { growthOpeners } from './catalogue'
import { openerPorts } from './openerPorts'

type BagPage =
  | [kind?: 'bag']
  | [kind: 'bagdetail', record: Parameters<Bundles['bag']['BagDetailBox']['show']>[0]]
  | [kind: 'getway', itemId: number]

export const bagOpener = {
  /** The bag, or with another kind one of its boxes about an item. Treasures and costumes have places of their own. */
  async openBag(...[kind, what]: BagPage): Promise<void> {
    const id = itemIn(what)
    if (id) {
      if (isTreasure(id)) {
        await growthOpeners.openArm('detail', id)
        return
      }
      if (openerPorts.showCostume(id)) return
    }
    const { BagDetailBox, BagGetWayBox, BagMainPanel } = await openFeature({
      bundle: 'bag',
      locale: 'bag&main&base',
      theme: 'bag',
      resGroup: 'bag',
      noRecord: !kind || kind === 'bag',
    })
    // The two boxes skip the bag1 gate, so an item can be looked at while the bag itself is
    // closed.
    if (kind === 'bagdetail') BagDetailBox.show(what)
    else if (kind === 'getway') BagGetWayBox.show(what)
    else if (funOpen.isOpen('bag1')) BagMainPanel.show()
    else tellRefusal(getRefuseEnd('bag'))
  },
}

/** The item that a record of any kind is about. */
function itemIn(record: unknown): number {
  // A bare number has neither field, so 'getway' with 5 gives 0 here and goes straight on to its
  // own box. Null is replaced by {} because destructuring it would throw.
  const { propId, cId } = (record ?? {}) as { propId?: number; cId?: number }
  return propId || cId || 0
}

function isTreasure(id: number): boolean {
  return (
    openerPorts.isCollectionItem(id) || getConfig('item_json', `${id}.effectType`) === ItemEffectType.qizhen
  )
}

const forever = -1

/**
 * An end of 0 names no time, -1 is forever, and other values are shown as a time.
 */
function tellRefusal(end: number): void {
  if (!end) screens.tooltip(tr('main@permissionDenied'))
  else if (end === forever) void screens.confirm({ text: 'main@denyBag1' })
  else void screens.confirm({ text: tr('main@denyBag2', { time: timeStamp(end, 'SECONDS') }) })
}
