/*
 * Holds the cipher against crypto-js: the same text and key must give the same Base64, and
 * deciphering must bring the text back.
 */
import CryptoJS from 'crypto-js'
import { expect, it } from 'vitest'
import { decipherText, encipherText } from './cipher'

const { AES, enc, mode, pad } = CryptoJS
const settings = { mode: mode.ECB, padding: pad.Pkcs7 }
const text = '江湖 x'.repeat(9)

it.each(['12345678', '0123456789abcdef', '0123456789abcdef01234567', '0123456789abcdef0123456789abcdef'])(
  'agrees with the reference for the key %s',
  (key) => {
    const parsed = enc.Utf8.parse(key)
    // Lengths 0 and 24 (48 bytes) fill whole blocks and so get a full block of padding.
    for (let length = 0; length < text.length; length += 3) {
      const part = text.slice(0, length)
      const ciphered = AES.encrypt(part, parsed, settings).toString()
      expect(encipherText(part, key)).toBe(ciphered)
      expect(decipherText(ciphered, key)).toBe(part)
    }
  },
)

it('fails with another key or damaged text', () => {
  const ciphered = encipherText(text, '12345678')
  expect(() => decipherText(ciphered, '12345679')).toThrow()
  // Eight characters less leave 75 of 80 bytes, no multiple of 16.
  expect(() => decipherText(ciphered.slice(0, -8), '12345678')).toThrow('cut off')
})
