import { textOf } from './textOf'

const alphabet = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/'
const values = new Uint8Array(128)
for (let i = 0; i < alphabet.length; i++) values[alphabet.charCodeAt(i)] = i

/**
 * Standard alphabet; the caller's text is our own, so its characters are not checked. `make` gives the memory for the
 * bytes.
 */
export function decodeBase64(
  text: string,
  make: (length: number) => Uint8Array = (length) => new Uint8Array(length),
): Uint8Array {
  let end = text.length
  while (end && text[end - 1] === '=') end--
  const bytes = make((end * 3) >> 2)
  // Newer hosts do it by themselves, several times as fast.
  const native = bytes as { setFromBase64?(text: string): unknown }
  if (native.setFromBase64) {
    native.setFromBase64(text)
    return bytes
  }
  let at = 0
  for (let i = 0; i < end; i += 4) {
    const group =
      (values[text.charCodeAt(i)] << 18) |
      (values[text.charCodeAt(i + 1)] << 12) |
      (values[text.charCodeAt(i + 2)] << 6) |
      values[text.charCodeAt(i + 3)]
    // Writes past the end of the last, shorter group fall on no byte.
    bytes[at++] = group >> 16
    bytes[at++] = group >> 8
    bytes[at++] = group
  }
  return bytes
}

export function encodeBase64(bytes: Uint8Array): string {
  return btoa(textOf(bytes))
}
