import { resources } from '../../../engine/resource/resourceManager'
import { getLocale } from '../../../framework/data/locale'
import type { ModuleOpenOptions } from '../../core/types/moduleOpenOptions'

/** A bundle with the texts and pictures that it needs from the start. */
export async function openModule<T>(options: ModuleOpenOptions<T>): Promise<T> {
  const { source, locale = '', resGroup = '' } = options
  const names = (list: string) => list.split('&').filter(Boolean)
  const [module] = await Promise.all([
    source(),
    ...names(locale).map((name) => getLocale().init(name)),
    ...names(resGroup).map((name) => resources.loadGroup(name)),
  ])
  return module
}
