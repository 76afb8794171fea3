/**
 * Milliseconds from the blow that kills to the fall, by the killer's sect and position: great strokes take longer. The
 * crowd stands there again a second after the blow is told, so all of them are short.
 */
const slowest = [0, 300, 150, 240, 60, 180, 120]

export default slowest.map((most) =>
  Array.from({ length: 8 }, (_, at) => ({ delay: Math.round((most * at) / 7) })),
)
