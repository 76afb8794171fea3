import { encipherText } from '../../../framework/data/cipher'
import type { SocketHook } from '../../../framework/runtime/hooks'
import { deployment } from '../config/deployment'
import { isSocketEncrypt } from './loginSwitches'

/** Puts everything that a message says into one enciphered field, on all sockets, when the login service asks for it. */
export const socketCipher: SocketHook = {
  onSend(_route, record: Record<string, unknown>) {
    if (!isSocketEncrypt()) return
    const crypto = encipherText(JSON.stringify(record), deployment.socketKey)
    for (const field of Object.keys(record)) delete record[field]
    record.crypto = crypto
  },
}
