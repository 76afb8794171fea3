/** A template of what the game itself says in the chat, in letters and in records of fights. */
export interface SystemInfoRow {
  id: number
  title?: string
  desc: string
  /** 1 system, 2 adventure, 3 guild, 4 help, 5 several servers, 6 notice. */
  systemTitle: number
  /** 1 and 3 also run across the screen. */
  show: number
}

declare module '../../../framework/data/tables' {
  interface ConfigTables {
    system_info: SystemInfoRow
  }
}
