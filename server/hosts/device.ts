/** Who plays on this device, by the host's own account; the same at every start. */
export function deviceUser(kind: string): string {
  const key = `host-user-${kind}`
  let user = localStorage.getItem(key)
  if (!user) localStorage.setItem(key, (user = crypto.getRandomValues(new Uint32Array(2)).join('')))
  return user
}

export function forgetUser(kind: string): void {
  localStorage.removeItem(`host-user-${kind}`)
}

export async function post(url: string, fields: Record<string, unknown>): Promise<void> {
  const body = new URLSearchParams(Object.entries(fields).map(([name, value]) => [name, String(value)]))
  const reply = await (await fetch(url, { method: 'POST', body })).json()
  if (reply.s !== 0) throw { code: reply.s, msg: reply.msg, errMsg: reply.msg }
}
