import { isDeveloper } from './build'
import { functions } from './functions'
import { is, isNative } from './is'
import { maskSecrets } from './secrets'

/** Traces of what goes over the wire are for developers only, and never show a secret. */
const printer = functions.once((): ((label: string, value: unknown) => void) => {
  if (isNative() || !isDeveloper()) return () => {}
  // The remote console of Android shows objects without their fields.
  if (is.android()) return (label, value) => console.log(label + JSON.stringify(value))
  return (label, value) => {
    console.log(label)
    console.log(value)
  }
})

export function print(label: string, value: unknown): void {
  printer()(label, maskSecrets(value))
}
