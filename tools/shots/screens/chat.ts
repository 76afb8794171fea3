/*
 * Shows the chat window in several channels, filled with messages that no real player wrote. The
 * shared opener grows a player with a guild, lets an optional step prepare data, and then opens
 * the window on a channel. Lines from strangers are pushed through a server command, while letters
 * to friends go out as the player's own requests.
 */
import type { Page } from 'playwright'
import { ask, neighbours, openWindow } from '../inGame'
import { tapPage } from '../login'
import { command, goGrown, serverTime } from '../player'
import type { Screen } from '../screen'

declare const ombrel: any

const face = { sex: 1, skin: [1, 3, 4, 2, 4, 2, 0, 1, 3], cShow: 3, group: 1 }

const long = '昨夜襄阳城外一场大雨，我与三位兄弟在破庙里避了一宿，听得几位老镖师说起当年华山论剑的旧事，'

/**
 * The extra fields are spread last, so they can replace type and msg as well as add to them. The
 * system announcement relies on this to send type 2 with an object as its msg.
 */
const say = async (page: Page, uId: number, name: string, msg: string, more: object = {}) =>
  command(page, {
    push: {
      t: 'push.chat',
      d: { type: 1, uId, name, msg, time: await serverTime(page), lv: 42, ...face, ...more },
    },
  })

/** Neighbours are friends, and the player has written to two of them. */
async function befriend(page: Page): Promise<void> {
  const friends = await neighbours(page)
  await command(page, { player: { friends } })
  // The server's clock moves six seconds before each letter, so the two are not sent at the same
  // server time.
  for (const fId of friends.slice(0, 2)) {
    await command(page, { clock: { advance: 6000 } })
    await ask(page, 'c.d', { fId, msg: `${long}你说可好？` })
  }
}

/**
 * The preparation runs after the login, since it needs a player, and before the window opens, so
 * that the window finds the friends and letters there.
 */
const open =
  (name: string, channel: string, before?: (page: Page) => Promise<void>) => async (page: Page) => {
    await goGrown(page, name, 42, { guild: '青竹帮' })
    await before?.(page)
    await openWindow(page, 'openChat', channel)
    await page.waitForTimeout(3000)
  }

export const screens: Screen[] = [
  {
    name: 'chat-world',
    shows: 'ChatPanel',
    steps: async (page) => {
      await open('luohua', 'WORLD')(page)
      await say(page, 900001, '慕容秋', long.repeat(3))
      await say(page, 900002, '名字很长的一位大侠', '有人同去水寨么？', { guildName: '青竹帮' })
      // The player's own id and name come from the page's cache, so this message bears the same
      // uId as the player. Its text holds tags, which shows how the chat treats markup that
      // somebody types.
      const own = await page.evaluate(() => ombrel.cache.get('User.getInfo', 'i'))
      await say(page, own.uId, own.uNa, '稍候，<b>马上</b>便到。')
      await say(page, 0, '', '', {
        type: 2,
        mtype: 5,
        msg: { name: '陆听雪', reward: '惊鸿剑,1,8;寒铁重剑,2,7;流云心经残页,3,6;大还丹,12,5' },
      })
      await page.waitForTimeout(2500)
    },
  },
  { name: 'chat-guild', shows: 'ChatPanel', steps: open('jianzhu', 'GROUP') },
  {
    name: 'chat-friends',
    shows: 'ChatPanel',
    steps: open('haoyou', 'FRIEND', befriend),
  },
  {
    name: 'chat-menu',
    shows: 'ChatPanel',
    steps: async (page) => {
      await open('wenhou', 'WORLD')(page)
      // A fixed point in the page, not a named part: it must be moved if the layout of the
      // messages changes.
      await tapPage(page, 82, 360)
      await page.waitForTimeout(1000)
    },
  },
]
