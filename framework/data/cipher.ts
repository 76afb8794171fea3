import { decodeBase64, encodeBase64 } from './base64'

/**
 * Rijndael with 128-bit blocks in ECB mode and PKCS#7 padding, by tables of 32-bit words, whose lowest byte comes
 * first as it does in the memory of every host. Besides the standard key sizes it takes the eight-byte keys of the
 * config tables: two words and eight rounds. It keeps curious eyes off the files and protects nothing; the key lies
 * beside the data.
 */

interface Tables {
  sub: Uint8Array
  inverseSub: Uint8Array
  encipher: Int32Array
  decipher: Int32Array
}

let shared: Tables | null = null

/** Made at the first use: the start of the game needs none of it. */
function tables(): Tables {
  if (shared) return shared
  const sub = new Uint8Array(256)
  const inverseSub = new Uint8Array(256)
  const encipher = new Int32Array(256)
  const decipher = new Int32Array(256)
  const double = (x: number) => (x << 1) ^ (x & 128 ? 0x11b : 0)
  // x and y run through the field as powers of 3 and of its inverse.
  let x = 1
  let y = 1
  for (let i = 0; i < 256; i++) {
    const turned = y | (y << 8)
    const s = i === 255 ? 99 : (y ^ (turned >> 4) ^ (turned >> 5) ^ (turned >> 6) ^ (turned >> 7) ^ 99) & 255
    const of = i === 255 ? 0 : x
    sub[of] = s
    inverseSub[s] = of
    x ^= double(x)
    y ^= y << 1
    y ^= y << 2
    y ^= y << 4
    y = (y ^ (y & 128 ? 9 : 0)) & 255
  }
  for (let i = 0; i < 256; i++) {
    const s = sub[i]
    encipher[i] = double(s) | (s << 8) | (s << 16) | ((double(s) ^ s) << 24)
    const two = double(i)
    const four = double(two)
    const eight = double(four)
    decipher[s] =
      (eight ^ four ^ two) | ((eight ^ i) << 8) | ((eight ^ four ^ i) << 16) | ((eight ^ two ^ i) << 24)
  }
  shared = { sub, inverseSub, encipher, decipher }
  return shared
}

/** One byte of each word, in its place, through the substitution. */
function substitute(box: Uint8Array, a: number, b: number, c: number, d: number): number {
  return box[a & 255] | (box[(b >>> 8) & 255] << 8) | (box[(c >>> 16) & 255] << 16) | (box[d >>> 24] << 24)
}

/**
 * The same with the column mixing. Turning the words of one table is much faster than four tables, whose addresses
 * together with the state are more than a processor's registers hold.
 */
function mix(table: Int32Array, a: number, b: number, c: number, d: number): number {
  const second = table[(b >>> 8) & 255]
  const third = table[(c >>> 16) & 255]
  const fourth = table[d >>> 24]
  return (
    table[a & 255] ^
    ((second << 8) | (second >>> 24)) ^
    ((third << 16) | (third >>> 16)) ^
    ((fourth << 24) | (fourth >>> 8))
  )
}

const roundConstants = [0x01, 0x02, 0x04, 0x08, 0x10, 0x20, 0x40, 0x80, 0x1b, 0x36]

function expandKey(key: Uint8Array): Int32Array {
  if (!key.length || key.length % 4) throw new Error(`A key of ${key.length} bytes does not fit the cipher`)
  const { sub } = tables()
  const scramble = (word: number) => substitute(sub, word, word, word, word)
  const size = key.length / 4
  const words = new Int32Array(4 * (size + 7))
  const view = new DataView(key.buffer, key.byteOffset)
  for (let i = 0; i < words.length; i++) {
    if (i < size) {
      words[i] = view.getInt32(4 * i, true)
      continue
    }
    let word = words[i - 1]
    if (i % size === 0) {
      // Short keys run out of constants; the words after that go without.
      const constant = roundConstants[i / size - 1] ?? 0
      word = scramble((word >>> 8) | (word << 24)) ^ constant
    } else if (size > 6 && i % size === 4) word = scramble(word)
    words[i] = words[i - size] ^ word
  }
  return words
}

