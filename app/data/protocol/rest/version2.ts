import { API_ENDPOINT } from "@/foundation"

/**
 * Only replaces a whole segment of the path, so that a host such as "dev1.example" is not changed.
 */
const toVersion2 = (endpoint: string): string => {
  const address = new URL(endpoint)
  address.pathname = address.pathname.replace(/\/v1(?=\/|$)/, "/v2")
  return address.href
}

/** For endpoints that only exist in version 2. */
export const version2 = { baseURL: toVersion2(API_ENDPOINT) }
