/*
 * Turns routes or plain addresses into one HTTP call, and its answer into a reply or a NetError. A
 * call is read, signed, shown to the network hooks, offered to the monitor and, if that has no
 * answer, sent; the raw answer is then parsed, its status judged and its content kept in the
 * cache. One HttpEntry goes with the call through hooks and monitor and gets its request and
 * response filled in on the way. A failure on that path is told to onError and onComplete before
 * the promise rejects.
 */
import { md5 } from '@noble/hashes/legacy.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'
import { Event } from '../../engine/events/event'
import { guard } from '../../engine/events/failures'
import { HttpRequest } from '../../engine/net/httpRequest'
import { type CacheDelta, cache } from '../data/cache'
import {
  type HttpEntry,
  hooks,
  invokeHookAsync,
  type RequestOptions,
  tellNetworkHooks,
} from '../runtime/hooks'
import { netStatus } from './errorTexts'
import { httputil } from './httputil'
import { isSuccess, type MessageParams, NetError } from './netError'
import { trace } from './trace'

/** What every answer of the services carries beside its own fields. */
export interface Envelope {
  s?: number
  msg?: string
  mp?: MessageParams
  /** Changes to cached blocks. */
  c?: CacheDelta
}

/** An answer whose own fields nobody has named. */
export interface Reply extends Envelope {
  [field: string]: any
}

type Query = Record<string, unknown>

/**
 * One item of a call. `p` travels with `route` and is ignored without it; `url` replaces the
 * address set in httputil.
 */
export interface RouteRecord {
  route?: string
  url?: string
  query?: Query
  p?: Record<string, unknown>
}

export type Route = string | RouteRecord

interface RouteData {
  mod: string
  do: string
  p?: Record<string, unknown>
}

interface Call {
  url: string
  query: Query
  data?: RouteData | RouteData[]
}

const webAddress = /^https?:/i
let calls = 0

/** Calls a service: routes of the game's own API, or any address. */
export async function request<T = any>(
  routes: Route | Route[],
  options: RequestOptions = {},
): Promise<T & Reply> {
  // Made before the routes are read, so that the hooks have an entry to be told about even when a
  // route is illegal. In that case they hear onError without an onRequest before it.
  const entry: HttpEntry = { httpIdx: ++calls, request: { url: '', query: {}, opts: { ...options } } }
  try {
    const call = readRoutes(routes)
    entry.request = {
      url: call.url,
      data: call.data,
      query: { ...call.query },
      opts: entry.request.opts,
    }
    const isPost = options.method?.toUpperCase() === 'POST'
    // Signed before the hooks run: what is sent comes from `call` and `fields`, so a hook that
    // changes the entry does not change the request.
    const fields = sign(call)
    tellNetworkHooks('onRequest', entry)

    const raw = (await askMonitor(entry)) ?? (await send(call, fields, isPost, options))
    const reply = read(raw, call, entry)
    const { status, msg, mp } = entry.response as Outcome
    // Thrown before keep, so a refused reply leaves the cache untouched. For a batch, one failure
    // is enough to keep nothing of it.
    if (options.checkStatus !== false && !isSuccess(status))
      throw new NetError(status as number, msg, mp).setUrl(call.url, call.data)
    keep(reply, call, options)

    tellNetworkHooks('onResponse', entry, reply)
    tellNetworkHooks('onComplete', entry, reply)
    // Whatever falsy value the chain ends with, the caller gets the reply itself.
    return (await invokeHookAsync(hooks.network, 'onChain', entry, reply)) || reply
  } catch (error) {
    tellNetworkHooks('onError', entry, error)
    tellNetworkHooks('onComplete', entry, error)
    throw error
  }
}

/** Calls an address that is no route of the API, whatever status it answers. */
export function requestUrl<T = any>(url: Route, options: RequestOptions = {}): Promise<T & Reply> {
  // The caller's options come last and can override both defaults. As they stand, a `query` is not
  // added to a GET address.
  return request<T>(url, { checkStatus: false, autoAppendQuery: false, ...options })
}

/** The cached reply of a route, which is asked for when there is none. */
export async function requestCache<T = any>(route: string, callback?: (reply: T) => void): Promise<T> {
  if (cache.has(route)) return cache.get(route)
  // The cache option makes keepOne store the reply under the route's name, where the next call
  // finds it.
  const reply = await request<T>(route, { cache: true })
  if (reply) callback?.(reply)
  return reply
}

/**
 * Folds the items into one call: routes are collected in order, while for `url` and `query` the
 * last item that names one wins.
 */
