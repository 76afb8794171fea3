/*
 * Answers calls that come as JSON text in one `data` field, after checking that text against the
 * signature in `s`. `routeOf` picks module, method and parameters out of a call, and `answer`
 * finds the handler and runs it. A batch runs its calls in order and turns a failure inside
 * `answer` into that call's own reply.
 */
import { createHash } from 'node:crypto'
import { servicePaths } from '../../game/shared/services'
import { isRecord, Params, parseJson } from '../params'
import { badParam, failureReply, Refusal, Status } from '../refusal'
import type { Service, ServiceCall } from './service'

/** Calls by route over HTTP: "Module.method". */
const apiRoutes: Record<string, Service> = {
  'Server.getList': ({ host, origin, address, port }) => ({
    l: host.world.areas.map((area) => {
      const [wsHost] = address.split(':')
      return { ...area, api: origin + servicePaths.loginCentre, wsHost, wsPort: port }
    }),
  }),
}

/** One signed call, or with `m` a batch, answered as module → method → reply. */
export const apiService: Service = (call) => {
  const text = call.params.text('data', { max: 100_000 })
  const signature = createHash('md5')
    .update(text + call.host.settings.signingKey)
    .digest('hex')
  if (call.params.text('s').toLowerCase() !== signature) throw new Refusal(Status.badParams, '签名错误')
  let data: unknown
  try {
    data = parseJson(text)
  } catch {
    throw badParam('data')
  }
  if (call.params.int('m', 0) !== 1) return answer(call, data)
  // Without a prototype a module named "constructor" starts empty, where `??=` would otherwise
  // find an inherited function.
  const batch: Record<string, Record<string, object>> = Object.create(null)
  for (const one of Array.isArray(data) ? data : []) {
    // This check stands outside `answerOrFailure`, so one malformed entry refuses the whole batch,
    // while an unknown route fails alone.
    const { mod, method } = routeOf(one)
    batch[mod] ??= Object.create(null) as Record<string, object>
    // Of two calls to the same method the later reply replaces the earlier.
    batch[mod][method] = answerOrFailure(call, one)
  }
  return batch
}

function answerOrFailure(call: ServiceCall, data: unknown): object {
  try {
    return { s: 0, ...answer(call, data) }
  } catch (error) {
    return failureReply(error)
  }
}

function answer(call: ServiceCall, data: unknown): object | undefined {
  const { mod, method, p } = routeOf(data)
  const route = `${mod}.${method}`
  const handler = Object.hasOwn(apiRoutes, route) ? apiRoutes[route] : undefined
  if (!handler) throw new Refusal(Status.unknownRoute, '未知的请求：{route}', { route })
  return handler({ ...call, params: new Params(p) })
}

function routeOf(data: unknown): { mod: string; method: string; p: Record<string, unknown> } {
  if (!isRecord(data) || typeof data.mod !== 'string' || typeof data.do !== 'string') throw badParam('data')
  return { mod: data.mod, method: data.do, p: isRecord(data.p) ? data.p : {} }
}
