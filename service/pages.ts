/*
 * Serves small HTML pages. `answerPages` looks the name up in a fixed table, except for the
 * sign-up page, which has its own flow: a GET shows the form, a POST creates a code and redirects
 * to the client with it. Both ways share the frame in `sendPage`, and problems are thrown as
 * refusals for the caller to answer.
 */
import type { IncomingMessage, ServerResponse } from "node:http"
import { createCode } from "./endpoints/signInZek.ts"
import { readBody } from "./http/exchange.ts"
import { badRequest, notFound } from "./http/refusal.ts"
import type { Service } from "./service.ts"

/** The pages of the earnings dashboard, by the last part of their address. */
const EARNINGS = {
  shop: "Shop",
  "paid-posts": "Paid posts",
  "paid-likes": "Tips and donations",
  subscriptions: "Subscriptions",
  appointments: "Appointments",
  referrals: "Referrals",
}

/** Pages that the client's settings link to. */
const PAGES: Record<string, { title: string; paragraphs: string[] }> = {
  terms: {
    title: "Terms and conditions",
    paragraphs: [
      "This is the local service: it runs on your own machine and forgets everything when it stops.",
      "Be kind to the people in the community. They answer, but they are made up.",
    ],
  },
  privacy: {
    title: "Privacy",
    paragraphs: [
      "Nothing you write here leaves this machine. Phone numbers are only names: no text message is sent, the code appears in the terminal.",
    ],
  },
  faq: {
    title: "Questions and answers",
    paragraphs: [
      "How do I sign in? With any phone number. The code is printed in the terminal that runs the service.",
      "Who answers me? Write to anybody in your rooms and wait a moment.",
      "How do I start over? Stop the service and start it again.",
    ],
  },
  earnings: {
    title: "Earnings",
    paragraphs: ["Payouts are shown here. The local service moves no money."],
  },
  ...Object.fromEntries(
    Object.entries(EARNINGS).map(([name, title]) => [
      `earnings/creator/payments/${name}`,
      { title, paragraphs: ["Your payments are listed here. The local service moves no money."] },
    ]),
  ),
  referrals: {
    title: "Invite creators",
    paragraphs: [
      "Share the link to your profile. You receive 3% of the earnings of every creator who joins through it.",
    ],
  },
  payouts: {
    title: "Payouts",
    paragraphs: ["Your account is connected. You can close this page."],
  },
}

const STYLE =
  "body{font:17px/1.5 system-ui,sans-serif;max-width:38em;margin:2em auto;padding:0 1.2em;color:#222}h1{font-size:1.5em}"

export const answerPages = async (
  service: Service,
  request: IncomingMessage,
  response: ServerResponse,
  url: URL,
): Promise<void> => {
  // The path must already begin with "/pages/", as the prefix is cut by length only. The rest may
  // contain slashes: "/pages/earnings/creator/payments/shop" finds the key
  // "earnings/creator/payments/shop".
  const name = url.pathname.slice("/pages/".length)
  if (name === "zek/signup") return signUpZek(service, request, response, url)
  // A plain lookup would also find inherited properties: "constructor" would give a function
  // without paragraphs and fail below instead of being refused as not found.
  const page = Object.hasOwn(PAGES, name) ? PAGES[name] : undefined
  if (!page) throw notFound("Page")
  sendPage(response, page.title, page.paragraphs.map((text) => `<p>${text}</p>`).join("\n"))
}

/**
 * The sign-up page of the identity service. It leads back to the client with a code for the new
 * user, and with the client's `state`.
 */
const signUpZek = async (
  service: Service,
  request: IncomingMessage,
  response: ServerResponse,
  { origin, searchParams }: URL,
): Promise<void> => {
  const target = searchParams.get("redirect_uri") ?? ""
  // The code signs a user in, so it may only go to an address of the same origin as this page. A
  // missing or relative address can't be parsed and is refused too. The check comes before the
  // method is looked at, so it covers both the form and its submission.
  if (!URL.canParse(target) || new URL(target).origin !== origin)
    throw badRequest("redirect_uri must be an address of the client")
  if (request.method !== "POST") return sendPage(response, "Sign up", SIGN_UP_FORM)
  const form = new URLSearchParams((await readBody(request, 10_000)).toString())
  const redirect = new URL(target)
  const code = createCode(service, form.get("username") ?? "", form.get("password") ?? "")
  // `set` keeps the target's other parameters and replaces an earlier `code`: "/app?tab=1" becomes
  // "/app?tab=1&code=…&state=…".
  redirect.searchParams.set("code", code)
  redirect.searchParams.set("state", searchParams.get("state") ?? "")
  // Status 303 makes the browser continue with a GET, so the password isn't posted again to the
  // client.
  response.writeHead(303, { Location: redirect.href }).end()
}

/**
 * Without an `action`, the form posts to its own address, which keeps `redirect_uri` and `state`
 * in the query. The doubled backslash leaves `\-` in the HTML, since browsers that read patterns
 * with the `v` flag need that hyphen escaped.
 */
const SIGN_UP_FORM = `<form method="post">
<p><label>Username <input name="username" required pattern="[A-Za-z][A-Za-z0-9_.\\-]*"></label>
<p><label>Password <input name="password" type="password" required></label>
<p><button>Sign up</button>
</form>`

/**
 * Inserts both texts as markup, without escaping them, so callers must escape whatever doesn't
 * come from fixed text.
 */
export const sendPage = (response: ServerResponse, title: string, content: string): void => {
  response.setHeader("Content-Type", "text/html; charset=utf-8")
  response.end(`<!doctype html><html lang="en"><meta charset="utf-8">
<meta name="viewport" content="width=device-width,initial-scale=1">
<title>${title}</title><style>${STYLE}</style>
<h1>${title}</h1>${content}</html>`)
}
