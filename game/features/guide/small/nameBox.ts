import { tr } from '../../../../framework/data/locale'
import { getConfig } from '../../../../framework/data/tables'
import { getOption } from '../../../../framework/runtime/options'
import { confirm } from '../../../../framework/ui/confirm'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { TextInput } from '../../../../framework/ui/widgets/textInput'
import { isReply, singly, socketRequest } from '../../../core/net/requests'
import { getUserField } from '../../../core/player/userField'
import { NewbieStatEvent, SpotStatEvent } from '../../../core/report/statEvents'
import { spotStat, statEvent } from '../../../core/report/statReport'
import { randomItem } from '../../../core/view/small'
import { Gender } from '../../../shared/avatar'
import { RENAME_MAX } from '../../../shared/names'
import { lockTouch } from '../../../ui/views/touchLock'
import { cleanInputText, encodeText } from '../../../ui/widgets/inputCheck'

/** Where a new player says what he is called. Only a name that the server accepts closes it. */
export class NameBox extends UIComponent {
  declare input: TextInput
  declare btn_random: Button
  declare btn_yes: Button

  constructor() {
    super()
    this.skinName = 'CreatroleNameSkin'
  }

  override onReady(): void {
    this.tap(this.btn_random, this.suggest, this)
    this.tap(
      this.btn_yes,
      singly(() => this.confirm()),
    )
    this.suggest()
  }

  private suggest(): void {
    const rows = Object.values(getConfig('name_json') ?? {})
    const { sex, uNa } = getUserField()
    const given = sex === Gender.male ? 'name_m' : 'name_f'
    this.input.text = rows.length ? randomItem(rows).name1 + randomItem(rows)[given] : uNa
    spotStat({ type: SpotStatEvent.randomName })
    statEvent({ type: NewbieStatEvent.randomName })
  }

  private async confirm(): Promise<void> {
    const typed = this.input.text.trim()
    if (!typed) return tooltipTR('guide@nameTip1')
    if (typed.length > RENAME_MAX) return tooltipTR('guide@nameTip4', { v: RENAME_MAX })
    const name = cleanInputText(typed, true)
    const sent = /[<@%]/.test(typed) ? undefined : encodeText(name)
    if (!sent) return tooltipTR('guide@nameTip2')
    if (getOption('testGuide')) UI.remove(this)
    else if ((await confirm(tr('guide@nameTip3', { name }))) === 'yes') await this.tell(sent)
  }

  private async tell(name: string): Promise<void> {
    const unlock = lockTouch()
    try {
      if (!isReply(await socketRequest('u.a', { name }))) return
      console.log('=====createRoleOk=====')
      spotStat({ type: SpotStatEvent.name, name: 'Name' })
      statEvent({ type: NewbieStatEvent.name })
      UI.remove(this)
    } finally {
      unlock()
    }
  }
}
