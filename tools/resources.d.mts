/**
 * Passes its flags to the build; single faulty resources do not reject.
 */
export function buildResources(...flags: string[]): Promise<void>
