import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { registerGlobal } from '../../core/util/registerGlobal'
import { deployment } from '../config/deployment'
import { openPage } from './openPage'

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
    openPage(deployment.storePage)
  }
}

registerGlobal('StoreScoreNUVAHKBox', StoreScoreNUVAHKBox)
