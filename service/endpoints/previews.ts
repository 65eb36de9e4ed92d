import type { Endpoints } from "../http/router.ts"
import { fetchPage } from "../preview/fetchPage.ts"
import { readPage } from "../preview/readPage.ts"

/** Browsers can't read pages of other sites, so the service loads them for the client. */
export const previews: Endpoints = {
  "GET /v1/links/preview": async ({ query }) =>
    readPage(
      await fetchPage(query.get("url") ?? "", {
        "User-Agent": "Mozilla/5.0 (compatible; link preview)",
        "Accept-Language": query.get("language") ?? "en",
      }),
    ),
}
