import { externalInterface } from '../../../engine/host/capabilities'
import { functions } from '../../../framework/runtime/functions'
import { getPlatform } from './registry'

/** Passwords by account name. On the plain web there is no safe place for them, so none is kept. */
interface CredentialStore {
  readonly available: boolean
  read(account: string): Promise<string | undefined>
  store(account: string, password: string): Promise<void>
  remove(account: string): Promise<void>
}

/** A shell without a key store never answers. */
const patienceMs = 1000

/** The key store of the phone, which the app shell reaches. */
export const credentialStore: CredentialStore = {
  get available() {
    return externalInterface.available
  },

  async read(account) {
    if (!account || !externalInterface.available) return undefined
    const answer = getPlatform().getInfo('readCredential', account)
    return (await functions.within(answer, patienceMs)) || undefined
  },

  async store(account, password) {
    if (externalInterface.available) getPlatform().call('storeCredential', { account, password })
  },

  async remove(account) {
    if (externalInterface.available) getPlatform().call('removeCredential', account)
  },
}
