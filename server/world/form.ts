import { isRecord } from '../params'

/** Throws where a saved record lacks a list or record that a new one has, or holds nothing in place of a thing. */
export function checkForm(fresh: unknown, saved: unknown, name: string): void {
  const isSound = Array.isArray(fresh)
    ? Array.isArray(saved) && !saved.includes(null)
    : !isRecord(fresh) || (typeof saved === 'object' && saved !== null)
  if (!isSound) throw new Error(`"${name}" is damaged`)
  if (isRecord(fresh) && isRecord(saved))
    for (const field in fresh) checkForm(fresh[field], saved[field], field)
}
