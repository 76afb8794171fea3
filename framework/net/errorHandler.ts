import { IOErrorEvent } from '../../engine/events/event'
import { ResourceError } from '../../engine/resource/resourceError'
import { createTryDecorator } from '../runtime/controllers'
import { is } from '../runtime/is'
import { netStatus } from './errorTexts'
import { formatMPMsg, type MessageParams, NetError } from './netError'
import { ports } from './ports'

export type MiniGameRuntime = 'xiaoyouxi' | 'baiduxyx'

/** The one form in which every failure reaches the game. */
export class OmbrelError extends Error {
  /** The route of the failed request. */
  info?: string
  errorType?: MiniGameRuntime

  constructor(
    readonly status: number | undefined,
    message: string,
    stack?: string,
  ) {
    super(message)
    if (stack) this.stack = stack
  }
}

/** Deals with an error and says whether it did; a silent one must not be shown. */
export type ErrorSink = (error: OmbrelError, silent: boolean) => unknown

interface ReplyError {
  s: number
  msg?: string
  mp?: MessageParams
}

interface MiniGameError {
  errCode: number
  errMsg?: string
}

let sink: ErrorSink | null = null

export function isCodeErr(value: unknown): value is ReplyError {
  return hasField(value, 's')
}

export function isMinigameErr(value: unknown): value is MiniGameError {
  return hasField(value, 'errCode')
}

/** Whatever shape a failure came in; nothing for values that are none. */
export function formatError(value: unknown): OmbrelError | undefined {
  if (typeof value === 'string') return new OmbrelError(undefined, value)
  if (value instanceof NetError) {
    const error = new OmbrelError(
      value.status,
      (value.message ?? '') + (value.url ? `\nURL:${value.url}` : ''),
      value.stack,
    )
    if (value.route) error.info = value.route
    return error
  }
  if (value instanceof OmbrelError) return value
  if (value instanceof IOErrorEvent) return new OmbrelError(undefined, 'ioError')
  if (value instanceof ResourceError) return new OmbrelError(netStatus.ioError, value.message, value.stack)
  if (value instanceof Error)
    return new OmbrelError((value as { status?: number }).status, value.message, value.stack)
  if (isCodeErr(value))
    return new OmbrelError(value.s, formatMPMsg(value.msg || `error code:${value.s}`, value.mp))
  if (hasField(value, 'err')) return new OmbrelError(value.err as number, `err code:${value.err}`)
  if (isMinigameErr(value)) {
    const error = new OmbrelError(value.errCode, value.errMsg || `error code:${value.errCode}`)
    error.errorType = is.wx() ? 'xiaoyouxi' : is.baidu() ? 'baiduxyx' : undefined
    return error
  }
  return undefined
}

/** Given a function, makes it the sink of all errors; given a failure, hands it there or shows it. */
export function errorHandler(value: ErrorSink): void
export function errorHandler(value: unknown, silent?: boolean): boolean
export function errorHandler(value: unknown, silent = false): boolean | undefined {
  if (typeof value === 'function') {
    sink = value as ErrorSink
    return undefined
  }
  const error = formatError(value)
  if (sink && error) return !!sink(error, silent)
  if (error?.message && !silent) ports.showTooltip(error.message)
  return false
}

/** Method decorator: a failing promise goes to the error handler, and the caller's resolves with nothing. */
export const tryAsync = createTryDecorator((error: unknown) => errorHandler(error))

function hasField<K extends string>(value: unknown, name: K): value is Record<K, unknown> {
  return typeof value === 'object' && value !== null && Object.hasOwn(value, name)
}
