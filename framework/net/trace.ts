/*
 * Prints a labelled value only while debug mode is on, passing strings through maskUrl first.
 */
import { print } from '../runtime/print'
import { maskUrl } from '../runtime/secrets'
import { httputil } from './httputil'

/** Network traffic on the developer's console. */
export function trace(label: string, value: unknown): void {
  if (httputil.getDebugMode()) print(label, typeof value === 'string' ? maskUrl(value) : value)
}
