import { fork } from 'node:child_process'
import { availableParallelism } from 'node:os'
import { fileURLToPath } from 'node:url'
import type { Skills } from './painter'

interface Order {
  work: [skill: keyof Skills, args: unknown[]]
  result: Promise<unknown>
  done(result: unknown): void
  fail(error: Error): void
}

interface Answer {
  result?: unknown
  fault?: string
}

const program = fileURLToPath(new URL('./painter.ts', import.meta.url))

/** Processes that draw, as many as there are cores: threads would wait for each other whenever they take memory. */
class Painters {
  private readonly orders = new Map<string, Order>()
  private readonly waiting: Order[] = []
  /** Each painter, with how he takes his next order while he has none. */
  private readonly crew = new Map<ReturnType<typeof fork>, (() => void) | undefined>()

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
    for (const painter of this.crew.keys()) painter.disconnect()
    this.crew.clear()
  }

  private take(name: string, work: Order['work']): Order {
    const order = { work } as Order
    const result = new Promise((done, fail) => Object.assign(order, { done, fail }))
    order.result = result.finally(() => this.orders.delete(name))
    this.orders.set(name, order)
    this.waiting.push(order)
    const idle = [...this.crew.values()].find(Boolean)
    if (idle) idle()
    else if (this.crew.size < availableParallelism()) this.hire()
    return order
  }

  private hire(): void {
    const painter = fork(program, { serialization: 'advanced' })
    let order: Order | undefined
    const next = () => {
      order = this.waiting.pop()
      this.crew.set(painter, order ? undefined : next)
      if (order) painter.send(order.work)
    }
    this.crew.set(painter, undefined)
    painter.on('message', ({ result, fault }: Answer) => {
      if (fault === undefined) order?.done(result)
      else order?.fail(new Error(fault))
      next()
    })
    // One who does not even begin takes an order along as well, or nobody would ever hear of it.
    painter.on('exit', () => {
      if (!this.crew.delete(painter)) return
      const lost = order ?? this.waiting.pop()
      lost?.fail(new Error('the painter ended'))
      if (this.waiting.length) this.hire()
    })
  }
}

export const painters = new Painters()
