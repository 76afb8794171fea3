import { on } from './events'

type Class = new () => any

interface Controller {
  instance: any
  /** Handler name to method name. */
  handlers: Map<string, string>
}

const controllers = new Map<string, Controller>()
const notices = new WeakMap<object, Map<string, string>>()
let listening = false

/**
 * Makes the class answer the bus events "name.handler", which is how a button's notice in a skin reaches code. With
 * `all`, every own method whose name does not begin with "_" is a handler.
 */
export function controller(name: string, all = false): (type: Class, context?: unknown) => void {
  return (type) => {
    const instance = new type()
    const handlers = new Map(notices.get(type))
    if (all) for (const method of ownMethods(type)) handlers.set(method, method)
    controllers.set(name, { instance, handlers })
    if (!listening) on('*', dispatch)
    listening = true
  }
}

/** Makes the method a handler of its class's controller. */
export function notice(name?: string) {
  return (_method: unknown, context: ClassMethodDecoratorContext): void => {
    const method = String(context.name)
    context.addInitializer(function (this: any) {
      const own = notices.get(this.constructor) ?? new Map<string, string>()
      notices.set(this.constructor, own.set(name ?? method, method))
    })
  }
}

function ownMethods(type: Class): string[] {
  const members = Object.getOwnPropertyDescriptors(type.prototype) as Record<string, PropertyDescriptor>
  return Object.keys(members).filter(
    (name) => name !== 'constructor' && name[0] !== '_' && typeof members[name].value === 'function',
  )
}

function dispatch(event: string, ...args: unknown[]): void {
  if (!event.includes('.')) return
  const [name, handler] = event.split('.')
  const found = controllers.get(name)
  const method = found?.handlers.get(handler)
  if (method) found!.instance[method](...args)
}

/**
 * Makes a method decorator: reading the method gives it bound to its object, and a promise it returns never rejects;
 * the handler gets the failure. What the method throws at once passes through.
 */
export function createTryDecorator(handler?: ((error: any) => unknown) | null) {
  return <A extends unknown[], R>(method: (...args: A) => R, context: ClassMethodDecoratorContext) => {
    async function settle(result: R): Promise<Awaited<R> | undefined> {
      try {
        return await result
      } catch (error) {
        handler?.(error)
        return undefined
      }
    }
    function guarded(this: unknown, ...args: A): Promise<Awaited<R> | undefined> {
      return settle(method.apply(this, args))
    }
    context.addInitializer(function (this: any) {
      // A subclass may have put its own method in place of this one.
      if (this[context.name] !== guarded) return
      const bound = guarded.bind(this)
      Object.defineProperty(this, context.name, { get: () => bound, set: () => {}, configurable: true })
    })
    return guarded as any
  }
}
