import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { registerGlobal } from '../../core/util/registerGlobal'
import { deployment } from '../config/deployment'
import { getPlatConstant } from './registry'

/** Asks for a rating in the store, where the edition's SDK has no window for it. */
export class StoreScoreNUVAHKBox extends UIComponent {
  constructor() {
    super()
    this.skinName = 'PanelGooglePlaySkin'
  }

  override onReady(): void {
    this.tap('btn_goto', this.onBtnClick, this)
    this.tap('btn_close', () => UI.remove(this))
  }

  onBtnClick(): void {
    const openURL = getPlatConstant('openURL')
    if (openURL) openURL(deployment.storePage)
    else window.open(deployment.storePage, '_blank', 'noopener')
  }
}

registerGlobal('StoreScoreNUVAHKBox', StoreScoreNUVAHKBox)
