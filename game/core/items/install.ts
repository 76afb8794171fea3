import { injectionModel } from '../../../framework/data/models/dataCenter'
import { PropertyRowItem } from '../attributes/propertyRowItem'
import { registerGlobal } from '../util/registerGlobal'
import { PropModel } from './propModel'

export function installItems(): void {
  injectionModel(PropModel)
  registerGlobal('PropModel', PropModel)
  registerGlobal('PropertyRowItem', PropertyRowItem)
}
