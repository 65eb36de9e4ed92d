/** Texts that belong to this tab. They survive a reload, and other tabs have their own. */
export const TabStorage = {
  getItem: (name: string): string | undefined => sessionStorage.getItem(PREFIX + name) ?? undefined,
  setItem: (name: string, text: string): void => sessionStorage.setItem(PREFIX + name, text),
  removeItem: (name: string): void => sessionStorage.removeItem(PREFIX + name),
}

const PREFIX = "tab:"
