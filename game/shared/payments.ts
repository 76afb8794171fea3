/** So many answers to a player's last payments the server remembers: whoever never heard one may ask again by its number. */
export const ANSWERS_KEPT = 64
