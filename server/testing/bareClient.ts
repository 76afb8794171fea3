import { once } from 'node:events'
import { WebSocket } from 'ws'

export type Reply = Record<string, any>

/** A server that simulates days between two requests would break off a connection that is kept for the next one. */
const headers = { connection: 'close' }

/** A GET of an HTTP service with its query, answered as parsed JSON. */
export async function get(url: string, query: Record<string, string | number> = {}): Promise<Reply> {
  const search = new URLSearchParams(Object.entries(query).map(([name, value]) => [name, String(value)]))
  return (await (await fetch(`${url}?${search}`, { headers })).json()) as Reply
}

/** The way to the session hash: login list, user centre, login centre. */
export async function login(server: string, name: string, password = 'secret1'): Promise<Reply> {
  const { loginUrl } = await get(`${server}/vrk-dask/center/loginList`)
  const { data, ...rest } = await get(`${server}/user-center/login.php`, { email: name, password })
  if (!data) return rest
  return get(`${loginUrl}center/login`, { loginType: 'vandok', token: data.token, time: '0.0.1' })
}

/** Speaks the socket's protocol byte by byte and knows nothing of the game. */
export class BareClient {
  readonly pushes: Reply[] = []
  /** Hears the changes of every message, in order. */
  onChanges: (changes: Reply) => void = () => {}
  private readonly waiting = new Map<number, (reply: Reply) => void>()
  private count = 0

  private constructor(readonly socket: WebSocket) {
    socket.on('error', () => {})
    socket.on('message', (data: Buffer) => {
      const envelope = JSON.parse(data.subarray(4, 4 + data.readUIntBE(1, 3)).toString('utf8')) as Reply
      const payload = envelope.d.d
      if (payload?.c) this.onChanges(payload.c)
      const answer = this.waiting.get(payload?.reqId)
      if (answer) answer(payload)
      else this.pushes.push({ r: envelope.r, ...envelope.d })
    })
  }

  static async open(url: string): Promise<BareClient> {
    const client = new BareClient(new WebSocket(url))
    await once(client.socket, 'open')
    return client
  }

  /** Logs in, connects to an area as the server list says and enters it. */
  static async enter(server: string, name: string, sId = 1): Promise<BareClient> {
    const list = await login(server, name)
    const client = await BareClient.open(socketUrl(list, sId))
    const reply = await client.request('g.enter', { sId, hash: list.h, ver: '1.5.9', locate: 'zh_cn' })
    if (reply.s !== 0) throw new Error(`not entered: ${JSON.stringify(reply)}`)
    return client
  }

  request(route: string, params: object = {}): Promise<Reply> {
    const reqId = ++this.count
    const reply = new Promise<Reply>((done) => this.waiting.set(reqId, done))
    this.send({ ...params, reqId, route })
    return reply
  }

  send(message: object): void {
    this.socket.send(frame(JSON.stringify(message)))
  }

  async closed(): Promise<number> {
    if (this.socket.readyState === WebSocket.CLOSED) return 0
    return (await once(this.socket, 'close'))[0] as number
  }
}

export function frame(text: string): Buffer {
  const body = Buffer.from(`${text}\0`)
  return Buffer.concat([
    Buffer.from([4, body.length >> 16, (body.length >> 8) & 255, body.length & 255]),
    body,
  ])
}

export function socketUrl(list: Reply, sId: number): string {
  const area = list.al.find((one: Reply) => one.sId === sId)
  return `ws://${list.wsHost[area.h] ?? area.h}/${area.p}`
}
