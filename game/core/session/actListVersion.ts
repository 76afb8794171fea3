/** The activity list the client holds. The server sends a newer one when a sync names an older version. */
export const ActListVersion = { acv: 0 }
