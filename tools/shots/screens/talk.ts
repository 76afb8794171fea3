/*
 * Lets characters speak by calling a named function of a game module inside the page, once a grown
 * player is there. Some screens use ready talks from the sect menus; the others hand over a plot
 * of a single line made by `story`.
 */
import type { Page } from 'playwright'
import { goGrown } from '../player'
import type { Screen } from '../screen'

/** Somebody speaks: a function of one of the game's modules does it. */
const speak =
  (name: string, source: string, call: string, ...args: unknown[]) =>
  async (page: Page): Promise<void> => {
    await goGrown(page, name, 42)
    await page.evaluate(
      async ([source, call, args]) => (await import(/* @vite-ignore */ source))[call](...args),
      [source, call, args] as const,
    )
    await page.waitForTimeout(3000)
  }

const menus = '/game/world/talk/sectMenus.ts'
/**
 * `jumpTo` points to the only line, `pid` 1. The given line is spread last and may replace the
 * defaults: talk-choice turns `nextPid` into '0|0|0', one entry for each of its three options.
 */
const story = (line: object) => ({ jumpTo: 1, plot: [{ pid: 1, nextPid: 0, ...line }] })

export const screens: Screen[] = [
  { name: 'talk', shows: 'TalkPanel', steps: speak('qingxu', menus, 'talkToZhangMen', 2) },
  {
    name: 'talk-low',
    shows: 'TalkPanel',
    steps: speak('jingxuan', menus, 'talkToZhangMen', 3),
    size: [750, 1000],
  },
  {
    name: 'talk-tall',
    shows: 'TalkPanel',
    steps: speak('kongming', menus, 'talkToDaShiXiong', 4),
    size: [750, 1624],
  },
  {
    name: 'talk-choice',
    shows: 'TalkPanel',
    steps: speak(
      'baixiao',
      '/game/ui/talk/plot.ts',
      'plotToNpc',
      story({
        type: 2,
        role: 2,
        npc: 30,
        name: '说榜先生',
        text: '少侠初到襄阳，可知江湖六派各有所长？少林刚猛，武当绵柔，峨眉灵动，丐帮豪烈，昆仑凌厉，唐门诡谲。',
        nextPid: '0|0|0',
        option: '请先生细说六派来历|晚辈另有要事|先生为何在此',
      }),
    ),
  },
  {
    name: 'talk-self',
    shows: 'TalkPanel',
    steps: speak(
      'woziji',
      '/game/ui/talk/plot.ts',
      'plotToNpc',
      story({ role: 1, text: '江湖路远，不如先寻一处师门。' }),
    ),
  },
  {
    name: 'talk-aside',
    shows: 'TalkPanel',
    steps: speak(
      'xueye',
      '/game/ui/talk/plot.ts',
      'plotToNpc',
      story({ role: 0, text: '那一夜，风雪满楼。山门外来了一个背剑的少年。' }),
    ),
  },
]
