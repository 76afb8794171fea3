/**
 * Holds colours as clamped, read-only channels and converts hex text and HSLA into RGBA, the one
 * form that ColorValue keeps. Equality and contrast are worked out from those channels. Numbers
 * outside a channel's range are pulled to its nearest end, and NaN becomes 0, so the constructors
 * do not throw on odd numbers.
 */
const clamp = (value: number, max: number) => Math.min(max, Math.max(0, value)) || 0

export class RGBA {
  readonly r: number
  readonly g: number
  readonly b: number
  readonly a: number

  /** Channels from 0 to 255; fractions are dropped. */
  constructor(r: number, g: number, b: number, a = 255) {
    this.r = clamp(r, 255) | 0
    this.g = clamp(g, 255) | 0
    this.b = clamp(b, 255) | 0
    this.a = clamp(a, 255) | 0
  }

  static equals(x: RGBA, y: RGBA): boolean {
    return x.r === y.r && x.g === y.g && x.b === y.b && x.a === y.a
  }
}

/**
 * Hue is in degrees, the other channels run from 0 to 1. Hue is clamped and not wrapped, so 370
 * becomes 360.
 */
export class HSLA {
  readonly h: number
  readonly s: number
  readonly l: number
  readonly a: number

  constructor(h: number, s: number, l: number, a = 1) {
    this.h = clamp(h, 360)
    this.s = clamp(s, 1)
    this.l = clamp(l, 1)
    this.a = clamp(a, 1)
  }
}

/**
 * Stricter than fromHex, which accepts other characters in place of digits.
 */
export function isValidHexColor(text: string): boolean {
  return /^#([0-9a-f]{6}|[0-9a-f]{8})$/i.test(text)
}

export class ColorValue {
  constructor(readonly rgba: RGBA) {}

  static fromRGBA(rgba: RGBA): ColorValue {
    return new ColorValue(rgba)
  }

  /** "#rrggbb" or "#rrggbbaa", a character that is no digit counting as 0; anything else is opaque red. */
  static fromHex(text?: string | null): ColorValue {
    if (text?.[0] !== '#' || (text.length !== 7 && text.length !== 9))
      return new ColorValue(new RGBA(255, 0, 0, 255))
    const digits = text.slice(1).replace(/[^0-9a-f]/gi, '0')
    const pair = (at: number) => Number.parseInt(digits.slice(at, at + 2), 16)
    return new ColorValue(new RGBA(pair(0), pair(2), pair(4), digits.length === 8 ? pair(6) : 255))
  }

  static fromHSLA({ h, s, l, a }: HSLA): ColorValue {
    const chroma = s * Math.min(l, 1 - l)
    // Offsets 0, 8 and 4 give red, green and blue. For h 120, s 1, l 0.5 the chroma is 0.5 and k
    // is 4, 0 and 8, which yields 0, 255 and 0: pure green.
    const channel = (n: number) => {
      const k = (n + h / 30) % 12
      return Math.round(255 * (l - chroma * Math.max(-1, Math.min(k - 3, 9 - k, 1))))
    }
    return new ColorValue(new RGBA(channel(0), channel(8), channel(4), Math.round(255 * a)))
  }

  equals(other?: ColorValue | null): boolean {
    return !!other && RGBA.equals(this.rgba, other.rgba)
  }

  /** Contrast ratio, 1 to 21. */
  getContrast(other: ColorValue): number {
    // Sorting makes the result the same whichever colour is asked. Black against white gives 1.05
    // / 0.05 = 21. Alpha plays no part.
    const [dark, light] = [luminance(this.rgba), luminance(other.rgba)].sort((a, b) => a - b)
    return (light + 0.05) / (dark + 0.05)
  }
}

function luminance({ r, g, b }: RGBA): number {
  const linear = (channel: number) => {
    const part = channel / 255
    return part <= 0.03928 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4
  }
  return 0.2126 * linear(r) + 0.7152 * linear(g) + 0.0722 * linear(b)
}
