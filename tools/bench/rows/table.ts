/*
 * Compares opening one row of a large encoded table through getConfig with decrypting and parsing
 * both of its parts whole by CryptoJS. quests makes 1750 rows and fills texts on the way, and
 * setup encodes them once, so neither encoding nor making the rows is measured.
 */
import CryptoJS from 'crypto-js'
import { getLocale } from '../../../framework/data/locale'
import { encodeTable, type Row, type TableFile } from '../../../framework/data/tableCodec'
import { getConfig } from '../../../framework/data/tables'
import type { Contest } from '../rows'

const { AES, enc, mode, pad } = CryptoJS
const key = '1a2b3c4d'

const texts: Record<string, string> = { module: 'bench' }
let textCount = 0

/** A locale key as the build makes them, with its text. */
function text(): string {
  // The factor is odd, so different counts give different names below 2 ** 32, and the products
  // stay small enough to be exact.
  const name = `-${((++textCount * 2654435761) % 2 ** 32).toString(36)}`
  texts[name] = `少侠，第 ${textCount} 件事便托付给你了。`
  return `bench@${name}`
}

/** The largest table is that of the main quests, whose rows carry their dialogues. */
function quests(): Record<string, Row> {
  const rows: Record<string, Row> = {}
  for (let id = 1; id <= 1750; id++) {
    // The steps form a chain: nextPid runs from 2 to 6, and the last step has 0. Every name points
    // to the first text that text() made, since a count of 1 leaves the factor as it is.
    const plot = Array.from({ length: 6 }, (_, i) => ({
      pid: i + 1,
      type: 1,
      nextPid: (i + 2) % 7,
      text: text(),
      role: 1 + (i % 2),
      npc: 1000 + (id % 200),
      name: `bench@-${(2654435761).toString(36)}`,
    }))
    rows[id] = {
      id,
      type: id % 9,
      name: text(),
      value: '1',
      value1: '',
      awards: [{ id: 101, num: id * 50 }],
      auto: 0,
      missionId: 1000 + id,
      npc: 1000 + (id % 200),
      bossId: '',
      plot,
      nextId: id + 1,
    }
  }
  return rows
}

export function setup(): Contest {
  const file = JSON.parse(encodeTable(quests(), key)) as TableFile
  // texts is full only once quests has run in the line above, so the order matters.
  getLocale().add(texts)
  const open = (part: unknown) => {
    // Key, mode and padding have to agree with those of encodeTable, or the text can't be parsed.
    const plain = AES.decrypt(part as string, enc.Utf8.parse(key), { mode: mode.ECB, padding: pad.Pkcs7 })
    return JSON.parse(plain.toString(enc.Utf8))
  }
  return {
    ours: () => {
      getConfig(file, 875)
    },
    reference: () => {
      open(file.m)
      open(file.d)
    },
  }
}
