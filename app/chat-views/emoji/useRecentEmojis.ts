/*
 * Holds the picked emoji in state and writes the whole list to `Storage` after each accepted pick.
 * Storage is read once, after the first render, so the list starts out empty.
 */
import { useEffect, useState } from "react"
import { Storage, safeJSONParse, safeJSONStringify } from "@/foundation"
import { reporting } from "@/platform/analytics"
import type { EmojiEntry } from "./emojis"

const KEY = "RECENT_EMOJIES"
const MOST = 25

/** The first emoji that the user picked on this device, oldest first. */
export const useRecentEmojis = () => {
  const [recent, setRecent] = useState<readonly EmojiEntry[]>([])
  useEffect(() => {
    Storage.getItem(KEY)
      .then((text) => {
        const stored = safeJSONParse(text)
        // Anything but an array is ignored, and the list stays empty.
        if (Array.isArray(stored)) setRecent(stored)
      })
      .catch(reporting("read the recent emoji"))
  }, [])

  const remember = (entry: EmojiEntry) => {
    // With 25 entries the list is full: a 26th emoji is dropped and doesn't push out an older one.
    if (recent.length >= MOST || recent.some(({ char }) => char === entry.char)) return
    const next = [...recent, entry]
    setRecent(next)
    Storage.setItem(KEY, safeJSONStringify(next) ?? "[]").catch(reporting("store the recent emoji"))
  }
  return [recent, remember] as const
}
