interface Switches {
  /** What the next call of a name fails with. */
  hostFailures?: Record<string, unknown>
}

const page = globalThis as Switches

/** Makes the next call of that name fail, in any script of the page. */
export function failNext(call: string, failure: unknown): void {
  page.hostFailures = { ...page.hostFailures, [call]: failure }
}

/** The failure that was asked for, once. The launch option "fail" names calls that fail the first time. */
export function failureOf(call: string): unknown {
  page.hostFailures ??= failuresOfAddress()
  const failure = page.hostFailures[call]
  delete page.hostFailures[call]
  return failure
}

function failuresOfAddress(): Record<string, unknown> {
  const names = new URLSearchParams(location.search).get('fail')?.split(',') ?? []
  return Object.fromEntries(names.map((name) => [name, { code: 1, msg: name, errMsg: `${name}:fail` }]))
}
