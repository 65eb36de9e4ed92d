import react from "@vitejs/plugin-react"
import { defineConfig, loadEnv } from "vite"
import { VitePWA } from "vite-plugin-pwa"
import {
  CONFIGURATION_KEYS,
  readConfiguration,
} from "./app/foundation/configuration/readConfiguration.ts"
import { contentSecurityPolicy } from "./build/contentSecurityPolicy.ts"
import { licences } from "./build/licences.ts"
import { checkFunctions, syntaxTarget } from "./build/oldestBrowsers.ts"
import { preloadStart } from "./build/preloadStart.ts"
import client from "./package.json" with { type: "json" }
import { readPushKeys } from "./service/push/keys.ts"
import { localService } from "./service/vitePlugin.ts"

export default defineConfig(({ mode }) => {
  const environment = loadEnv(mode, import.meta.dirname, "")
  const pushKeys = readPushKeys(environment, `${import.meta.dirname}/.env.local`)
  environment.PUSH_PUBLIC_KEY = pushKeys.publicKey
  const settings = Object.fromEntries(
    CONFIGURATION_KEYS.filter((key) => environment[key] !== undefined).map((key) => [
      key,
      environment[key],
    ]),
  )
  const { APP } = readConfiguration(settings, "http://localhost")

  const host = {
    host: "127.0.0.1",
    port: Number(environment.PORT),
    strictPort: !process.env.VITEST,
  }
  return {
    // Only the known keys may get into the bundle, so this prefix must not match any variable.
    envPrefix: "CLIENT_ENVIRONMENT_IS_LISTED_ABOVE_",
    define: {
      __ENVIRONMENT__: JSON.stringify(settings),
      __VERSION__: JSON.stringify(client.version),
    },
    resolve: {
      alias: {
        "@": `${import.meta.dirname}/app`,
        "react-native": `${import.meta.dirname}/app/platform/elements`,
      },
    },
    server: host,
    preview: host,
    build: {
      target: syntaxTarget,
      // In kB. The largest file is "common".
      chunkSizeWarningLimit: 700,
      rolldownOptions: {
        treeshake: {
          moduleSideEffects: [
            // These files only export. Otherwise, each screen would load everything in them.
            {
              test: /\/app\/(foundation|data|ui|chat-views|platform\/(files|lists))\/(.*\/)?index\.ts$/,
              sideEffects: false,
            },
          ],
        },
        output: {
          codeSplitting: {
            groups: [
              // All that the page needs to say that it can't load the rest.
              { name: "start", tags: ["$initial"], priority: 2 },
              // All that the greeting needs. A group also takes what its files import.
              { name: "shell", test: /\/app\/shell\/index\.ts$/, priority: 1 },
              {
                // One file for what most screens use, instead of many small ones. `picker` and
                // `lists` would add the long lists to it, which the first screen doesn't need.
                name: "common",
                test: /\/app\/(platform|foundation|data|ui)\/(?!(?:picker|lists)\/)(.*\/)?(?!index)\w+\.tsx?$/,
                minShareCount: 4,
                maxModuleSize: 20_000,
              },
            ],
          },
          // The service worker recognises the languages by their folder.
          chunkFileNames: ({ facadeModuleId }) =>
            `assets/${facadeModuleId?.includes("/i18n/") ? "languages/" : ""}[name]-[hash].js`,
        },
      },
    },
    worker: { plugins: () => [licences(), checkFunctions()] },
    plugins: [
      react(),
      contentSecurityPolicy(settings),
      licences(),
      checkFunctions(),
      preloadStart(),
      localService(pushKeys, APP === "yulp"),
      VitePWA({
        registerType: "autoUpdate",
        // The client does it when its first screen is visible.
        injectRegister: false,
        manifest: {
          name: "Pelno",
          short_name: "Pelno",
          description: "Communities whose creators earn money",
          display: "standalone",
          orientation: "portrait",
          start_url: "/",
          theme_color: "#ffffff",
          background_color: "#ffffff",
          // Handled by the service worker, see `serveShares`.
          share_target: {
            action: "/share",
            method: "POST",
            enctype: "multipart/form-data",
            params: {
              title: "title",
              text: "text",
              url: "url",
              files: [{ name: "files", accept: ["*/*"] }],
            },
          },
          icons: [
            { src: "/icon.svg", sizes: "any", type: "image/svg+xml" },
            { src: "/icon-192.png", sizes: "192x192", type: "image/png" },
            { src: "/icon-512.png", sizes: "512x512", type: "image/png" },
            { src: "/icon-512.png", sizes: "512x512", type: "image/png", purpose: "maskable" },
          ],
        },
        strategies: "injectManifest",
        srcDir: "app/platform/serviceWorker",
        filename: "sw.ts",
        injectManifest: {
          globPatterns: ["**/*.{js,css,html,svg,png,woff2}"],
          buildPlugins: { vite: [licences(), checkFunctions()] },
        },
      }),
    ],
  }
})
