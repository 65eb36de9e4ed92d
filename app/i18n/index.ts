/** The languages of the interface, in the order in which they are offered. */
export const catalogs: Record<string, () => Promise<{ default: object }>> = {
  en: () => import("./catalogs/en.json"),
  "zh-Hans": () => import("./catalogs/zh-Hans.json"),
  ru: () => import("./catalogs/ru.json"),
  de: () => import("./catalogs/de.json"),
  fi: () => import("./catalogs/fi.json"),
}
