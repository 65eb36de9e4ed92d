import type { Plugin } from "vite"

/**
 * Lets the browser fetch the files that the first script imports together with this script, instead
 * of after it.
 */
export const preloadStart = (): Plugin => ({
  name: "preload-start",
  transformIndexHtml: {
    order: "post",
    handler: (_html, { bundle = {}, chunk }) => {
      const files = new Set(chunk?.dynamicImports)
      for (const file of files) {
        const imported = bundle[file]
        if (imported?.type !== "chunk") continue
        for (const other of imported.imports) files.add(other)
        for (const style of imported.viteMetadata?.importedCss ?? []) files.add(style)
      }
      return (
        [...files]
          .filter((file) => file !== chunk?.fileName && !chunk?.imports.includes(file))
          // The page needs only one of them, and finds out which.
          .filter((file) => !file.includes("/languages/"))
          .map((file) => ({
            tag: "link",
            attrs: {
              ...(file.endsWith(".css")
                ? { rel: "preload", as: "style" }
                : { rel: "modulepreload" }),
              crossorigin: true,
              href: `/${file}`,
            },
            injectTo: "head",
          }))
      )
    },
  },
})
