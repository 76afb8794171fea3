import type { TextElement } from './textElement'

/**
 * Markup to runs. Tags font (color, size, fontfamily, stroke, strokecolor), b, i, u, a href, br; names in any case,
 * quotes single, double or none, colours decimal, #rrggbb or 0xrrggbb. Unknown tags go, their content stays; broken
 * markup shows as text.
 */
export declare class HtmlTextParser {
  parser(markup: string): TextElement[]
}

/** For texts of other people that are joined into markup. */
export declare function escapeMarkup(text: string): string
