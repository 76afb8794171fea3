/** The name of a map, while the clouds open over it. */
export function showMapTitle(_name: string): void {}
