import type { Plugin } from "vite"

/** The settings that name an address from which the client itself loads something. */
const ADDRESSES = [
  "API_ENDPOINT",
  "API_WS_ENDPOINT",
  "BLUR_IMAGE_VIDEO_URL",
  "DEVICE_SUBSCRIPTION_ENDPOINT",
  "DEVICE_CANCEL_SUBSCRIPTION_ENDPOINT",
  "ZEK_API_ENDPOINT",
  "CARD_PROVIDER_ENDPOINT",
]

/** Phones' wallets. The browser connects to them to find out how to open them. */
const WALLETS = ["https://apple.com/apple-pay", "https://google.com/pay", "https://pay.google.com"]

/**
 * Lets the built client run its own code only, and connect only to its own host and those of the
 * settings. Browsers take the policy of a worker, and who may frame the page, from headers alone:
 * whatever serves the built files should send the policy as a header, as the preview does.
 */
export const contentSecurityPolicy = (settings: Record<string, string | undefined>): Plugin => {
  const hosts = [...new Set(ADDRESSES.flatMap((key) => hostOf(settings[key] ?? "")))]
  const withHosts = (...sources: string[]) => [...sources, ...hosts].join(" ")
  // The socket is at the same host as the requests.
  const sockets = hosts.map((host) => host.replace(/^http/, "ws"))
  const policy = [
    "default-src 'self'",
    "script-src 'self'",
    "style-src 'self' 'unsafe-inline'",
    `img-src ${withHosts("'self'", "blob:", "data:", "https:")}`,
    `media-src ${withHosts("'self'", "blob:")}`,
    // "blob:" stands for files that the client itself has in memory.
    `connect-src ${withHosts("'self'", "blob:", ...sockets, ...WALLETS)}`,
    "worker-src 'self'",
    "object-src 'none'",
    "base-uri 'none'",
    "form-action 'none'",
    // The page of the card provider on which a cardholder confirms a payment.
    `frame-src ${hostOf(settings.CARD_PROVIDER_ENDPOINT ?? "")[0] ?? "'self'"}`,
  ].join("; ")
  return {
    name: "content-security-policy",
    config: () => ({
      preview: { headers: { "Content-Security-Policy": `${policy}; frame-ancestors 'none'` } },
    }),
    transformIndexHtml: {
      // While developing, the page has scripts of the development server in it.
      handler: (_html, { server }) =>
        server
          ? []
          : [
              {
                tag: "meta",
                attrs: { "http-equiv": "Content-Security-Policy", content: policy },
                injectTo: "head-prepend",
              },
            ],
    },
  }
}

/** None for a path on the client's own host. */
const hostOf = (address: string) =>
  URL.canParse(address) ? [new URL(address).origin.replace(/^ws/, "http")] : []
