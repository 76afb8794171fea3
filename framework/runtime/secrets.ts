const secret = /token|pass|pwd|hash|crypto|secret|sign|session|^h$|^code$/i

/** Whether a field must not show. `p` is a password where it is a text; elsewhere it holds a call's parameters. */
function isSecret(name: string, field: unknown): boolean {
  return !!field && (secret.test(name) || (name === 'p' && typeof field === 'string'))
}

/** A copy for logs and reports: fields whose names promise a secret keep only that they were there. */
export function maskSecrets(value: any): any {
  if (typeof value !== 'object' || value === null) return value
  if (Array.isArray(value)) return value.map(maskSecrets)
  return Object.fromEntries(
    Object.entries(value).map(([name, field]) => [name, isSecret(name, field) ? '***' : maskSecrets(field)]),
  )
}

/** The same for addresses in a text. `data` holds a whole call, which nobody takes apart there. */
export function maskUrl(text: string): string {
  return text.replace(/([?&])([^=&?\s]+)=([^&\s]*)/g, (pair, mark, name, field) =>
    name === 'data' || isSecret(name, field) ? `${mark}${name}=***` : pair,
  )
}
