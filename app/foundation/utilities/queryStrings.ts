/** For instance "?page=2&q=a+b". Leaves out undefined values; empty if there are no others. */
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

/** The first query parameter with this name. */
export const getUrlParam = (
  address: string | null | undefined,
  name: string | null | undefined,
): string | undefined => {
  if (!address || !name) return undefined
  const query = address.slice(address.indexOf("?") + 1)
  return new URLSearchParams(query).get(name) || undefined
}
