/*
 * Picks the pair of community addresses that fits the running edition and offers them as two
 * buttons; a tap closes the box and hands the chosen address to openPage.
 */
import { getOption } from '../../../framework/runtime/options'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import { deployment } from '../../boot/config/deployment'
import { openPage } from '../../boot/platforms/openPage'
import { BGMoHuBehavior } from '../../ui/views/bgMoHuBehavior'

/** Where this edition's players meet outside the game. */
export function communityPages(): { social: string; forum: string } {
  const { social, forum, nuvahkSocial, nuvahkForum } = deployment.community
  // Both addresses switch together, so the forum and the social page come from the same edition.
  return getOption('pf') === 'nuvahk' ? { social: nuvahkSocial, forum: nuvahkForum } : { social, forum }
}

/** Lets the player choose between the social page and the forum. */
export class CommunityChooseBox extends UIComponent {
  declare btn_1: Button
  declare btn_2: Button

  constructor() {
    super()
    this.skinName = 'PanelCommunityChooseSkin'
    this.addBehavior(new BGMoHuBehavior())
  }

  override onReady(): void {
    // The addresses are read once, when the box becomes ready, and the two tap handlers keep them.
    const { social, forum } = communityPages()
    this.tap(this.btn_1, () => this.open(social))
    this.tap(this.btn_2, () => this.open(forum))
  }

  private open(address: string): void {
    UI.remove(this)
    openPage(address)
  }
}
