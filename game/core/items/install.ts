/*
 * Hands the item model class to the data centre and publishes it as a global.
 */
import { injectionModel } from '../../../framework/data/models/dataCenter'
import { registerGlobal } from '../util/registerGlobal'
import { PropModel } from './propModel'

export function installItems(): void {
  injectionModel(PropModel)
  registerGlobal('PropModel', PropModel)
}
