import { type Dispatch, type SetStateAction, useEffect, useState } from "react"
import { STORAGE_KEY_THEME } from "@/foundation"
import { reporting } from "@/platform/analytics"
import { Storage } from "@/platform/storage"
import { setThemeVariables } from "./styles"
import { DEFAULT_THEME, type ThemeName, themes } from "./themes"

/** `loaded` is false until the stored theme name has been read. */
export type ThemeState = { loaded: false; name?: undefined } | { loaded: true; name: ThemeName }

export const useEffectTheme = (): [ThemeState, Dispatch<SetStateAction<ThemeState>>] => {
  const [state, setState] = useState<ThemeState>({ loaded: false })
  useEffect(() => {
    let isClosed = false
    readThemeName().then((name) => {
      if (isClosed) return
      setThemeVariables(themes[name].variables)
      setState({ name, loaded: true })
    })
    return () => {
      isClosed = true
    }
  }, [])
  return [state, setState]
}

/** Falls back to the default theme if the storage can't be read or has an unknown name. */
const readThemeName = async (): Promise<ThemeName> => {
  const name = await Storage.getItem(STORAGE_KEY_THEME).catch(reporting("read the theme"))
  return name && Object.hasOwn(themes, name) ? (name as ThemeName) : DEFAULT_THEME
}
