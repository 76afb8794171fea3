/*
 * Announces the level an ultimate has reached, with its name, description and movie. Name and
 * description follow the level passed in, but the grade in the title is read from the stored
 * level, so the caller has to pass the level stored at that moment, as JuexueLevelUpView does in
 * tell.
 */
import type { Group } from '../../../../engine/ui/group'
import { tr } from '../../../../framework/data/locale'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { setHtmlText } from '../../../core/view/richText'
import { toChineseNumber } from '../../../core/view/wording'
import type { UltimateKind } from '../../../models/newWuxue/jueXueRules'
import { showUltimate } from './ultimateMovies'
import { gradeOf, infoOf, levelOf } from './ultimateTexts'

/** An ultimate has come further. */
export class JuexueLevelUpBox extends UIComponent {
  declare ani: Group
  declare lbl_des: Label
  declare lbl_title: Label

  constructor() {
    super()
    this.skinName = 'PanelJuexueLevelUpSkin'
  }

  override onReady(level: number, kind: UltimateKind): void {
    const { name, desc } = infoOf(kind, level)
    this.lbl_des.text = ''
    setHtmlText(this.lbl_des, desc)
    this.lbl_title.text = tr('wuxue@juexueName1', { name, lv: toChineseNumber(gradeOf(levelOf(kind))) })
    showUltimate(kind, this.ani, this, false)
  }
}
