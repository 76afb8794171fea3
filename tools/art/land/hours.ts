/** The light that a scene is painted in. */
export interface Hour {
  sky: [top: string, middle: string, foot: string]
  /** Ink of the farthest and of the nearest things; what lies between is mixed from both. */
  far: string
  near: string
  mist: string
  /** Sun or moon, placed on the 750 × 1668 sheet. */
  disc: { colour: string; glow: string; reach: number; x: number; y: number; size: number }
  /** Lanterns and windows burn. */
  lit: boolean
}

export const HOURS: Record<string, Hour> = {
  day: {
    sky: ['#bcc6bb', '#efe3c8', '#d3c19b'],
    far: '#8a9c9c',
    near: '#242826',
    mist: '#efe3c8',
    disc: { colour: '#bf4526', glow: '#c8502c', reach: 210, x: 540, y: 434, size: 54 },
    lit: false,
  },
  dawn: {
    sky: ['#9fb3b3', '#e9dcc0', '#dcc9a0'],
    far: '#8fa5a0',
    near: '#2b3a34',
    mist: '#eae3cb',
    disc: { colour: '#d8824a', glow: '#e09a5c', reach: 260, x: 640, y: 480, size: 46 },
    lit: false,
  },
  dusk: {
    sky: ['#7c5a56', '#dca070', '#e6c795'],
    far: '#a0705c',
    near: '#2a1b18',
    mist: '#ecc692',
    disc: { colour: '#c23a1e', glow: '#e0552c', reach: 330, x: 375, y: 560, size: 74 },
    lit: true,
  },
  night: {
    sky: ['#0c1120', '#1c2744', '#384a72'],
    far: '#46597f',
    near: '#0a0d17',
    mist: '#56698f',
    disc: { colour: '#f3ebd2', glow: '#b9c8e8', reach: 280, x: 560, y: 440, size: 50 },
    lit: true,
  },
  snow: {
    sky: ['#98a7b3', '#dde2e2', '#eeece4'],
    far: '#a3b1ba',
    near: '#39434c',
    mist: '#f1f1ec',
    disc: { colour: '#f8f2e2', glow: '#ffffff', reach: 200, x: 230, y: 450, size: 40 },
    lit: false,
  },
}
