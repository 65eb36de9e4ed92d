import { KeyValueStore, SecureStorage, Storage } from "@/platform/storage"
import {
  APP_GROUP_NAME,
  STORAGE_KEY_ACCOUNTS,
  STORAGE_KEY_AUTH,
  type StorageKey,
} from "./storageKeys"

/**
 * Values that the share target reads too, in the preferences of the application group. A copy in
 * the private store brings back what those preferences lose. Sign-in tokens are in neither, but in
 * the secure store.
 */
export const SharedStorage = {
  async getItem<T>(key: StorageKey<T>): Promise<T | undefined> {
    const text = isCredential(key) ? await readCredential(key) : await readMirrored(key)
    return text ? (decode(text) as T) : undefined
  },

  async setItem<T>(key: StorageKey<T>, value: T): Promise<void> {
    const text = encode(value)
    if (isCredential(key)) {
      await SecureStorage.setItem(key, text)
      await removePlain([key])
    } else {
      await preferences.setItem(key, text)
      await Storage.setItem(key, text).catch(ignore)
    }
  },

  removeItem(key: string): Promise<void> {
    return SharedStorage.multiRemove([key])
  },

  async multiRemove(keys: readonly string[]): Promise<void> {
    // The plain places first: a token left there would sign the user in again.
    await removePlain(keys)
    await Promise.all(keys.filter(isCredential).map((key) => SecureStorage.removeItem(key)))
  },

  /** Empties the group's preferences; the private copies stay and are read from then on. */
  clear(): Promise<void> {
    return preferences.clear()
  },
}

const preferences = new KeyValueStore(APP_GROUP_NAME)

const isCredential = (key: string) => key === STORAGE_KEY_AUTH || key === STORAGE_KEY_ACCOUNTS

const ignore = () => undefined

const readMirrored = async (key: string): Promise<string | undefined> => {
  const text = await preferences.getItem(key)
  if (text) {
    await Storage.setItem(key, text).catch(ignore)
    return text
  }
  try {
    const copy = await Storage.getItem(key)
    if (copy) await preferences.setItem(key, copy)
    return copy
  } catch {
    return undefined
  }
}

/** Earlier versions kept tokens in the plain places: they move at the first reading. */
const readCredential = async (key: string): Promise<string | undefined> => {
  const text = await SecureStorage.getItem(key)
  if (text) return text
  const plain = (await preferences.getItem(key)) || (await Storage.getItem(key).catch(ignore))
  if (!plain) return undefined
  await SecureStorage.setItem(key, plain)
  await removePlain([key])
  return plain
}

const removePlain = async (keys: readonly string[]): Promise<void> => {
  await preferences.multiRemove(keys)
  await Storage.multiRemove(keys).catch(ignore)
}

/** Empty for what has no JSON form. */
const encode = (value: unknown): string => {
  try {
    return JSON.stringify(value) ?? ""
  } catch {
    return ""
  }
}

const decode = (text: string): unknown => {
  try {
    return JSON.parse(text) ?? text
  } catch {
    return text
  }
}
