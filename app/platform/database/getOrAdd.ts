/** Returns the value of a key. Creates it if the map doesn't have it. */
export const getOrAdd = <K, V>(map: Map<K, V>, key: K, create: () => V): V => {
  const existing = map.get(key)
  if (existing !== undefined) return existing
  const created = create()
  map.set(key, created)
  return created
}