function readRoutes(routes: Route | Route[]): Call {
  const list = Array.isArray(routes) ? routes : [routes]
  const data: RouteData[] = []
  let query: Query | undefined
  let url: string | undefined
  for (const item of list) {
    const record =
      typeof item === 'string' ? (webAddress.test(item) ? { url: item } : { route: item }) : (item ?? {})
    if (record.url !== undefined) {
      if (!webAddress.test(record.url)) throw new NetError(netStatus.illegalUrl).setUrl(String(record.url))
      url = record.url
    }
    if (record.route !== undefined) data.push(routeData(record.route, record.p))
    query = record.query ?? query
  }
  url ??= httputil.getUrl()
  // Without any address the page itself would answer.
  if (!webAddress.test(url)) throw new NetError(netStatus.illegalUrl).setUrl(url)
  // Several routes travel without any query of their own. With no route at all, `data` is
  // undefined and the call goes out unsigned.
  return {
    url,
    query: data.length > 1 ? {} : { ...query },
    data: data.length > 1 ? data : data[0],
  }
}

function routeData(route: string, p?: Record<string, unknown>): RouteData {
  const [mod, method] = route.split('.')
  if (method === undefined) throw new NetError(netStatus.illegalRoute).setRoute(route)
  return p ? { mod, do: method, p } : { mod, do: method }
}

/** The digest covers exactly the text that travels, so the text is made once. */
function sign({ query, data }: Call): Query {
  if (!data) return query
  const text = JSON.stringify(data)
  // The digest is over the unescaped JSON, so escaping comes after it. Being spread first, a
  // caller's own `s` or `data` gives way to the ones made here; `m` marks a list of routes.
  return {
    ...query,
    s: bytesToHex(md5(utf8ToBytes(text + httputil.getSecurityKey()))),
    ...(Array.isArray(data) && { m: 1 }),
    data: encodeURIComponent(text),
  }
}

async function askMonitor(entry: HttpEntry): Promise<unknown> {
  const answer = await httputil.getMonitor()?.(entry)
  // False, 0, null, an empty text and the text 'false' all become undefined, which lets request go
  // on to the network.
  return answer && answer !== 'false' ? answer : undefined
}

/** Callers escape their own values where they need it; only what is added here is escaped here. */
function send(
  { url, data }: Call,
  fields: Query,
  isPost: boolean,
  options: RequestOptions,
): Promise<unknown> {
  const query = Object.entries(fields)
    .map(([name, value]) => `${name}=${value}`)
    .join('&')
  // A POST carries the fields in its body and leaves the address as it is, whatever
  // autoAppendQuery says.
  const address = !isPost && query && options.autoAppendQuery !== false ? appendQuery(url, query) : url
  trace('HTTP:REQ:URL', address)
  if (data) trace('HTTP:REQ:DATA', data)

  return new Promise((resolve, reject) => {
    const http = new HttpRequest()
    http.responseType = 'text'
    http.addEventListener(Event.COMPLETE, () => resolve(http.response))
    http.addEventListener(Event.IO_ERROR, () => reject(new NetError(netStatus.ioError).setUrl(url, data)))
    http.open(address, isPost ? 'POST' : 'GET')
    http.send(isPost ? query : undefined)
  })
}

/**
 * Joins with what the address still lacks: x gets ?a=1, x? gets a=1, and x?b=2 gets &a=1.
 */
export function appendQuery(url: string, query: string): string {
  return url + (url.endsWith('?') ? '' : url.includes('?') ? '&' : '?') + query
}

interface Outcome {
  data: unknown
  status: unknown
  msg?: string
  mp?: MessageParams
}

function read(raw: unknown, call: Call, entry: HttpEntry): any {
  try {
    const reply: any = typeof raw === 'string' ? JSON.parse(raw) : raw
    trace('HTTP:RESP:', reply)
    // Stays inside the try: the text null is valid JSON, but taking fields from it throws, and so
    // it too is reported as illegal JSON.
    const { s: status, msg, mp } = Array.isArray(call.data) ? failureOf(reply) : reply
    entry.response = { data: reply, status, msg, mp } satisfies Outcome
    return reply
  } catch {
    throw new NetError(netStatus.illegalJson).setUrl(call.url, call.data)
  }
}

/** The first failure of the last module that has one speaks for the whole batch. */
function failureOf(batch: Record<string, Record<string, Reply>>): Reply {
  const failures = Object.values(batch)
    .map((methods) => Object.values(methods).find((reply) => !isSuccess(reply.s)))
    .filter((reply) => reply !== undefined)
  // A batch without failures, even an empty one, counts as success.
  return failures.at(-1) ?? { s: 0 }
}

/**
 * A batch reply is nested by module and method, so {"A":{"x":…}} is kept as A.x. A call without a
 * route has no name to be kept under.
 */
function keep(reply: any, { data }: Call, options: RequestOptions): void {
  if (Array.isArray(data))
    for (const [mod, methods] of Object.entries<Record<string, Reply>>(reply))
      for (const [method, each] of Object.entries(methods)) keepOne(`${mod}.${method}`, each, options)
  else if (data) keepOne(`${data.mod}.${data.do}`, reply, options)
}

function keepOne(key: string, reply: Reply, options: RequestOptions): void {
  if (options.cache) guard(() => cache.set(key, reply))
  // Changes to cached blocks are applied even when the reply itself is not to be cached.
  guard(() => cache.update(reply.c))
}
