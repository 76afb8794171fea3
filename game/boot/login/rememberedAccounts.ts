import { getOption } from '../../../framework/runtime/options'
import { getLocalStorage } from '../../../framework/runtime/storage'
import { storedList } from '../../core/util/stored'
import { credentialStore } from '../platforms/credentialStore'

export interface AccountCredentials {
  uName: string
  uPass: string
}

/** As the device's settings hold it. Older versions wrote the password too. */
interface StoredAccount {
  uName: string
  uPass?: string
}

const listKey = 'loginAccountList'
const nameKey = 'guestName'
const passwordKey = 'guestPass'
const shown = 10

/** The accounts used on this device, the last one first. Names only: passwords are in the phone's key store, if any. */
export function rememberedNames(): string[] {
  return stored()
    .slice(0, shown)
    .map(({ uName }) => uName)
}

/** The launch options may name another one. */
export async function lastAccount(): Promise<AccountCredentials> {
  const remembered = getLocalStorage().getString(nameKey)
  const uName = getOption(nameKey) || remembered
  return { uName, uPass: getOption(passwordKey) || (await passwordOf(remembered)) }
}

export async function passwordOf(uName: string): Promise<string> {
  return (await credentialStore.read(uName)) ?? ''
}

export function rememberLast({ uName, uPass }: AccountCredentials): void {
  getLocalStorage().setString(nameKey, uName)
  void credentialStore.store(uName, uPass)
}

export function rememberAccount(account: AccountCredentials): void {
  const { uName } = account
  const names = rememberedNames()
  const known = names.indexOf(uName)
  if (known >= 0) names.splice(known, 1)
  getLocalStorage().setString(listKey, JSON.stringify([uName, ...names].map((name) => ({ uName: name }))))
  rememberLast(account)
}

/** Moves passwords that lie open in the settings to where they are safe, or drops them. */
export async function securePasswords(): Promise<void> {
  const storage = getLocalStorage()
  const last = storage.getString(passwordKey)
  const open = stored().filter(({ uPass }) => uPass)
  if (last) open.push({ uName: storage.getString(nameKey), uPass: last })
  storage.removeItem(passwordKey)
  if (!open.length) return
  storage.setString(listKey, JSON.stringify(stored().map(({ uName }) => ({ uName }))))
  await Promise.all(open.map(({ uName, uPass }) => credentialStore.store(uName, uPass!)))
}

const stored = (): StoredAccount[] =>
  storedList<StoredAccount>(listKey).filter((entry) => typeof entry?.uName === 'string')
