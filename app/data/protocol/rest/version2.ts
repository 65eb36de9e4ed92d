import { API_ENDPOINT } from "@/foundation"

/** Only a whole segment of the path names the version: the host "dev1.example" keeps its name. */
const toVersion2 = (endpoint: string): string => {
  const address = new URL(endpoint)
  address.pathname = address.pathname.replace(/\/v1(?=\/|$)/, "/v2")
  return address.href
}

/** For the calls that the service answers below its second version only. */
export const version2 = { baseURL: toVersion2(API_ENDPOINT) }
