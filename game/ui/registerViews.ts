import { registerGlobal } from '../core/util/registerGlobal'
import { PropertyRowItem } from './items/propertyRowItem'
import { FunUnlockPanel } from './notice/funUnlockPanel'
import { FastList } from './widgets/fastList'

/**
 * Shared views that layouts, late bundles and lower layers find by their names (`findClass`). They come with the home; what
 * the start needs already stands in `widgets/registerWidgets.ts`.
 */
const views = {
  FastList,
  FunUnlockPanel,
  PropertyRowItem,
}

for (const [name, view] of Object.entries(views)) registerGlobal(name, view)
