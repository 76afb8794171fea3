import { res } from '../../../framework/data/resConfig'
import { shareLoad } from '../../core/util/shareLoad'

/** The skins of all views that come before the game's own theme: dialogs, messages and the login. */
export const loadBootSkins = shareLoad(() => res.loadTheme())
