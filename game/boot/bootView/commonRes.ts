import { resources } from '../../../engine/resource/resourceManager'
import { getLocale, getLocaleType, tr } from '../../../framework/data/locale'
import { res } from '../../../framework/data/resConfig'
import { style } from '../../../framework/ui/style'
import { shareLoad } from '../../core/util/shareLoad'

/** What the login needs before its first dialog: the language's texts and the table of errors. */
export const loadCommonRes = shareLoad(async () => {
  await Promise.all([res.loadLocateRes(getLocaleType()), res.loadRemoteRes()])
  // All at once: each trip to a far server takes a moment.
  await Promise.all([
    ...['common', 'cose', 'other'].map((module) => getLocale().init(module)),
    resources.load('server_error_code_json'),
  ])
  Object.assign(style.confirm, { title: tr('common@tip'), yes: tr('common@ok'), no: tr('common@no') })
})
