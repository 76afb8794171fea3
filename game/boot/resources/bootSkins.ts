import { res } from '../../../framework/data/resConfig'

let skins: Promise<void> | null = null

/** The skins of all views that come before the game's own theme: dialogs, messages and the login. */
export function loadBootSkins(): Promise<void> {
  skins ??= res.loadTheme().catch((error) => {
    skins = null
    throw error
  })
  return skins
}
