declare const owner: unique symbol

/**
 * The time until which some kind of data is complete on this device. Only
 * `data/services/synchronisation/` can create marks: no other code gets a date of this type.
 */
export type SyncMark = Date & { readonly [owner]: "synchronisation" }
