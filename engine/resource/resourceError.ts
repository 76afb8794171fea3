/** 1001 is told apart by callers; the others only by readers of logs. */
export const resourceErrors = { picture: 1001, unreadable: 1002, unknown: 1003 }

export class ResourceError extends Error {
  constructor(
    public code: number,
    public url: string,
  ) {
    super(`resource error ${code}: ${url}`)
    this.name = 'ResourceError'
  }
}
