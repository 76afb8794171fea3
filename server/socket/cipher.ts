import { createDecipheriv } from 'node:crypto'
import { isRecord, parseJson } from '../params'
import { FrameError } from './frames'

/** The client's optional envelope `{crypto}`: the whole message as JSON, AES-128-ECB, Base64. */
export function openCipher(message: Record<string, unknown>, key: string): Record<string, unknown> {
  if (typeof message.crypto !== 'string') return message
  try {
    const cipher = createDecipheriv('aes-128-ecb', Buffer.from(key, 'utf8'), null)
    const text = Buffer.concat([cipher.update(message.crypto, 'base64'), cipher.final()]).toString('utf8')
    const plain = parseJson(text)
    if (isRecord(plain)) return plain
  } catch {
    // A wrong key and a damaged text look alike.
  }
  throw new FrameError('cannot decipher')
}
