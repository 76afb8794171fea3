/*
 * Brings the game to the lists of friends, enemies, killers and blocked people, to the boxes that
 * lie over them, and to the card of somebody met in the city. Each entry of `screens` pairs a view
 * name with steps that take a Playwright page. `openBox` runs the steps of `open` with the lists
 * filled before it shows its box, and `find` then works inside that box. `tapNeighbour` goes its
 * own way through the city.
 */
import type { Page } from 'playwright'
import { ask, neighbours, openWindow } from '../inGame'
import { jump } from '../maps'
import { closeBoxes, command, goGrown } from '../player'
import type { Screen } from '../screen'

declare const ombrel: any

/** Opens one of the screen's lists, with people in it or empty. */
const open = (name: string, tab: string, isFull: boolean) => async (page: Page) => {
  await goGrown(page, name, 42, isFull ? { set: { kill: 64 }, items: [[483, 3]] } : {})
  if (isFull) {
    // With six neighbours, the first three become friends, the last three applicants, and all six
    // enemies, so one person can stand in two lists. With three or fewer nobody is left to apply.
    const people = await neighbours(page)
    await command(page, {
      player: { friends: people.slice(0, 3), enemies: people, applications: people.slice(3) },
    })
    // The third neighbour is the last of the friends just set, so this has to follow the command,
    // and it counts on at least three neighbours.
    await ask(page, 'f.h', { fId: people[2] })
  }
  await openWindow(page, 'openNewFriend', tab)
  await page.waitForTimeout(4000)
}

/** A box over one of the lists. */
const openBox =
  (name: string, tab: string, source: string, box: string, then?: (page: Page) => Promise<void>) =>
  async (page: Page) => {
    await open(name, tab, true)(page)
    // The function runs in the browser and can't see this module's variables, so the path and the
    // class name travel as arguments. The class is picked from the loaded module by that name.
    await page.evaluate(
      async ([source, box]) => {
        const load = (from: string) => import(/* @vite-ignore */ from)
        const { UI } = await load('/framework/ui/ui.ts')
        const { [box!]: Box } = await load(source!)
        // A class with a static `show` opens itself; the others are built without arguments and
        // handed to the UI.
        if (Box.show) await Box.show()
        else UI.openBox(new Box())
      },
      [source, box],
    )
    await page.waitForTimeout(1500)
    await then?.(page)
  }

async function find(page: Page): Promise<void> {
  await page.evaluate(async () => {
    const load = (from: string) => import(/* @vite-ignore */ from)
    const { UI } = await load('/framework/ui/ui.ts')
    const { AddFriendBox } = await load('/game/ui/people/addFriendBox.ts')
    // The name to look for comes from the server's own answer, so the search is for somebody it
    // knows. An empty answer would throw here, before anything is typed.
    const { l } = await ombrel.getSocket().request({ route: 'c.a', p: {} })
    const box = UI.getUIComponent(AddFriendBox)
    box.input.text = l[0].name
    box.btn_find.dispatch('touchTap')
  })
  await page.waitForTimeout(1500)
}

/** Somebody who stands in the city was tapped. */
async function tapNeighbour(page: Page): Promise<void> {
  await goGrown(page, 'luzhishen', 60)
  await jump(page, 'city')
  await closeBoxes(page)
  await page.evaluate(async () => {
    const load = (from: string) => import(/* @vite-ignore */ from)
    const { UI } = await load('/framework/ui/ui.ts')
    const { CommonLookBox } = await load('/game/ui/people/lookBox.ts')
    const panel = UI.getUIComponent('FightPanel')
    // The first player in the panel's list who isn't the player himself; the card needs both his
    // full record and this list entry.
    const head = panel.playerList.find(({ id }: any) => id !== panel._myId)
    await CommonLookBox.show(panel.getPlayer(head.id), 'look', head)
  })
  await page.waitForTimeout(1500)
}

export const screens: Screen[] = [
  { name: 'friends', shows: 'NewFriendMainPanel', steps: open('chaijin', 'friend', true) },
  { name: 'friends-none', shows: 'NewFriendMainPanel', steps: open('lijun', 'friend', false) },
  { name: 'friends-enemies', shows: 'NewFriendMainPanel', steps: open('linchong', 'enemy', true) },
  { name: 'friends-killers', shows: 'NewFriendMainPanel', steps: open('yangzhi', 'killer', true) },
  { name: 'friends-blocked', shows: 'NewFriendMainPanel', steps: open('gaoqiu', 'blacklist', true) },
  {
    name: 'friends-find',
    shows: 'AddFriendBox',
    steps: openBox('songwan', 'friend', '/game/ui/people/addFriendBox.ts', 'AddFriendBox', find),
  },
  {
    name: 'friends-applications',
    shows: 'FriendApplyPanel',
    steps: openBox('duqian', 'friend', '/game/features/newfriend/applyPanel.ts', 'FriendApplyPanel'),
  },
  {
    name: 'friends-deaths',
    shows: 'KillRecordBox',
    steps: openBox('wanglun', 'enemy', '/game/ui/feuds/killRecordBox.ts', 'KillRecordBox'),
  },
  {
    name: 'friends-atone',
    shows: 'KillValueReduceBox',
    steps: openBox('zhugui', 'killer', '/game/ui/feuds/killValueReduceBox.ts', 'KillValueReduceBox'),
  },
  { name: 'city-card', shows: 'CommonLookBox', steps: tapNeighbour },
]
