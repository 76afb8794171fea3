import type { TextElement } from '../../../engine/text/textElement'

/** What the strip under a fight asks of the chat, which keeps the log and puts itself here when it is loaded. */
export const fightLogPort = {
  load: async (): Promise<void> => {},
  records: (): readonly unknown[] => [],
  format: (_record: unknown): TextElement[] => [],
}
