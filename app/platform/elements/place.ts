/** A value that can be found again by the objects and texts that led to it. */
export type Place<Value> = {
  value?: Value
  texts?: Map<string, Place<Value>>
  /** Doesn't keep the objects in memory. */
  objects?: WeakMap<object, Place<Value>>
}

/** Returns the place behind the key, which is created if necessary. */
export const nextPlace = <Value>(place: Place<Value>, key: string | object): Place<Value> => {
  if (typeof key === "string") {
    place.texts ??= new Map()
    return getOrAdd(place.texts, key)
  }
  place.objects ??= new WeakMap()
  return getOrAdd(place.objects, key)
}

type Places<Key, Value> = {
  get: (key: Key) => Place<Value> | undefined
  set: (key: Key, place: Place<Value>) => unknown
}

const getOrAdd = <Key, Value>(places: Places<Key, Value>, key: Key): Place<Value> => {
  const known = places.get(key)
  if (known) return known
  const place: Place<Value> = {}
  places.set(key, place)
  return place
}
