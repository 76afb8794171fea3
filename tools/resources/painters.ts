import { fork } from 'node:child_process'
import { availableParallelism } from 'node:os'
import type { Skills } from './painter'
import { root } from './places'

interface Order {
  work: [skill: keyof Skills, args: unknown[]]
  result: Promise<unknown>
  /** A painter ended over it. */
  wasLost?: boolean
  done(result: unknown): void
  fail(error: Error): void
}

interface Answer {
  result?: unknown
  fault?: string
}

/** Processes that draw: threads would wait for each other whenever they take memory. */
export class Painters {
  private readonly orders = new Map<string, Order>()
  private readonly waiting: Order[] = []
  /** Each painter, with how he takes his next order while he has none. */
  private readonly crew = new Map<ReturnType<typeof fork>, (() => void) | undefined>()

  constructor(public most: number) {}

  /** They take a second to begin: it can pass before they are asked. */
  gather(orders: number): void {
    while (this.crew.size < Math.min(orders, this.most)) this.hire()
  }

  /** What is asked for last is done first, also when it was asked for before. */
  ask<Skill extends keyof Skills>(
    skill: Skill,
    ...args: Parameters<Skills[Skill]>
  ): ReturnType<Skills[Skill]> {
    const name = JSON.stringify([skill, args])
    const known = this.orders.get(name)
    const at = known ? this.waiting.indexOf(known) : -1
    if (at >= 0) this.waiting.push(...this.waiting.splice(at, 1))
    return (known ?? this.take(name, [skill, args])).result as ReturnType<Skills[Skill]>
  }

  /** The last order is done. */
  dismiss(): void {
    for (const painter of this.crew.keys()) if (painter.connected) painter.disconnect()
    this.crew.clear()
  }

  private take(name: string, work: Order['work']): Order {
    const order = { work } as Order
    const result = new Promise((done, fail) => Object.assign(order, { done, fail }))
    order.result = result.finally(() => this.orders.delete(name))
    this.orders.set(name, order)
    this.wait(order)
    return order
  }

  private wait(order: Order): void {
    this.waiting.push(order)
    this.gather(this.orders.size)
    // More may be asked for in the same breath, and that would come first.
    setImmediate(() => [...this.crew.values()].find(Boolean)?.())
  }

  private hire(): void {
    const painter = fork('tools/resources/painter.ts', {
      cwd: root,
      execArgv: ['--import', 'tsx'],
      serialization: 'advanced',
    })
    let hasBegun = false
    let order: Order | undefined
    const next = () => {
      order = this.waiting.pop()
      this.crew.set(painter, order ? undefined : next)
      // What does not reach him is given to another one when he has ended.
      if (order) painter.send(order.work, () => {})
    }
    this.crew.set(painter, undefined)
    painter.on('message', ({ result, fault }: Answer) => {
      hasBegun = true
      if (fault === undefined) order?.done(result)
      else order?.fail(new Error(fault))
      next()
    })
    painter.on('exit', () => {
      if (!this.crew.delete(painter)) return
      if (!hasBegun) throw new Error('The painters cannot begin, see above.')
      // Memory may have been short: another one tries it once more.
      if (order?.wasLost) order.fail(new Error('the painter ended'))
      else if (order) this.wait(Object.assign(order, { wasLost: true }))
    })
  }
}

export const painters = new Painters(availableParallelism())
