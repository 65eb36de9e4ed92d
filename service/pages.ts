import type { IncomingMessage, ServerResponse } from "node:http"
import { notFound } from "./http/refusal.ts"
import type { Service } from "./service.ts"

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
  payouts: {
    title: "Payouts",
    paragraphs: ["Your account is connected. You can close this page."],
  },
}

const STYLE =
  "body{font:17px/1.5 system-ui,sans-serif;max-width:38em;margin:2em auto;padding:0 1.2em;color:#222}h1{font-size:1.5em}"

export const answerPages = (
  _service: Service,
  _request: IncomingMessage,
  response: ServerResponse,
  { pathname }: URL,
): void => {
  const name = pathname.slice("/pages/".length)
  const page = Object.hasOwn(PAGES, name) ? PAGES[name] : undefined
  if (!page) throw notFound("Page")
  response.setHeader("Content-Type", "text/html; charset=utf-8")
  response.end(`<!doctype html><html lang="en"><meta charset="utf-8">
<meta name="viewport" content="width=device-width,initial-scale=1">
<title>${page.title}</title><style>${STYLE}</style>
<h1>${page.title}</h1>${page.paragraphs.map((text) => `<p>${text}</p>`).join("\n")}</html>`)
}
