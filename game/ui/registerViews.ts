import { registerGlobal } from '../core/util/registerGlobal'
import { PropertyRowItem } from './items/propertyRowItem'
import { Layer } from './layers/layer'
import { CloudLoadingView } from './loading/cloudLoadingView'
import { FunUnlockPanel } from './notice/funUnlockPanel'
import { ModuleBehavior } from './views/moduleBehavior'
import { FastList } from './widgets/fastList'
import { MovieView } from './widgets/movieView'

/**
 * Shared views that layouts, late bundles and lower layers find by their names (`findClass`). They come with the home; what
 * the start needs already stands in `widgets/registerWidgets.ts`.
 */
const views = {
  CloudLoadingView,
  FastList,
  FunUnlockPanel,
  Layer,
  ModuleBehavior,
  MovieView,
  PropertyRowItem,
}

for (const [name, view] of Object.entries(views)) registerGlobal(name, view)
