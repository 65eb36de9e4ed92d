/** "?page=2&q=a+b" of the values that are there; "" if there are none. */
export const convertObjectToQueryString = (
  record: Readonly<Record<string, unknown>> = {},
  prefix = "?",
): string => {
  const query = new URLSearchParams(
    Object.entries(record)
      .filter(([, value]) => value !== undefined)
      .map(([key, value]) => [key, String(value)]),
  ).toString()
  return query && prefix + query
}

/** The first value of that name in the address's query. */
export const getUrlParam = (
  address: string | null | undefined,
  name: string | null | undefined,
): string | undefined => {
  if (!address || !name) return undefined
  const query = address.slice(address.indexOf("?") + 1)
  return new URLSearchParams(query).get(name) || undefined
}
