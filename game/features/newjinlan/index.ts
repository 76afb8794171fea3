import { tellMissing } from '../../core/openers/bundles'
import { registerGlobal } from '../../core/util/registerGlobal'
import { JinLanBuildProgress } from './treasury/buildProgress'

registerGlobal('JinLanBuildProgress', JinLanBuildProgress)

export { JinLanController } from './controller'
export { JinLanBuildView } from './donations/buildView'
export { JinLanBuildProgress }

export const JinLanMainPanel = { show: tellMissing }
export const JinlanBaokuPanel = { show: tellMissing }
export const JinlanOriginalPanel = { show: tellMissing }
export const JinLanDetailView = { show: tellMissing as (guild: unknown, canApply?: boolean) => void }
