import { report, reporting } from "@/platform/analytics"
import { KeyValueStore, SecureStorage, Storage } from "@/platform/storage"
import {
  APP_GROUP_NAME,
  STORAGE_KEY_ACCOUNTS,
  STORAGE_KEY_AUTH,
  type StorageKey,
} from "./storageKeys"

/**
 * Stores values that the share target reads too, in the preferences of the application group. The
 * private store keeps a copy of each, in case the preferences are lost. Sign-in tokens are kept in
 * the secure store instead.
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
      await Storage.setItem(key, text).catch(reporting("copy a setting"))
    }
  },

  removeItem(key: string): Promise<void> {
    return SharedStorage.multiRemove([key])
  },

  async multiRemove(keys: readonly string[]): Promise<void> {
    // Remove unencrypted copies first: a token left there would sign the user in again.
    await removePlain(keys)
    await Promise.all(keys.filter(isCredential).map((key) => SecureStorage.removeItem(key)))
  },

  /** Clears the group's preferences. The private copies stay, and are read from then on. */
  clear(): Promise<void> {
    return preferences.clear()
  },
}

const preferences = new KeyValueStore(APP_GROUP_NAME)

const isCredential = (key: string) => key === STORAGE_KEY_AUTH || key === STORAGE_KEY_ACCOUNTS

const readMirrored = async (key: string): Promise<string | undefined> => {
  const text = await preferences.getItem(key)
  if (text) {
    await Storage.setItem(key, text).catch(reporting("copy a setting"))
    return text
  }
  try {
    const copy = await Storage.getItem(key)
    if (copy) await preferences.setItem(key, copy)
    return copy
  } catch (error) {
    report(error, "read the copy of a setting")
    return undefined
  }
}

/**
 * Earlier versions stored tokens unencrypted. They are moved to the secure store when first read.
 */
const readCredential = async (key: string): Promise<string | undefined> => {
  const text = await SecureStorage.getItem(key)
  if (text) return text
  const plain =
    (await preferences.getItem(key)) ||
    (await Storage.getItem(key).catch(reporting("read a setting")))
  if (!plain) return undefined
  await SecureStorage.setItem(key, plain)
  await removePlain([key])
  return plain
}

const removePlain = async (keys: readonly string[]): Promise<void> => {
  await preferences.multiRemove(keys)
  await Storage.multiRemove(keys).catch(reporting("delete the copies of settings"))
}

/** Returns an empty string for values without a JSON form. */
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
