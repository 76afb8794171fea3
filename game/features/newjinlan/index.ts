/*
 * Gathers the feature's classes for import from one place, and on loading also registers
 * JinLanBuildProgress under a global name, an effect that importing single files would miss.
 */
import { registerGlobal } from '../../core/util/registerGlobal'
import { JinLanBuildProgress } from './treasury/buildProgress'

registerGlobal('JinLanBuildProgress', JinLanBuildProgress)

export { JinLanController } from './controller'
export { JinLanBuildView } from './donations/buildView'
export { JinLanMainPanel } from './hall/mainPanel'
export { JinLanDetailView } from './join/detailView'
export { JinlanOriginalPanel } from './join/originalPanel'
export { JinlanBaokuPanel } from './treasury/treasuryPanel'
export { JinLanBuildProgress }
