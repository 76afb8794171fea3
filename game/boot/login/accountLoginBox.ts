/*
 * Shows the login form and turns what the player does there into one promise of an account.
 * Typing, picking a remembered name and registering all end in the same closing step, which
 * remembers the account, settles the promise and takes the box away. The box does not judge the
 * credentials: it only makes sure that neither is empty. Fields are filled in asynchronously, so
 * the player may be typing at the same time.
 */
import { ArrayCollection } from '../../../engine/data/arrayCollection'
import { Event } from '../../../engine/events/event'
import type { Group } from '../../../engine/ui/group'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { List } from '../../../framework/ui/widgets/lists'
import type { TextInput } from '../../../framework/ui/widgets/textInput'
import { addDisposableListener, addItemTapListener } from '../../core/util/disposables'
import { getPlatformInfo } from '../platforms/platformInfo'
import { AccountRegisterBox } from './accountRegisterBox'
import { FieldKeys } from './fieldKeys'
import { markFirstScreen } from './firstScreen'
import {
  type AccountCredentials,
  lastAccount,
  passwordOf,
  rememberAccount,
  rememberedNames,
  securePasswords,
} from './rememberedAccounts'

/**
 * On other platforms the button for registering stays hidden.
 */
const withRegistration = new Set(['zorbit', 'traxo'])

/** Asks for an account of the publisher's user centre. There is no way around it, so nothing closes it. */
export class AccountLoginBox extends UIComponent {
  declare txt_1: TextInput
  declare txt_2: TextInput
  declare btn_register: Button
  declare btn_more: Button
  declare grp_zh: Group
  declare list: List
  /**
   * Has to stay above the promise below. Where class fields are defined in order, a later
   * declaration would set it back to undefined after the executor had filled it.
   */
  private finish!: (account: AccountCredentials) => void
  private readonly answer = new Promise<AccountCredentials>((resolve) => {
    this.finish = resolve
  })

  static show(): Promise<AccountCredentials> {
    // Only closing with an account settles the promise, so that of a box removed here stays
    // pending.
    UI.remove(AccountLoginBox)
    return UI.addTooltip(AccountLoginBox).answer
  }

  constructor() {
    super()
    this.skinName = 'AccountLoginBoxSkin'
  }

  override onReady(): void {
    // Read once for the life of the box; the list shows these same names each time it is opened.
    const names = rememberedNames()
    this.txt_1.autocomplete = 'username'
    this.txt_2.autocomplete = 'current-password'
    this.grp_zh.visible = false
    this.btn_more.visible = names.length > 0
    this.btn_register.visible = withRegistration.has(getPlatformInfo().name)
    this.tap('btn_login', this.logIn, this)
    this.tap('btn_register', this.register, this)
    this.tap('btn_more', () => this.toggleList(names))
    this.disposeArr.push(
      addItemTapListener(this.list, this.chooseRow, this),
      // The list lies over the field.
      addDisposableListener(this.txt_2, Event.FOCUS_IN, this.hideList, this),
      new FieldKeys([this.txt_1, this.txt_2], () => this.logIn()),
    )
    void this.fillIn()
    markFirstScreen()
  }

  private async fillIn(): Promise<void> {
    // Awaited first, so that no password is read before this step is done.
    await securePasswords()
    const { uName, uPass } = await lastAccount()
    // The player may have been quicker.
    if (!this.txt_1.text) this.txt_1.text = uName
    // The password goes in only beside its own name. If "lin" was remembered but the player has
    // already typed "bob", the field stays empty.
    if (!this.txt_2.text && this.txt_1.text === uName) this.txt_2.text = uPass
  }

  private logIn(): void {
    // Trimmed, so a field of nothing but spaces counts as empty.
    const uName = this.txt_1.text.trim()
    const uPass = this.txt_2.text.trim()
    if (uName && uPass) {
      this.close({ uName, uPass })
      return
    }
    tooltipTR('common@needAccount')
    // With both missing, the name comes first.
    const missing = uName ? this.txt_2 : this.txt_1
    missing.setFocus()
  }

  private async register(): Promise<void> {
    // If the player closes the other box, this wait never ends, and the login box simply stays
    // open.
    this.close(await AccountRegisterBox.show())
  }

  private toggleList(names: string[]): void {
    this.grp_zh.visible = !this.grp_zh.visible
    // The rows are built on opening, in the shape that choosing a row reads back.
    if (this.grp_zh.visible) this.list.dataProvider = new ArrayCollection(names.map((uName) => ({ uName })))
  }

  private hideList(): void {
    this.grp_zh.visible = false
  }

  private async chooseRow(): Promise<void> {
    const chosen: { uName: string } | null = this.list.selectedItem
    this.hideList()
    if (!chosen) return
    this.txt_1.text = chosen.uName
    // An empty answer is written too, so the password of the account shown before does not stay
    // beside the new name.
    this.txt_2.text = await passwordOf(chosen.uName)
    // Where no password is kept, it is the next thing to type, and nothing to complain about.
    if (this.txt_2.text) this.logIn()
    else this.txt_2.setFocus()
  }

  private close(account: AccountCredentials): void {
    rememberAccount(account)
    // Whoever awaits the promise goes on only after this method has returned, when the box has
    // already been removed.
    this.finish(account)
    UI.remove(this)
  }
}
