import { PropId } from '../propIds'

/** What members may give once a day. */
export interface DonationRow {
  id: number
  /** Of its picture. */
  icon: number
  name: string
  /** The price, and what is taken in its place from whoever has it: "1066~1". */
  propId: number
  num: number
  cost: string
  /** What the guild has of it, and the member himself. */
  guildTreasure: number
  exp: number
  contribution: number
}

declare module '../../../framework/data/tables' {
  interface ConfigTables {
    brother_contract_build: DonationRow
  }
}

const token = `${PropId.buildToken}~1`

export const donations: Record<number, DonationRow> = {
  1: {
    id: 1,
    icon: 1,
    name: '铜钱',
    propId: PropId.sc,
    num: 5000,
    cost: '',
    guildTreasure: 100,
    exp: 10,
    contribution: 40,
  },
  2: {
    id: 2,
    icon: 2,
    name: '元宝',
    propId: PropId.gc,
    num: 50,
    cost: token,
    guildTreasure: 300,
    exp: 30,
    contribution: 120,
  },
  3: {
    id: 3,
    icon: 3,
    name: '倾囊',
    propId: PropId.gc,
    num: 200,
    cost: token,
    guildTreasure: 1000,
    exp: 100,
    contribution: 400,
  },
}
