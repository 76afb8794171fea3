/*
 * Registers an account and gives it to whoever opened the box. One platform has name and password
 * made up by the server; elsewhere the typed fields are sent, after the two passwords have been
 * compared. Success remembers the account, settles the promise and removes the box. A failed
 * request shows its message and leaves the box open for another try.
 */
import { getLocaleType } from '../../../framework/data/locale'
import { request } from '../../../framework/net/request'
import { tooltip, tooltipTR } from '../../../framework/ui/tooltip'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { TextInput } from '../../../framework/ui/widgets/textInput'
import { deployment, secureUrl } from '../config/deployment'
import { getPlatformInfo } from '../platforms/platformInfo'
import { FieldKeys } from './fieldKeys'
import { type AccountCredentials, lastAccount, rememberLast } from './rememberedAccounts'

/** Makes an account at the publisher's user centre, which alone knows what names and passwords it takes. */
export class AccountRegisterBox extends UIComponent {
  declare txt_uName: TextInput
  declare txt_uPass: TextInput
  declare txt_uPassConfirm: TextInput
  /**
   * Declared before the promise whose executor fills it, so that defining the field cannot wipe it
   * out again.
   */
  private finish!: (account: AccountCredentials) => void
  private readonly answer = new Promise<AccountCredentials>((resolve) => {
    this.finish = resolve
  })

  /** Closed by the player, it never settles. */
  static show(): Promise<AccountCredentials> {
    // Each call begins with empty fields and a new promise; a box that was still open leaves its
    // own pending.
    UI.remove(AccountRegisterBox)
    return UI.openTopBox(AccountRegisterBox).answer
  }

  constructor() {
    super()
    this.skinName = 'AccountRegisterBoxSkin'
  }

  override onReady(): void {
    this.txt_uName.autocomplete = 'username'
    // In this order the keyboards of phones go on to the next one.
    this.txt_uPass.autocomplete = 'new-password'
    this.txt_uPassConfirm.autocomplete = 'new-password'
    this.tap('btn_register', this.register, this)
    const fields = [this.txt_uName, this.txt_uPass, this.txt_uPassConfirm]
    this.disposeArr.push(new FieldKeys(fields, () => this.register()))
  }

  private async register(): Promise<void> {
    const isQuick = getPlatformInfo().name === 'traxo'
    // Quick registration ignores the fields, so it must not fail over what stands in them. Two
    // empty passwords are equal and pass.
    if (!isQuick && this.txt_uPass.text !== this.txt_uPassConfirm.text) {
      tooltipTR('common@needPasswordNotMatch')
      this.txt_uPassConfirm.setFocus()
      return
    }
    try {
      const account = await (isQuick ? registerQuickly() : this.registerTyped())
      // An answer lacking either half is no account: the box stays open and the promise pending.
      if (!account.uName || !account.uPass) return
      rememberLast(account)
      this.finish(account)
      UI.remove(this)
    } catch (error) {
      // Errors from both ways of registering arrive here, since the await stands inside the try.
      const { message } = error as Error
      console.warn(message)
      tooltip(message)
    }
  }

  private async registerTyped(): Promise<AccountCredentials> {
    const last = await lastAccount()
    // Each empty field falls back on its own to the last account, so a new name typed alone is
    // sent with the last password.
    const email = this.txt_uName.text || last.uName
    const password = this.txt_uPass.text || last.uPass
    const query = {
      email: encodeURIComponent(email),
      password: encodeURIComponent(password),
      locate: getLocaleType(),
    }
    const { data } = await request({ url: userCentre('reg.php'), query })
    // The name is taken from the answer, as the server writes it, but the password is the one that
    // was sent.
    return { uName: data.user.email, uPass: password }
  }
}

/** The user centre makes up both name and password. */
async function registerQuickly(): Promise<AccountCredentials> {
  const { data } = await request({ url: userCentre('quickReg.php') })
  return { uName: data.e, uPass: data.p }
}

/**
 * Nothing is put between the two parts, so the address has to end in a slash.
 */
const userCentre = (path: string): string => secureUrl(deployment.userCentre) + path
