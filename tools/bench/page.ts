import { type Contest, ROWS } from './rows'

export interface Times {
  ours: number
  reference: number
}

declare global {
  interface Window {
    measure?: (name: string) => Promise<Times>
  }
}

type Side = 'ours' | 'reference'

/**
 * Long enough for the page's coarse clock and several calls, short enough that noise strikes both sides alike and that little
 * waits for the graphics card.
 */
const SAMPLE_MS = 5
const WARM_MS = 500
const ROW_MS = 4000
const [LEAST, MOST] = [9, 301]

async function time(contest: Contest, side: Side, calls: number): Promise<number> {
  const begin = performance.now()
  for (let i = 0; i < calls; i++) {
    const pending = contest[side]()
    if (pending) await pending
  }
  return performance.now() - begin
}

/** Warms a side up and finds how many calls fill one sample, going by the quickest: a disturbed one would say too few. */
async function callsFor(contest: Contest, side: Side): Promise<number> {
  let calls = 1
  let quickest = Infinity
  const end = performance.now() + WARM_MS
  for (let round = 0; round < 4 || (round < 100 && performance.now() < end); round++) {
    await breathe()
    const spent = await time(contest, side, calls)
    // Too short for the clock.
    if (spent < 1) calls *= 4
    else {
      quickest = Math.min(quickest, spent / calls)
      calls = Math.ceil(SAMPLE_MS / quickest)
    }
  }
  return calls
}

/** Other programs on the machine only ever add time, and not to both sides alike: the quicker samples tell more. */
const quartile = (values: number[]) => values.sort((a, b) => a - b)[values.length >> 2]
/** What was sent to the graphics card piles up until the page has a frame, and sending more takes ever longer. */
const breathe = () => new Promise((done) => requestAnimationFrame(() => setTimeout(done)))

window.measure = async (name) => {
  const { setup } = await ROWS.find((row) => row.name === name)!.load()
  const contest = await setup()
  // As many of both: the first one after a pause takes longer.
  const calls = Math.max(await callsFor(contest, 'ours'), await callsFor(contest, 'reference'))
  const samples: Record<Side, number[]> = { ours: [], reference: [] }
  const end = performance.now() + ROW_MS
  for (let round = 0; round < LEAST || (round < MOST && performance.now() < end); round++) {
    // Taking turns at going first, since the second one inherits the other's rubbish to collect.
    const order: Side[] = round % 2 ? ['ours', 'reference'] : ['reference', 'ours']
    for (const side of order) {
      await breathe()
      samples[side].push((await time(contest, side, calls)) / calls)
    }
  }
  contest.dispose?.()
  return { ours: quartile(samples.ours), reference: quartile(samples.reference) }
}
