import { isRecord } from '../params'

/** Throws where a saved record has nothing, or a single value, in place of a list or record, or of something in a list. */
export function checkForm(fresh: unknown, saved: unknown, name: string): void {
  if (typeof fresh !== 'object' || fresh === null) return
  const isSound = typeof saved === 'object' && saved !== null
  if (!isSound || (Array.isArray(fresh) && Array.isArray(saved) && saved.includes(null)))
    throw new Error(`"${name}" is damaged`)
  if (isRecord(fresh) && isRecord(saved))
    for (const field in fresh) checkForm(fresh[field], saved[field], field)
}
