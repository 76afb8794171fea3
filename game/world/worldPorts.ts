interface BossList {
  req(ids: number[]): Promise<void>
}

/** What the world asks of views and features that stand above it; they put theirs here. */
export const worldPorts = {
  /** The part of the home screen that the player looks at; nothing where no view says so. */
  currentModule: (): string => '',
  /** Bosses of the scenes that servers share: their lists know where each scene lies. */
  bossLists: {} as { practice?: BossList; heroLand?: BossList },
  /** What the player has reached with the weapon, and what there is for it; nothing where this build has no such view. */
  showWeaponDeeds: undefined as (() => void) | undefined,
}
