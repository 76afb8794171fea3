/** What the login centre announces. */
export interface Notice {
  /** 1 about the game, 2 about an update, 3 about an event; some services send texts. */
  type: number | string
  sort: number
  /** The category of an event. */
  icon?: string
  title: string
  content: string
}

export interface NoticeTab {
  gtype: number
  name: string
  text: string
  /** The picture behind the tab's entries. */
  icon: string
  content: Notice[]
  sort?: number
}

const bySort = (a: { sort?: number }, b: { sort?: number }) => (a.sort ?? 0) - (b.sort ?? 0)
const wholeNumber = /^(0|[1-9]\d*)$/

/** Updates first, then each kind of event by its most urgent entry, then the game itself. */
export function noticeTabs(notices: readonly Notice[]): NoticeTab[] {
  const ofType = (type: number) => notices.filter((notice) => Number(notice.type) === type).sort(bySort)
  const [game, updates, events] = [1, 2, 3].map(ofType)
  const tabs: Omit<NoticeTab, 'name'>[] = []
  if (updates.length)
    tabs.push({ gtype: 2, text: 'common@tab_gg2', icon: 'bg_notice_1_png', content: updates })
  tabs.push(...eventTabs(events, notices))
  if (game.length) tabs.push({ gtype: 1, text: 'common@tab_gg1', icon: 'bg_notice_2_png', content: game })
  return tabs.map((tab, at) => ({ ...tab, name: `tab${at}` }))
}

function eventTabs(events: Notice[], order: readonly Notice[]): Omit<NoticeTab, 'name'>[] {
  return categories(order.filter((notice) => events.includes(notice)))
    .map((icon) => {
      const content = events.filter((notice) => String(notice.icon) === icon)
      const picture = `box_notice_${icon}_png`
      return { gtype: 3, text: `common@${icon}`, icon: picture, content, sort: content[0].sort }
    })
    .sort(bySort)
}

/** In the order of the list, numbered categories before the others. */
function categories(events: Notice[]): string[] {
  const names = [...new Set(events.map(({ icon }) => String(icon)))]
  const numbers = names.filter((name) => wholeNumber.test(name)).sort((a, b) => Number(a) - Number(b))
  return [...numbers, ...names.filter((name) => !wholeNumber.test(name))]
}
