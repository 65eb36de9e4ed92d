import { EventEmitter } from "@/platform/events"

/** Links of the client's own scheme. No browser can open them, so the client hears of them here. */
export const ownLinks = new EventEmitter<{ open: [link: string] }>()