/** The schedule back to front, its inner rounds passed through the column mixing, so that both ways share one loop. */
function invertKey(words: Int32Array): Int32Array {
  const { sub, decipher } = tables()
  const last = words.length - 4
  return words.map((_, i) => {
    const word = words[last - (i & ~3) + (i & 3)]
    if (i < 4 || i >= last) return word
    const scrambled = substitute(sub, word, word, word, word)
    return mix(decipher, scrambled, scrambled, scrambled, scrambled)
  })
}

/** Works in place on whole blocks. */
function run(data: Uint8Array, key: Int32Array, table: Int32Array, box: Uint8Array, back: boolean) {
  const words = new Int32Array(data.buffer, data.byteOffset, data.length / 4)
  const end = key.length - 4
  // Going back, rows shift the other way: the same formulas with the second and the fourth column exchanged.
  const second = back ? 3 : 1
  const fourth = 4 - second
  for (let at = 0; at < words.length; at += 4) {
    let a = words[at] ^ key[0]
    let b = words[at + second] ^ key[second]
    let c = words[at + 2] ^ key[2]
    let d = words[at + fourth] ^ key[fourth]
    for (let k = 4; k < end; k += 4) {
      const e = mix(table, a, b, c, d) ^ key[k]
      const f = mix(table, b, c, d, a) ^ key[k + second]
      const g = mix(table, c, d, a, b) ^ key[k + 2]
      d = mix(table, d, a, b, c) ^ key[k + fourth]
      a = e
      b = f
      c = g
    }
    words[at] = substitute(box, a, b, c, d) ^ key[end]
    words[at + second] = substitute(box, b, c, d, a) ^ key[end + second]
    words[at + 2] = substitute(box, c, d, a, b) ^ key[end + 2]
    words[at + fourth] = substitute(box, d, a, b, c) ^ key[end + fourth]
  }
}

function encipher(data: Uint8Array, key: Uint8Array): Uint8Array {
  const padding = 16 - (data.length % 16)
  const blocks = new Uint8Array(data.length + padding).fill(padding, data.length)
  blocks.set(data)
  const { encipher: table, sub } = tables()
  run(blocks, expandKey(key), table, sub, false)
  return blocks
}

/** Fails when the data cannot have come from `encipher` with this key. Overwrites the data it is given. */
function decipher(data: Uint8Array, key: Uint8Array): Uint8Array {
  if (!data.length || data.length % 16) throw new Error('Enciphered data is cut off')
  const { decipher: table, inverseSub } = tables()
  run(data, invertKey(expandKey(key)), table, inverseSub, true)
  const padding = data[data.length - 1]
  const end = data.length - padding
  if (padding < 1 || padding > 16 || data.subarray(end).some((byte) => byte !== padding))
    throw new Error('Enciphered data does not fit the key')
  return data.subarray(0, end)
}

/** Text to Base64 and back, with the key's own characters as its bytes. */
export function encipherText(text: string, key: string): string {
  const encoder = new TextEncoder()
  return encodeBase64(encipher(encoder.encode(text), encoder.encode(key)))
}

export function decipherText(text: string, key: string): string {
  return new TextDecoder('utf-8', { fatal: true }).decode(decipherBase64(text, key))
}

/** The bytes stand until the next call. */
export function decipherBase64(text: string, key: string): Uint8Array {
  return decipher(decodeBase64(text, workspace), new TextEncoder().encode(key))
}

/** Kept between texts: new memory of a large table's size costs as much as deciphering it. */
let space = new Uint8Array(0)
function workspace(length: number): Uint8Array {
  if (space.length < length) space = new Uint8Array(length)
  return space.subarray(0, length)
}
