/*
 * Checks how `ViewState` makes, shows, hides and ends the pages behind a tab bar. Each page writes
 * its life into a shared `log`, and `heard` lets pending work finish before it returns and empties
 * that log, so every expectation covers only what happened since the previous one.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import '../../../framework/ombrel'
import type { Stage } from '../../../engine/display/stage'
import { newTestStage } from '../../../engine/display/testStage'
import { Event } from '../../../engine/events/event'
import { runFrame } from '../../../engine/time/frame'
import { Group } from '../../../engine/ui/group'
import { errorHandler } from '../../../framework/net/errorHandler'
import { TabBar } from '../../../framework/ui/widgets/lists'
import { TabPage, ViewState, type ViewStateEntry } from './tabHost'

const log: string[] = []

class Page extends TabPage {
  constructor(private readonly title: string) {
    super()
    log.push(`new ${title}`)
  }
  override onActive(): void {
    log.push(`show ${this.title}`)
  }
  override onDeactive(): void {
    log.push(`hide ${this.title}`)
  }
  override dispose(): void {
    log.push(`end ${this.title}`)
  }
}

/**
 * The name also goes to the page's constructor as its title, which is how log lines can be told
 * apart.
 */
const entry = (name: string, more?: Partial<ViewStateEntry>): ViewStateEntry => ({
  name,
  type: Page,
  args: [name],
  ...more,
})

let stage: Stage
let tab: TabBar
let container: Group
let host: ViewState

type Options = Partial<ConstructorParameters<typeof ViewState>[0]>

function open(array: ViewStateEntry[], options?: Options): ViewState {
  // Kept in `host` so that `afterEach` can end it; tests that dispose it themselves therefore
  // dispose it twice.
  host = new ViewState({ tab, container, array, ...options })
  return host
}

/** What has happened since the last question. */
async function heard(): Promise<string[]> {
  // The timeout lets settled promises run their handlers, and the frames then run what was put off
  // until later.
  await new Promise((resolve) => setTimeout(resolve))
  for (let i = 0; i < 3; i++) runFrame(false)
  return log.splice(0)
}

function tap(index: number): void {
  tab.selectedIndex = index
  tab.dispatch(Event.CHANGE)
}

beforeAll(async () => {
  stage = await newTestStage()
  errorHandler(() => true)
})
beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  tab = stage.root.addChild(new TabBar())
  container = stage.root.addChild(Object.assign(new Group(), { width: 600, height: 800 }))
  log.length = 0
})
afterEach(() => {
  host.dispose()
  stage.root.removeChildren()
})

test('pages are made when they are first chosen, kept, and end with their host', async () => {
  open([entry('bag'), entry('gems')], { defaultSelectName: 'gems', height: 0 })
  // Height 0 gives the page the container's 800, and a page just made is not told that it is
  // shown.
  expect([await heard(), host.getView('bag'), host.getView('gems')?.height]).toEqual([
    ['new gems'],
    undefined,
    800,
  ])
  tap(0)
  expect([await heard(), host.getView('gems')?.visible]).toEqual([['new bag', 'hide gems'], false])
  host.selectByName('gems')
  // An unknown name changes nothing: 'gems' stays selected.
  host.selectByName('nothing')
  expect([await heard(), host.curSelect?.name]).toEqual([['show gems', 'hide bag'], 'gems'])
  host.dispose()
  // Pages end in the order they were made, and 'bag' hears of hiding again although it was hidden
  // already.
  expect([await heard(), container.numChildren]).toEqual([
    ['hide gems', 'end gems', 'hide bag', 'end bag'],
    0,
  ])
})

test('some hosts want every page to hear of every choice', async () => {
  open([entry('bag'), entry('gems')], { customSwitchView: true })
  tap(1)
  // Choosing the open tab again still tells both pages, which gives the last two entries.
  host.selectByName('gems')
  expect(await heard()).toEqual([
    'new bag',
    'show bag',
    'new gems',
    'hide bag',
    'show gems',
    'hide bag',
    'show gems',
  ])
})

test('a refused choice leaves the player where they are', async () => {
  const onSelect = vi.fn((name) => name !== 'gems')
  open([entry('bag'), entry('gems', { funKey: 5, clickStat: 7 })], { onSelect })
  tap(1)
  // The refused page is not even made, and the bar goes back from 1 to 0.
  expect([await heard(), tab.selectedIndex]).toEqual([['new bag'], 0])
  expect(onSelect.mock.calls).toEqual([
    ['bag', undefined, undefined],
    ['gems', 5, 7],
  ])
})

test('a page that comes late gives way to what was chosen since, and to the end of its host', async () => {
  const arrivals: (() => void)[] = []
  const late = () => new Promise<void>((resolve) => arrivals.push(resolve))
  open([entry('bag'), entry('shop', { async: late }), entry('gems')])
  tap(1)
  tap(2)
  // The shop arrives after 'gems' was chosen, so it is never made.
  arrivals[0]()
  expect(await heard()).toEqual(['new bag', 'new gems', 'hide bag'])
  // Asks for the shop anew, which adds a second entry to `arrivals`; until it comes, the tab is
  // already 1 and 'gems' is not hidden.
  tap(1)
  expect([await heard(), tab.selectedIndex]).toEqual([[], 1])
  host.dispose()
  arrivals[1]()
  expect((await heard()).includes('new shop')).toBe(false)
})

test('a page that cannot come brings the former one back, and may be asked for again', async () => {
  const failing = vi.fn(() => Promise.reject(new Error('lost')))
  open([entry('shop', { async: failing }), entry('bag')])
  // With no former page to return to, no tab stays selected.
  expect([await heard(), tab.selectedIndex]).toEqual([[], -1])
  tap(1)
  tap(0)
  // The second failure leads back to 'bag' at index 1, which was never hidden meanwhile.
  expect([await heard(), tab.selectedIndex, host.getView('bag')?.visible]).toEqual([['new bag'], 1, true])
})
