/*
 * Lets a new player type or draw a name, asks him whether he means it and sends it to the server.
 * Opening the box wires both buttons and fills in a first suggestion. Confirming goes from reading
 * the input over the question to the request, and whatever stops it on the way leaves the box open
 * for another try. Under the testGuide option a readable name closes it without question or
 * request.
 */
import { tr } from '../../../../framework/data/locale'
import { getOption } from '../../../../framework/runtime/options'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { TextInput } from '../../../../framework/ui/widgets/textInput'
import { paidRequest } from '../../../core/net/payments'
import { isReply, singly } from '../../../core/net/requests'
import { getUserField } from '../../../core/player/userField'
import { NewbieStatEvent, SpotStatEvent } from '../../../core/report/statEvents'
import { spotStat, statEvent } from '../../../core/report/statReport'
import { screens } from '../../../core/session/screens'
import { RENAME_MAX } from '../../../shared/names'
import { lockTouch } from '../../../ui/views/touchLock'
import { randomName, readName } from '../../../ui/widgets/nameEntry'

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
    // Without a random name the player's present one is put in. This also runs on opening, so the
    // first suggestion is reported like those he taps for.
    this.input.text = randomName() ?? getUserField('uNa')
    spotStat({ type: SpotStatEvent.randomName })
    statEvent({ type: NewbieStatEvent.randomName })
  }

  private async confirm(): Promise<void> {
    // The question shows `name`, while the request carries `sent`.
    const typed = readName(this.input.text, RENAME_MAX)
    if (!typed) return
    if (getOption('testGuide')) UI.remove(this)
    else if ((await screens.confirm({ text: tr('guide@nameTip3', { name: typed.name }) })) === 'yes')
      await this.tell(typed.sent)
  }

  private async tell(name: string): Promise<void> {
    const unlock = lockTouch()
    try {
      // He chooses his name once: it is not lost with an answer.
      const reply = await paidRequest('u.a', { name })
      if (!isReply(reply)) return
      console.log('=====createRoleOk=====')
      spotStat({ type: SpotStatEvent.name, name: 'Name' })
      statEvent({ type: NewbieStatEvent.name })
      UI.remove(this)
    } finally {
      // Runs after the early return and after a throw as well, so touch never stays locked by this
      // call.
      unlock()
    }
  }
}
