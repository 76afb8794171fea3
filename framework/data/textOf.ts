const pieceSize = 8192

/** A text from its UTF-16 units. Handing the array over whole is many times as fast as spreading it. */
export function textOf(units: Uint8Array | Uint16Array): string {
  let text = ''
  for (let from = 0; from < units.length; from += pieceSize)
    text += String.fromCharCode.apply(null, units.subarray(from, from + pieceSize) as unknown as number[])
  return text
}
