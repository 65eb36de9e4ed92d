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
        if (imported?.type === "chunk") for (const other of imported.imports) files.add(other)
      }
      return [...files]
        .filter((file) => file !== chunk?.fileName && !chunk?.imports.includes(file))
        .map((file) => ({
          tag: "link",
          attrs: { rel: "modulepreload", crossorigin: true, href: `/${file}` },
          injectTo: "head",
        }))
    },
  },
})
