import { CREAM, DEEP_GREEN, DEEP_RED, GREEN, INK, RED } from './colours'

/** Colours of texts, and their markup. The colours in markup are decimal numbers. */

interface ColouredLabel {
  textColor: number
  strokeColor: number
}

interface TextColours {
  text: number
  /** On light backgrounds. */
  dark: number
  stroke: number
}

const good: TextColours = { text: GREEN, dark: DEEP_GREEN, stroke: 0x192e2c }
const bad: TextColours = { text: RED, dark: DEEP_RED, stroke: 0x32231b }

export function getStatusColor(isGood: boolean, dark = false): { text: number; stroke: number } {
  const colours = isGood ? good : bad
  return { text: dark ? colours.dark : colours.text, stroke: colours.stroke }
}

export function setStatusColor(
  label: ColouredLabel,
  isGood: boolean,
  dark = false,
  withStroke = false,
): void {
  const { text, stroke } = getStatusColor(isGood, dark)
  label.textColor = text
  if (withStroke) label.strokeColor = stroke
}

/** A count of 0 never is good. */
export function statusHtml(value: string | number, isGood = true, dark = false): string {
  return colorHtml(value, getStatusColor(isGood && value !== 0, dark).text)
}

export enum ItemQuality {
  GRAY = 0,
  WHITE = 1,
  GREEN = 2,
  BLUE = 3,
  PURPLE = 4,
  PURPLE_1 = 5,
  GOLD = 6,
  GOLD_1 = 7,
  ORANGE = 8,
  ORANGE_1 = 9,
  RED = 10,
}

const purple: TextColours = { text: 0x827aea, dark: 0x604087, stroke: 0x24182f }
const gold: TextColours = { text: 0xe2c655, dark: 0xbd8307, stroke: 0x3d2c20 }
const orange: TextColours = { text: 0xdf853c, dark: 0xbe601b, stroke: 0x32231b }

const qualityColours: Record<number, TextColours | undefined> = {
  [ItemQuality.GRAY]: { text: 0x868686, dark: 0x868686, stroke: 0x3d2c20 },
  [ItemQuality.WHITE]: { text: CREAM, dark: CREAM, stroke: 0x3d2c20 },
  [ItemQuality.GREEN]: good,
  [ItemQuality.BLUE]: { text: 0x407ecb, dark: 0x326594, stroke: 0x24182f },
  [ItemQuality.PURPLE]: purple,
  [ItemQuality.PURPLE_1]: purple,
  [ItemQuality.GOLD]: gold,
  [ItemQuality.GOLD_1]: gold,
  [ItemQuality.ORANGE]: orange,
  [ItemQuality.ORANGE_1]: orange,
}

const coloursOf = (quality: number) => qualityColours[quality] ?? bad

export function getQualityColor(quality: number, dark = false): number {
  return coloursOf(quality)[dark ? 'dark' : 'text']
}

export function getQualityStroke(quality: number | string): number {
  return coloursOf(Number(quality)).stroke
}

const baseQualities: Record<number, ItemQuality> = {
  [ItemQuality.PURPLE_1]: ItemQuality.PURPLE,
  [ItemQuality.GOLD_1]: ItemQuality.GOLD,
  [ItemQuality.ORANGE_1]: ItemQuality.ORANGE,
}

/** The quality without its half step up; nothing for what is no quality. */
export function getBaseQuality(quality: number): ItemQuality | undefined {
  return baseQualities[quality] ?? (quality in ItemQuality ? quality : undefined)
}

export function setQualityColor(label: ColouredLabel, quality: number | string, dark = false): void {
  const number = Number.parseInt(String(quality), 10)
  label.textColor = getQualityColor(number, dark)
  label.strokeColor = getQualityStroke(number)
}

const deepGold = 0x8a5a00
const deepOrange = 0xa84a0c
const deepColours: Record<number, number | undefined> = {
  [ItemQuality.GRAY]: INK,
  [ItemQuality.WHITE]: INK,
  [ItemQuality.GOLD]: deepGold,
  [ItemQuality.GOLD_1]: deepGold,
  [ItemQuality.ORANGE]: deepOrange,
  [ItemQuality.ORANGE_1]: deepOrange,
}

/** A quality's colour for small letters on paper: white would not be seen there, gold hardly. */
export const paperColour = (quality: number): number => deepColours[quality] ?? getQualityColor(quality, true)

const paperForms = new Map([
  ...[good, bad].map(({ text, dark }): [number, number] => [text, dark]),
  ...Object.entries(qualityColours).map(([quality, colours]): [number, number] => [
    colours!.text,
    paperColour(+quality),
  ]),
])

const brightColours: Record<number, number | undefined> = {
  [ItemQuality.BLUE]: 0x8fc0f2,
  [ItemQuality.PURPLE]: 0xbbaeff,
  [ItemQuality.PURPLE_1]: 0xbbaeff,
}

/** For small letters on dark ground, where blue and purple are hard to read. */
export function setNightColor(label: ColouredLabel, quality: number): void {
  setQualityColor(label, quality)
  label.textColor = brightColours[quality] ?? label.textColor
}

const nightForms = new Map(
  Object.entries(brightColours).map(([quality, colour]) => [getQualityColor(+quality), colour!]),
)

const brightness = (colour: number): number =>
  0.3 * (colour >> 16) + 0.6 * ((colour >> 8) & 255) + 0.1 * (colour & 255)

const isBright = (colour: number): boolean => brightness(colour) > 125

/** A quality's words stand on paper, in dark text, and on dark ground, in bright or darkly outlined one: each has its own form. */
export const toneOf = (
  { textColor, stroke, strokeColor }: { textColor: number; stroke: number; strokeColor: number },
  colour: number,
): number =>
  (isBright(textColor) || (stroke && !isBright(strokeColor)) ? nightForms : paperForms).get(colour) ?? colour

export function setPaperColor(label: ColouredLabel, quality: number): void {
  setQualityColor(label, quality, true)
  label.textColor = paperColour(quality)
}

/** Names and other words of players must have gone through `escapeMarkup`. */
export function colorHtml(text: string | number, colour: number | string, stroke?: number | string): string {
  const outline = stroke === undefined ? '' : ` strokecolor=${stroke} stroke="2"`
  return `<font color=${colour}${outline}>${text}</font>`
}

export function qualityHtml(
  text: string | number,
  quality: number,
  withStroke = false,
  dark = false,
): string {
  return colorHtml(text, getQualityColor(quality, dark), withStroke ? getQualityStroke(quality) : undefined)
}

/** A link whose tap tells the event's name. */
export function eventLinkHtml(text: string, event: string): string {
  return ` <a href='event:${event}'>${colorHtml(`<u>${text}</u>`, GREEN)}</a> `
}
