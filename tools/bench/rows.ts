/**
 * The two pieces of work that a row compares. Each call does the same amount; it may be called thousands of times.
 * Drawing goes on after its call returns: to count it whole, read a pixel back on both sides.
 */
export interface Contest {
  /**
   * A returned promise is awaited and its time counts; a call that returns nothing is not awaited,
   * which keeps short synchronous work free of that cost.
   */
  ours(): void | Promise<void>
  reference(): void | Promise<void>
  /**
   * Called once, after the last sample, and outside the measured time.
   */
  dispose?(): void
}

/**
 * Names have to be unique: Node hands the page only the name, and the page takes the first row
 * that bears it.
 */
export interface Row {
  /** What `npm run bench NAME` takes. */
  name: string
  title: string
  /** How many times the reference's time ours may take. */
  limit: number
  /**
   * Imported only in the page, when the row is measured; Node reads this same list just for names,
   * titles and limits. The setup runs once before the first sample, so its cost is not counted.
   */
  load: () => Promise<{ setup(): Contest | Promise<Contest> }>
}

/** One line for each row, such as
 *  { name: 'table', title: 'opening a 1.5 MB table', limit: 0.2, load: () => import('./rows/table') } */
export const ROWS: Row[] = [
  {
    name: 'frames',
    title: 'reading 10,000 socket frames of 1 KB',
    limit: 1.5,
    load: () => import('./rows/frames'),
  },
  {
    name: 'pictures',
    title: '5,000 moving pictures',
    limit: 1.1,
    load: () => import('./rows/pictures'),
  },
  {
    name: 'heads',
    title: '25 fighters in one layout change, their parts in the layers of the scene',
    limit: 1.7,
    // The limit leaves 70 % on top of the reference: 10 ms there allow 17 ms here.
    load: () => import('./rows/heads'),
  },
  {
    name: 'battle',
    title: 'a second of battle: 25 fighters, two blows each, and an ultimate',
    limit: 1.6,
    load: () => import('./rows/battle'),
  },
  {
    name: 'world-map',
    title: 'scrolling the map of the world with all bars around it',
    limit: 1.3,
    load: () => import('./rows/worldMap'),
  },
  {
    name: 'tower',
    title: 'scrolling a storey of the tower, against its pictures moved bare',
    limit: 1.7,
    load: () => import('./rows/tower'),
  },
  {
    name: 'table',
    title: 'opening an enciphered 1.5 MB table for one of its rows',
    limit: 0.2,
    // A limit below 1 demands a lead: if the reference takes 50 ms, ours may take 10 ms at most.
    load: () => import('./rows/table'),
  },
  {
    name: 'deltas',
    title: '10,000 deltas into a block of 2,000 records with ten listeners',
    limit: 1,
    // Ours may be as slow as the reference, but no slower.
    load: () => import('./rows/deltas'),
  },
  {
    name: 'labels',
    title: 'setting and measuring 300 labels',
    limit: 1,
    load: () => import('./rows/labels'),
  },
  {
    name: 'scroll-frame',
    title: 'a scroll frame of a list with 10,000 rows, against 100',
    limit: 1.1,
    // The reference is a shorter list, not another way of doing it: a hundred times the rows may
    // cost only a tenth more for each frame.
    load: () => import('./rows/scrollFrame'),
  },
  {
    name: 'list-fill',
    title: 'filling a list with 1,000 rows, then 100 scroll frames',
    limit: 0.2,
    load: () => import('./rows/listFill'),
  },
  {
    name: 'panel',
    title: 'opening and closing a panel of 100 skin parts',
    limit: 1.5,
    load: () => import('./rows/panel'),
  },
  {
    name: 'equipment',
    title: 'all badges about 300 pieces of equipment, against each power once and one sort',
    limit: 2,
    load: () => import('./rows/equipment'),
  },
  {
    name: 'item-cells',
    title: 'filling a bag with 200 items, then 100 scroll frames, against 20 items',
    limit: 1.3,
    // Again a matter of growth: ten times the items may take 1.3 times as long.
    load: () => import('./rows/itemCells'),
  },
  {
    name: 'item-fill',
    title: 'showing 60 item cells, against rows with nothing but their pictures and texts',
    limit: 1.5,
    load: () => import('./rows/itemFill'),
  },
  {
    name: 'head-list',
    title: 'a ranking of 200 composed heads and 100 scroll frames, against one picture for each',
    limit: 1.5,
    load: () => import('./rows/headList'),
  },
  {
    name: 'member-list',
    title: 'the 50 members of a guild and 100 scroll frames, against a ranking of as many',
    limit: 1.3,
    // Measured against another list of 50, so the limit covers only what a member's row costs
    // beyond a ranking's.
    load: () => import('./rows/memberList'),
  },
  {
    name: 'chat',
    title: '200 lines arriving in an open chat that holds 500',
    limit: 0.5,
    load: () => import('./rows/chat'),
  },
  {
    name: 'fighters',
    title: 'choosing who shows among 200 players, against sorting them once',
    limit: 5,
    // The single sort is a small yardstick, hence the high limit: if it takes 0.1 ms, the choice
    // may take 0.5 ms.
    load: () => import('./rows/fighters'),
  },
  {
    name: 'movies',
    title: '1,200 skeletal movies advanced and drawn',
    limit: 2,
    load: () => import('./rows/movies'),
  },
  {
    name: 'badges',
    title: 'one thing more in a bag of 300, with all badges, against a look at each',
    limit: 1,
    // One more thing, with all badges brought up to date, must not cost more than looking at each
    // thing once.
    load: () => import('./rows/badges'),
  },
]
