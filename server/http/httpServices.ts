/*
 * Takes an HTTP request from its path to a JSON reply, whose `s` is 0 unless the service sets
 * another or fails. `handleHttp` looks up the service, merges query and form fields, logs the call
 * and then applies a fault, if one is waiting under that service's name. `answer` runs the service
 * inside `host.act` and turns what it throws into a reply, so refusals still go out with HTTP
 * status 200. Paths that belong to no service are left to `next`.
 */
import type { IncomingMessage, ServerResponse } from 'node:http'
import { servicePaths } from '../../game/shared/services'
import type { Fault } from '../faults'
import type { GameHost } from '../gameHost'
import { hostServices } from '../hosts/services'
import { messageInTraditional } from '../ownWords'
import { Params, parseAddress } from '../params'
import { failureReply, Refusal, Status } from '../refusal'
import { loginCentre, loginList } from './loginCentre'
import type { Service, Services, SlowService } from './service'
import { userCentre } from './userCentre'

const MAX_BODY = 1 << 20
/** Every edition asks for the list under a folder of its own. */
const loginListPath = /^(\/[\w-]+)?\/(center\/loginList|loginList\.php)$/

interface Found {
  name: string
  service: Service | SlowService
}

/** Answers the HTTP services; any other request goes on to `next`. */
export async function handleHttp(
  host: GameHost,
  req: IncomingMessage,
  res: ServerResponse,
  next: () => void,
): Promise<void> {
  const url = parseAddress(req.url)
  if (!url) return void res.writeHead(400).end()
  const found = findService(url.pathname)
  if (!found) return next()
  // A field given twice keeps its last value, and one in the body replaces its namesake in the
  // query.
  const fields = Object.fromEntries(url.searchParams)
  if (req.method === 'POST')
    Object.assign(fields, Object.fromEntries(new URLSearchParams(await readBody(req))))
  // Logged before any fault applies, so a request that is left hanging is still on record.
  const entry = host.log.add({ kind: 'http', name: found.name, params: fields })
  const fault = host.faults.take(found.name)
  if (fault?.kind === 'hang' || fault?.kind === 'blackHole') return
  if (fault?.kind === 'refuse' || fault?.kind === 'close') return void res.destroy()
  if (fault?.kind === 'delay') await new Promise((done) => setTimeout(done, fault.ms ?? 1000))
  const params = new Params(fields)
  // A `status` fault answers in place of the service, which then never runs; a `reply` fault
  // changes fields only after it has run.
  const reply = fault?.kind === 'status' ? failure(fault) : await answer(host, req, found.service, params)
  if (fault?.kind === 'reply') Object.assign(reply, fault.reply)
  entry.status = reply.s as number
  const message = JSON.stringify(reply)
  send(res, params.isTraditional ? messageInTraditional(message) : message, fault)
}

function findService(path: string): Found | undefined {
  if (loginListPath.test(path)) return { name: 'loginList', service: loginList }
  const bases: [string, Services][] = [
    [servicePaths.loginCentre, loginCentre],
    [servicePaths.userCentre, userCentre],
    [servicePaths.hosts, hostServices],
  ]
  for (const [base, services] of bases) {
    if (!path.startsWith(base)) continue
    const name = path.slice(base.length)
    // An unknown name under a known base gets a service that throws, so it is logged and answered
    // as a refusal instead of going on to `next`.
    const service = Object.hasOwn(services, name) ? services[name]! : unknownService(name)
    return { name, service }
  }
  return undefined
}

function unknownService(name: string): Service {
  return () => {
    throw new Refusal(Status.unknownRoute, '未知的服务：{name}', { name })
  }
}

async function answer(
  host: GameHost,
  req: IncomingMessage,
  service: Service | SlowService,
  params: Params,
): Promise<Record<string, unknown>> {
  const scheme = req.headers['x-forwarded-proto'] === 'https' || 'encrypted' in req.socket ? 'https' : 'http'
  const asked = req.headers.host ?? ''
  const hostAndPort = /^[\w.-]+(:\d+)?$|^\[[\da-f:]+\](:\d+)?$/i.test(asked) ? asked : 'localhost'
  // "localhost:5173" gives 5173; a host without a port gives 443 or 80 by its scheme.
  const port = /:(\d+)$/.exec(hostAndPort)?.[1] ?? (scheme === 'https' ? '443' : '80')
  try {
    const address = hostAndPort + host.settings.base
    // Holds one callback: a second `afterwards` in the same call replaces the first.
    let wait: (() => Promise<void>) | undefined
    const afterwards = (then: () => Promise<void>) => {
      wait = then
    }
    const from = req.socket.remoteAddress ?? ''
    const call = { host, params, origin: `${scheme}://${address}`, address, port, from, afterwards }
    const reply = { s: 0, ...(await host.act(() => service(call))) }
    host.tellOthers()
    // Awaited before the reply is returned, so a failure in it, such as a failed save, becomes a
    // failure reply.
    await wait?.()
    return reply
  } catch (error) {
    host.tellOthers()
    return failureReply(error, params.isTraditional)
  }
}

function failure(fault: Fault): Record<string, unknown> {
  return { s: fault.status ?? Status.failed, msg: fault.msg ?? '', ...(fault.mp && { mp: fault.mp }) }
}

function send(res: ServerResponse, text: string, fault?: Fault): void {
  const body = Buffer.from(fault?.kind === 'empty' ? '' : fault?.kind === 'garbage' ? '<html>x' : text)
  res.writeHead(fault?.kind === 'httpStatus' ? (fault.status ?? 503) : 200, {
    'Content-Type': 'application/json; charset=utf-8',
    'Content-Length': body.length,
    'Cache-Control': 'no-store',
  })
  // The header has promised the full length: of 101 bytes 50 go out, then the connection breaks.
  if (fault?.kind === 'drop') res.write(body.subarray(0, body.length >> 1), () => res.destroy())
  else res.end(body)
}

export async function readBody(req: IncomingMessage): Promise<string> {
  const chunks: Buffer[] = []
  let size = 0
  for await (const chunk of req as AsyncIterable<Buffer>) {
    size += chunk.length
    if (size > MAX_BODY) throw new Error('request too long')
    chunks.push(chunk)
  }
  // Decoded only as a whole, since a character's bytes may be split between two chunks.
  return Buffer.concat(chunks).toString('utf8')
}
